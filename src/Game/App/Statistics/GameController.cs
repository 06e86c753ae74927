using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.Engine;

namespace Dornapel.Game.App;

/// <summary>Reports boards on which the player got stuck, so that a designer can look at the level.</summary>
public sealed class GameController
{
    /// <summary>The number of wrong swipes, or of shuffles, that is still normal.</summary>
    private const int MaxNormalCount = 4;

    private readonly Level level;
    private readonly Action<string> report;

    public GameController(Level level, int number, PlayEvents events)
    {
        this.level = level;
        report = reason => events.LevelIssueEvent(number, reason);
        level.Events.Shuffled += () =>
        {
            if (level.Shuffle.ShuffleCount == MaxNormalCount + 1) report(nameof(GameStuckReasons.MultiShuffle5Times));
        };
    }

    /// <summary>Called when a level has ended without a win.</summary>
    /// <param name="isVoided">Whether the level doesn't count because the board got stuck.</param>
    public void FireEvent(bool isVoided = false)
    {
        var mayBeStuck = level.Controls.WrongSwipCount > MaxNormalCount || isVoided || level.Hints.HintNotDisplaying;
        if (mayBeStuck)
        {
            level.Controls.WrongSwipCount = 0;
            if (!level.Search.IsAnyPosibilityMovesLeft) report("LevelStuck");
        }
        if (level.Shuffle.ShuffleCount > MaxNormalCount) report(nameof(GameStuckReasons.MultiShuffle));
    }
}

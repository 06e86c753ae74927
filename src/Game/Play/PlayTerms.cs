using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.PowerUps;

namespace Dornapel.Game.Play;

/// <summary>Everything that a play needs besides its level. The defaults are for robots and tests.</summary>
public sealed record PlayTerms
{
    /// <summary>The level's number. Early levels end with simpler fireworks.</summary>
    public int LevelNumber { get; init; } = 10;

    /// <summary>On an easy board, one colour that no goal needs falls less often. On a hard board, rare colours come more often.</summary>
    public LevelDifficultyAdjustment Difficulty { get; init; }

    /// <summary>The designers' figures. Without them the defaults apply.</summary>
    public GameConfigManager? Settings { get; init; }

    /// <summary>The coins that each special sweet pays in the fireworks.</summary>
    public int CoinsPerSweet { get; init; } = 1;

    /// <summary>
    /// Whether the player can move at once. Otherwise, they first see the goals, all areas of the board, offers and news.
    /// </summary>
    public bool SkipsIntroduction { get; init; }

    /// <summary>The costs and rewards of the play. With null, it costs nothing and pays nothing.</summary>
    public IPlayStakes? Stakes { get; init; }

    /// <summary>The stock that boosters are taken from.</summary>
    public IBoosterStock Stock { get; init; } = new UnlimitedBoosters();

    /// <summary>The boosters that the player takes into the level.</summary>
    public Match3BoosterItemSelection Boosters { get; init; } = Match3BoosterItemSelection.Nothing;

    /// <summary>The step of the winning streak, from 0 to 3.</summary>
    public int StreakStep { get; init; }

    /// <summary>The lessons that the player has completed. With null, every lesson is new and none is stored.</summary>
    public TutorialManager? Tutorials { get; init; }

    /// <summary>The offers for when the moves run out, in the order in which they come.</summary>
    public IReadOnlyList<CandyLevelOutOfMovesOffersInfo> Offers { get; init; } = [];
}

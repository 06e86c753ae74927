using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>
/// Each win in a row, up to three, brings one more special sweet into the next level. Any other end of a level takes all of them away.
/// </summary>
public sealed class Vexo_BoosterRushEvent(Vexo_EventsStarterController events) : Vexo_IBasicEvent(events, EventKeys.BoosterRush)
{
    /// <summary>Whether the last win has raised the step, and the player has yet to see that.</summary>
    public bool isIncreasedStep { get; set; }

    /// <summary>Always 0, because the warning to a leaving player already shows the special sweets that would be lost.</summary>
    public override int AtStake => 0;

    /// <summary>The sweets of a first win need a further level to be used in.</summary>
    public override int WinsNeeded => FetchEventProgress() > 0 ? 1 : 2;

    public override EventsNames? GetMyName() => EventsNames.santaHatRush;

    /// <summary>The current step, or 0 while the event is locked.</summary>
    public override int FetchEventProgress() =>
        IsOffered ? Math.Clamp(Game.SPrefs.GetInt(DBKeys.SantaHatRushStep), 0, BoosterStreak.Steps) : 0;

    public override EventStateData GetEventStateData() =>
        new(SpriteCollection.santaHatOutLineSprite[Math.Max(0, FetchEventProgress() - 1)], FetchEventProgress(), BoosterStreak.Steps)
        {
            eventRewardDisplayName = "Santa Hat",
        };

    public override void OnLevelWin(LevelOutcome outcome)
    {
        if (FetchEventProgress() == BoosterStreak.Steps) return;
        SetData(FetchEventProgress() + 1);
        isIncreasedStep = true;
    }

    public override void OnLevelLose(LevelOutcome outcome) => ResetHatRush();

    public void SetData(int step) => Game.SPrefs.SetInt(DBKeys.SantaHatRushStep, Math.Clamp(step, 0, BoosterStreak.Steps));

    private void ResetHatRush()
    {
        isIncreasedStep = false;
        if (FetchEventProgress() > 0) SetData(0);
    }
}

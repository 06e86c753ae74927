namespace Dornapel.Game.App;

/// <summary>What the game was started for.</summary>
public enum ShortcutOpenCommand
{
    NONE = 0,
    DAILY_OFFER = 1,
    PLAY_LEVEL = 2,
    COLLECT_REWARDS = 4,
}

namespace Dornapel.Game.App;

/// <summary>The command of the shortcut that started the game.</summary>
public enum ShortcutOpenCommand
{
    NONE = 0,
    DAILY_OFFER = 1,
    PLAY_LEVEL = 2,
    COLLECT_REWARDS = 4,
}

namespace Dornapel.Game.App;

/// <summary>The order in which listeners are called. Each can rely on what the listeners before it have stored.</summary>
public static class LevelListenerOrder
{
    internal const int WinStreak = 100;

    /// <summary>Updates the events to the current date and level, before any of them is called.</summary>
    public const int EventCheck = 150;

    public const int TaskHunt = 200;
    public const int SpringMasters = 210;
    public const int BombDash = 220;
    public const int ChefRace = 230;
    public const int TeamQuest = 290;
    public const int DailyQuests = 300;

    /// <summary>Counts the attempts, and the keys that the player collects for the season pass.</summary>
    internal const int Tries = 400;

    public const int TeamTreasure = 500;
    public const int ChefBattle = 510;
    public const int TeamLeague = 520;
    public const int ChefLeague = 530;
    public const int FrozenQuest = 600;

    /// <summary>Raises the signals for a won, lost or left level, and counts what the player has made in it.</summary>
    internal const int Hub = 800;

    /// <summary>All other events.</summary>
    public const int RunningEvents = 900;

    /// <summary>Savings, offers and statistics.</summary>
    public const int Last = 1000;
}

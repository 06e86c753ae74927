namespace Dornapel.Game.App;

/// <summary>Who hears of a level first. The router's own steps lie in between: each finds stored what stands above it.</summary>
public static class LevelListenerOrder
{
    internal const int WinStreak = 100;

    /// <summary>The events catch up with the calendar and the player's level, before any of them is told.</summary>
    public const int EventCheck = 150;

    public const int TaskHunt = 200;
    public const int SpringMasters = 210;
    public const int BombDash = 220;
    public const int ChefRace = 230;
    public const int TeamQuest = 290;
    public const int DailyQuests = 300;

    /// <summary>The tries, and the season's key.</summary>
    internal const int Tries = 400;

    public const int TeamTreasure = 500;
    public const int ChefBattle = 510;
    public const int TeamLeague = 520;
    public const int ChefLeague = 530;
    public const int FrozenQuest = 600;

    /// <summary>The hub's news, and the counters of the play.</summary>
    internal const int Hub = 800;

    /// <summary>All other events.</summary>
    public const int RunningEvents = 900;

    /// <summary>Savings, offers, statistics.</summary>
    public const int Last = 1000;
}

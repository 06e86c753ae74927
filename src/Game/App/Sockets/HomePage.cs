namespace Dornapel.Game.App;

/// <summary>The pages of the home screen, from left to right.</summary>
public enum HomePage
{
    Events,
    Team,
    Home,
    Leaderboard,
    Areas,
}

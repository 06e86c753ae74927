namespace Dornapel.Game.App;

/// <summary>The order of the strips below the level's panel. Only the first with something to show appears.</summary>
public static class LevelStripOrder
{
    public const int SignIn = 0;
    public const int ChefRace = 100;
    public const int BombDash = 200;
    public const int SpringMasters = 300;
    public const int ChefBattle = 400;
}

namespace Dornapel.Game.App;

/// <summary>The priority of the strips that can stand below the level's panel.</summary>
public static class LevelStripOrder
{
    public const int SignIn = 0;
    public const int ChefRace = 100;
    public const int BombDash = 200;
    public const int SpringMasters = 300;
    public const int ChefBattle = 400;
}

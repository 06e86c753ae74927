namespace Dornapel.Game.App;

/// <summary>Who has the first right to the place under the level's panel.</summary>
public static class LevelStripOrder
{
    public const int SignIn = 0;
    public const int ChefRace = 100;
    public const int BombDash = 200;
    public const int SpringMasters = 300;
    public const int ChefBattle = 400;
}

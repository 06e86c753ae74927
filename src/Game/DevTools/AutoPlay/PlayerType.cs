namespace Dornapel.Game.DevTools;

/// <summary>A robot that plays level after level. The file names of its records contain its name.</summary>
public enum PlayerType
{
    Begginner = 0,
    SemiPro = 1,
    ProPlayer = 2,
    AgressivePlayer = 3,
}

namespace Dornapel.Game.DevTools;

/// <summary>The robot that plays unattended. Its name is part of the file names.</summary>
public enum PlayerType
{
    Begginner = 0,
    SemiPro = 1,
    ProPlayer = 2,
    AgressivePlayer = 3,
}

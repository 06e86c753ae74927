namespace Dornapel.Game.DevTools;

/// <summary>Which robot plays unattended. The names stand in the names of its files.</summary>
public enum PlayerType
{
    Begginner = 0,
    SemiPro = 1,
    ProPlayer = 2,
    AgressivePlayer = 3,
}

namespace Dornapel.Game.Editor;

/// <summary>What lies over what on a square, from the bottom up.</summary>
public enum CandyLayer
{
    Grid = 0,
    ChocoKulfi = 1000,
    Floor = 2000,
    Drop = 3000,
    UpperDrop = 3500,
    Top = 4000,
    Wall = 4500,
    Cover = 4750,

    /// <summary>Spawners, exits, portals and switches.</summary>
    Meta = 5000,
}

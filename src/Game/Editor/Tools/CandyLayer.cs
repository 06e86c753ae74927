namespace Dornapel.Game.Editor;

/// <summary>The layers of a board, from the bottom up.</summary>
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

    /// <summary>Entries to the board: spawners, balloon points, portals.</summary>
    MetaEnter = 5000,
    MetaExit = 6000,
    NoShuffle = 7000,
    NoYellowJelly = 8000,

    /// <summary>Also holds every <see cref="SquareFlag"/> without a layer of its own.</summary>
    NoCreamMachine = 9000,
}

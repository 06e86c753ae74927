namespace Dornapel.Game.Board;

/// <summary>Blocks that cover several squares. The numbers are stored in level files.</summary>
public enum SquareGroupBlockType
{
    None = 0,
    MilkBottlesBlock = 1,
    JamCupsBlock = 2,
    CandyCollectorBlock = 3,
    StraberryPieBlock = 4,
    WhiteYellowCreamMachine = 5,
    PowerFullRocketBlock = 6,
    IceFreezerBlock = 7,
    ChocoKulfiBlock = 8,
    PurpleChocolateBlock = 9,
    FlowerSeedBlock = 10,
    HenBlock = 11,
    WoodCutter = 12,
    BlueCartoon = 13,
    BigPenguin = 14,
    PillerBalloon = 15,
}

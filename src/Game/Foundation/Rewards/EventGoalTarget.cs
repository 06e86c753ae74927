namespace Dornapel.Game.Foundation;

/// <summary>The things that an event or a quest can count. The numbers are stored.</summary>
public enum EventGoalTarget
{
    TwinKnife = 0,
    TNT = 1,

    /// <summary>The rainbow, not the booster.</summary>
    MagicBowl = 2,

    /// <summary>The propeller, not the booster.</summary>
    FlyingWhisk = 3,

    TwoTNTCombo = 4,
    TwoMagicBowlCombo = 5,
    TwinKnifeAndTNTCombo = 6,
    TwinKnifeAndMagicBowlCombo = 7,
    TNTAndMagicBowlCombo = 8,
    LevelWin = 9,
    LevelWinNoLose = 10,
    YellowCandy = 15,
    RedCandy = 16,
    BlueCandy = 17,
    GreenCandy = 18,
    TapBreaker = 19,
    GasBurstUsed = 20,
    CrossCutter = 21,
    PowerGlove = 22,
    FlyingWhiskBoosterUsed = 23,
    MagicBowlBoosterUsed = 24,
    TNTAndKnife = 25,
    spendCoin = 27,
    TaskComplete = 28,
    sendHelp = 30,
    requestedHelp = 31,
    watchAd = 32,
    TwoTwinKnifeCombo = 33,
    PurpleCandy = 51,
}

namespace Dornapel.Game.PlayerData;

/// <summary>The tutorials that a player sees once. They are stored by name.</summary>
public enum TutorialDataType
{
    None = 0,
    BoosterHammerClaim = 1,
    BoosterMagicWandClaim = 2,
    BoosterMultiColorBoosterClaim = 3,
    BoosterBombRocketClaim = 4,
    BoosterDoublePropellerClaim = 5,
    BoosterMultiColorBoosterUse = 6,
    BoosterBombRocketUse = 7,
    BoosterDoublePropellerUse = 8,
    HammerTutorial = 9,
    MagicWandTutorial = 10,
    TipLevel = 11,
    JamCupsTutorial = 15,
    CrossBoosterTutorial = 16,
    CrossBoosterClaim = 18,
    BombBoosterTutorial = 19,
    BombBoosterClaim = 20,
}

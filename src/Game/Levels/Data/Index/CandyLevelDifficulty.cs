namespace Dornapel.Game.Levels.Data;

/// <summary>The numbers are stored in the index of levels.</summary>
public enum CandyLevelDifficulty
{
    EasyLevel = 0,
    MediumLevel = 1,
    HardLevel = 2,
    SuperHardLevel = 3,
    Bonus = 4,
}

namespace Dornapel.Game.Foundation;

/// <summary>How precious a chest looks.</summary>
public enum RewardChestType
{
    BRONZE = 0,
    SILVER = 1,
    GOLD = 2,
}

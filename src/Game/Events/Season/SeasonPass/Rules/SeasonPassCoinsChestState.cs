namespace Dornapel.Game.Events.Season;

public enum SeasonPassCoinsChestState
{
    NOT_ACTIVE = 0,

    /// <summary>Keys fill the Bonus Bank, but the pass is not bought.</summary>
    ACTIVE = 1,
    READY_TO_CLAIM_REWARDS = 2,
    REWARDS_CLAIMED = 3,
}

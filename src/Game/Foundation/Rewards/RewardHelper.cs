namespace Dornapel.Game.Foundation;

public static class RewardHelper
{
    /// <summary>Unlimited kinds. Their amount is a time, not a number of pieces.</summary>
    private static readonly RewardTypes[] onlyTimers =
        [RewardTypes.Unlimited_FlyingWhisk, RewardTypes.Unlimited_TNTAndKnife, RewardTypes.Unlimited_MagicBowl, RewardTypes.Unlimited_Life];

    /// <summary>Whether the amount of this kind is in minutes.</summary>
    public static bool IsMinutes(this RewardTypes kind) => onlyTimers.Contains(kind);

    /// <summary>The unit after an amount, as in 90min. Empty unless the amount is a time.</summary>
    public static string GetRewardPostfix(this RewardTypes kind) => kind.IsMinutes() ? "min" : "";
}

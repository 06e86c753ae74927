namespace Dornapel.Game.Foundation;

public static class RewardHelper
{
    /// <summary>So much of these is a time in which they are unlimited, and no number of pieces.</summary>
    private static readonly RewardTypes[] onlyTimers =
        [RewardTypes.Unlimited_FlyingWhisk, RewardTypes.Unlimited_TNTAndKnife, RewardTypes.Unlimited_MagicBowl, RewardTypes.Unlimited_Life];

    /// <summary>Whether the amount of this kind is minutes.</summary>
    public static bool IsMinutes(this RewardTypes kind) => onlyTimers.Contains(kind);

    /// <summary>What follows the amount where a time is one number of minutes, as in 90min.</summary>
    public static string GetRewardPostfix(this RewardTypes kind) => kind.IsMinutes() ? "min" : "";
}

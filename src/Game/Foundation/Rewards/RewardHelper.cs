namespace Dornapel.Game.Foundation;

public static class RewardHelper
{
    private const string TimeString = "min";

    /// <summary>Whether so much of this kind is a time in which it is unlimited, and no number of pieces.</summary>
    public static bool IsMinutes(this RewardTypes kind) => kind is >= RewardTypes.Unlimited_Life and <= RewardTypes.Unlimited_MagicBowl;

    /// <summary>What follows the amount, with no space between.</summary>
    public static string GetRewardPostfix(this RewardTypes kind) => kind.IsMinutes() ? TimeString : "";
}

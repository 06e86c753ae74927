using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Season;

/// <summary>The rewards of one step on one track. Their number decides how they are shown.</summary>
public sealed record Vexo_VerirEduzRewardData(RewardList reward, string giftboxImageSprite)
{
    public const string SeasonPassGiftBox = "SeasonPassGiftbox";

    public SeasonPassRewardType seasonPassRewardType => reward.Count switch
    {
        < 2 => SeasonPassRewardType.SINGLE,
        2 => SeasonPassRewardType.DOUBLE,
        _ => SeasonPassRewardType.GIFTBOX,
    };

    public string GetRewardName()
    {
        if (seasonPassRewardType == SeasonPassRewardType.GIFTBOX) return SeasonPassGiftBox;
        return reward.Count > 0 ? $"{reward[0].SelectRewardType}" : "";
    }
}

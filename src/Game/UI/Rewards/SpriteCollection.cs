using Dornapel.Game.Foundation;
using Dornapel.Platform.Art;

namespace Dornapel.Game.UI;

/// <summary>The pictures of rewards, of event goals and of chests.</summary>
public static class SpriteCollection
{
    /// <summary>The hats of the booster rush, from its first step to its last.</summary>
    public static IReadOnlyList<string> santaHatOutLineSprite => ["season/RushHat1", "season/RushHat2", "season/RushHat3"];

    /// <summary>An unlimited booster has the same picture as the booster. <see cref="RewardCell"/> adds a sign to it.</summary>
    public static Picture GetRewardSprite(this Gallery art, RewardTypes kind) => art[kind switch
    {
        RewardTypes.Unlimited_Life => "rewards/UnlimitedLife",
        RewardTypes.Unlimited_TNTAndKnife => "rewards/TNTAndKnife",
        RewardTypes.Unlimited_FlyingWhisk => "rewards/FlyingWhisk",
        RewardTypes.Unlimited_MagicBowl => "rewards/MagicBowl",
        // A newer version of the game may have sent an unknown kind.
        _ when kind == RewardTypes.None || !Enum.IsDefined(kind) => "rewards/GiftBox",
        _ => $"rewards/{kind}",
    }];

    /// <summary>Returns the picture of a reward. A hundred coins or more are shown as a heap.</summary>
    public static Picture GetPrizeSprite(this Gallery art, RewardDataType reward) =>
        art.GetRewardSprite(reward is (RewardTypes.Coin, >= 100) ? RewardTypes.CoinBunch : reward.SelectRewardType);

    public static Picture GetChestSpirte(this Gallery art, RewardChestType chest, bool isOpen = false)
    {
        var metal = chest switch { RewardChestType.GOLD => "Gold", RewardChestType.SILVER => "Silver", _ => "Bronze" };
        return art[$"rewards/Chest{metal}{(isOpen ? "Open" : "")}"];
    }

    public static Picture GetTargetSpirteForCollection(this Gallery art, EventGoalTarget goal) => art[PictureOf(goal)];

    public static string PictureOf(EventGoalTarget goal) => goal switch
    {
        EventGoalTarget.TwinKnife => "drops/RocketHorizontal",
        EventGoalTarget.TNT => "drops/Bomb",
        EventGoalTarget.MagicBowl => "drops/MultiColorBooster",
        EventGoalTarget.FlyingWhisk => "drops/Propeller",
        EventGoalTarget.YellowCandy => "drops/YellowColor",
        EventGoalTarget.RedCandy => "drops/RedColor",
        EventGoalTarget.BlueCandy => "drops/BlueColor",
        EventGoalTarget.GreenCandy => "drops/GreenColor",
        EventGoalTarget.PurpleCandy => "drops/PurpleColor",
        EventGoalTarget.TapBreaker or EventGoalTarget.CrossCutter or EventGoalTarget.PowerGlove or EventGoalTarget.TNTAndKnife =>
            $"rewards/{goal}",
        EventGoalTarget.GasBurstUsed => "rewards/GasBurst",
        EventGoalTarget.FlyingWhiskBoosterUsed => "rewards/FlyingWhisk",
        EventGoalTarget.MagicBowlBoosterUsed => "rewards/MagicBowl",
        EventGoalTarget.spendCoin => "goals/SpendCoin",
        EventGoalTarget.sendHelp => "goals/SendHelp",
        EventGoalTarget.requestedHelp => "goals/RequestedHelp",
        EventGoalTarget.watchAd => "goals/WatchAd",
        _ when !Enum.IsDefined(goal) => "rewards/Star",
        _ => $"goals/{goal}",
    };
}

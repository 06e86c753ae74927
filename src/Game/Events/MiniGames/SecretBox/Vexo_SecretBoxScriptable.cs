using Dornapel.Game.Foundation;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The rewards that the cloches may hide in one step of the mini-game. Coal is the bomb, which stops the player.</summary>
public sealed record Vexo_SecretBoxScriptable(IReadOnlyList<SecreatHatReward> RewardGroup)
{
    /// <summary>Returns random rewards for the cloches, from left to right.</summary>
    public List<RewardDataType> FillRandomRewardInGift(Dice dice)
    {
        var rewards = new List<RewardDataType>();
        foreach (var reward in RewardGroup)
            rewards.Add(new(reward.SelectRewardType, dice.Next(reward.MinAmount, reward.MaxAmount + 1)));
        dice.Shuffle(rewards);
        return [.. rewards.Take(SecretBoxData.Cloches)];
    }

    public IEnumerable<string> Faults(string place) =>
    [
        .. Check.Each(RewardGroup, place, (reward, at) =>
        [
            .. reward.SelectRewardType == RewardTypes.None ? new[] { $"{at}: None is no reward." } : [],
            .. Check.AtLeast(reward.MinAmount, reward.SelectRewardType == RewardTypes.Coal ? 0 : 1, $"{at}, minAmount"),
            .. Check.Within(reward.MaxAmount, reward.MinAmount, 100_000, $"{at}, maxAmount"),
        ], min: SecretBoxData.Cloches),
        .. Check.Within(
            RewardGroup.Count(reward => reward?.SelectRewardType == RewardTypes.Coal), 0, SecretBoxData.Cloches - 1, $"{place}, Coal"),
    ];
}

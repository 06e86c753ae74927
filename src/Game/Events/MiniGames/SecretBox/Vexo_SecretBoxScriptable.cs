using Dornapel.Game.Foundation;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>One step of the game.</summary>
public sealed record Vexo_SecretBoxScriptable(IReadOnlyList<SecreatHatReward> RewardGroup)
{
    /// <summary>Draws the rewards under the cloches, from the left.</summary>
    public List<RewardDataType> FillRandomRewardInGift(Dice dice)
    {
        List<RewardDataType> rewards =
            [.. RewardGroup.Select(one => new RewardDataType(one.SelectRewardType, dice.Next(one.MinAmount, one.MaxAmount + 1)))];
        dice.Shuffle(rewards);
        return [.. rewards.Take(SecretBoxData.Cloches)];
    }

    public IEnumerable<string> Faults(string place) =>
    [
        .. Check.Each(RewardGroup, place, (one, at) =>
        [
            .. one.SelectRewardType == RewardTypes.None ? new[] { $"{at}: None is no reward." } : [],
            .. Check.AtLeast(one.MinAmount, one.SelectRewardType == RewardTypes.Coal ? 0 : 1, $"{at}, minAmount"),
            .. Check.Within(one.MaxAmount, one.MinAmount, 100_000, $"{at}, maxAmount"),
        ], SecretBoxData.Cloches),
        .. Check.Within(
            RewardGroup.Count(one => one?.SelectRewardType == RewardTypes.Coal), 0, SecretBoxData.Cloches - 1, $"{place}, Coal"),
    ];
}

using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Season;

/// <summary>One step of the pass.</summary>
/// <param name="passRewardTarget">The number of keys from the previous step to this one.</param>
/// <param name="FreeBox">The picture that stands for three rewards or more.</param>
public sealed record Vexo_VerirEduzRewardTargetData(
    int passRewardTarget, RewardList Free, RewardList Gold, string FreeBox = "rewards/GiftBox", string GoldBox = "season/PassGiftBox")
{
    public Vexo_VerirEduzRewardData GetRewardData(SeasonPassState track) =>
        track == SeasonPassState.PURCHASED ? new(Gold, GoldBox) : new(Free, FreeBox);

    public IEnumerable<string> Faults(string place) =>
    [
        .. Check.AtLeast(passRewardTarget, 1, $"{place}, {nameof(passRewardTarget)}"),
        .. Free.Faults($"{place}, free"),
        .. Gold.Faults($"{place}, gold"),
    ];
}

using Dornapel.Game.Foundation;

namespace Dornapel.Game.UI;

/// <summary>Rewards that the player already has, but that the counters leave out until they have landed.</summary>
internal sealed class Withheld(ItemMover mover) : IDisposable
{
    private readonly Dictionary<RewardTypes, long> amounts = [];

    public long this[RewardTypes kind] => amounts.GetValueOrDefault(kind);

    /// <summary>Replaces the rewards that are left out.</summary>
    public void Hold(RewardList rewards)
    {
        amounts.Clear();
        // A kind can be in the list several times.
        foreach (var (kind, amount) in rewards) amounts[kind] = this[kind] + amount;
        mover.Changed.Raise();
    }

    public void Land(RewardDataType reward)
    {
        amounts[reward.SelectRewardType] = Math.Max(0, this[reward.SelectRewardType] - reward.Amount);
        mover.Changed.Raise();
    }

    public void Dispose()
    {
        var areCountersOutdated = mover.Forget(this);
        if (areCountersOutdated) Hold([]);
    }
}

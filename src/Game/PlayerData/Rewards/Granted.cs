using Dornapel.Game.Foundation;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Rewards that are stored and the player's for good. Only <see cref="PlayerData.Rewards"/> makes one, and the shows take nothing
/// else: what is shown was paid, and to show it twice pays nothing.
/// </summary>
public sealed class Granted
{
    public RewardList Rewards { get; internal set; }

    public bool IsDoubled { get; internal set; }

    internal Granted(RewardList rewards) => Rewards = rewards;
}

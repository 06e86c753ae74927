using Dornapel.Game.Foundation;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Rewards that the player has already been given. Only <see cref="PlayerData.Rewards"/> creates this, and reward animations accept nothing
/// else: so an animation can only show what was paid, and showing it twice pays nothing.
/// </summary>
public sealed class Granted
{
    public RewardList Rewards { get; internal set; }

    public bool IsDoubled { get; internal set; }

    internal Granted(RewardList rewards) => Rewards = rewards;
}

using Dornapel.Game.Foundation;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// The only way for a feature to pay the player: it checks, marks and grants in one write. The animation comes afterwards.
/// </summary>
public sealed class Rewards(MyDB db, SPrefs prefs, PaidDeeds deeds, Vexo_GameDelegates events)
{
    /// <summary>
    /// For audits: passes a claim's rewards and its mark. Raised inside the claim's write, after marking and before granting.
    /// </summary>
    public event Action<RewardList, Action>? Marked;

    /// <summary>Grants the rewards if they are due. Otherwise returns null and stores nothing.</summary>
    /// <param name="isDue">Returns whether the rewards are earned and not yet claimed. It may also take their price.</param>
    /// <param name="mark">Marks the rewards as claimed.</param>
    public Granted? Claim(RewardList rewards, Func<bool> isDue, Action mark)
    {
        Granted? granted = null;
        deeds.Keep(() =>
        {
            if (!isDue()) return null;
            mark();
            var deed = deeds.OfThisWrite();
            Marked?.Invoke(rewards, mark);
            granted = Grant(rewards);
            return deed;
        });
        return granted;
    }

    /// <summary>Grants rewards that each player gets only once. The mark is a 1 under <paramref name="key"/>.</summary>
    public Granted? ClaimOnce(string key, RewardList rewards) => Claim(rewards, () => prefs.GetInt(key) == 0, () => prefs.SetInt(key, 1));

    /// <summary>Takes the price and grants the rewards. Returns null, and takes nothing, when the player has too few coins.</summary>
    /// <param name="mark">Stores any other changes of the purchase.</param>
    public Granted? Buy(int coins, RewardList rewards, Action? mark = null) =>
        Claim(rewards, isDue: () => db.Spend(RewardTypes.Coin, coins), mark: () => mark?.Invoke());

    /// <summary>Grants without a check or a mark, for rewards that can be had repeatedly, such as a pack or the reward of an ad.</summary>
    public Granted Grant(RewardList rewards)
    {
        prefs.InOneWrite(() =>
        {
            foreach (var reward in rewards) db.Grant(reward);
            prefs.AfterWrite(events.Raise_OnCoinUpdate);
        });
        return new(rewards);
    }

    /// <summary>Grants the same rewards once more. Returns false if that was done before.</summary>
    public bool Double(Granted granted)
    {
        if (granted.IsDoubled) return false;
        granted.IsDoubled = true;
        Grant(granted.Rewards);
        granted.Rewards = granted.Rewards.Times(2);
        return true;
    }
}

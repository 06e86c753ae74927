using Dornapel.Game.Foundation;

namespace Dornapel.Game.PlayerData;

/// <summary>The one way in which a feature pays the player: test, grant and mark in one write. The show comes afterwards.</summary>
public sealed class Rewards(MyDB db, SPrefs prefs, PaidDeeds deeds, Vexo_GameDelegates events)
{
    /// <summary>For whoever audits the game: inside a claim's write, after its mark and before its grant.</summary>
    public event Action<RewardList, Action>? Marked;

    /// <summary>Null, and nothing is stored, when the rewards are not due.</summary>
    /// <param name="isDue">Whether they are earned and not yet taken, by what is stored.</param>
    /// <param name="mark">Stores that they are taken.</param>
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

    /// <summary>What the player gets once in a lifetime. The mark is a 1 under <paramref name="key"/>.</summary>
    public Granted? ClaimOnce(string key, RewardList rewards) => Claim(rewards, () => prefs.GetInt(key) == 0, () => prefs.SetInt(key, 1));

    /// <summary>Null, and nothing is taken, when the player has too few coins.</summary>
    /// <param name="mark">Stores whatever else the purchase changes.</param>
    public Granted? Buy(int coins, RewardList rewards, Action? mark = null) =>
        Claim(rewards, () => db.Spend(RewardTypes.Coin, coins), () => mark?.Invoke());

    /// <summary>With no test and no mark: for what may be had again and again, such as a pack, or the pay for an advertisement.</summary>
    public Granted Grant(RewardList rewards)
    {
        prefs.InOneWrite(() =>
        {
            foreach (var reward in rewards) db.Grant(reward);
            prefs.AfterWrite(events.Raise_OnCoinUpdate);
        });
        return new(rewards);
    }

    /// <summary>Gives the same again, the first time that it is asked.</summary>
    public bool Double(Granted granted)
    {
        if (granted.IsDoubled) return false;
        granted.IsDoubled = true;
        Grant(granted.Rewards);
        granted.Rewards = granted.Rewards.Times(2);
        return true;
    }
}

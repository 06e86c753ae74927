using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>The rules of the chest for a player who comes back: the longer since the last one, the more is in it.</summary>
public sealed class WelcomeChest(GameRoot game)
{
    private static readonly int[] Tiers = [7, 3, 1];

    /// <summary>A chest was paid in this run.</summary>
    public bool IsCollectedOnceToday { get; private set; }

    private int _showAfterDays = 1;

    /// <summary>Asked at every homecoming. Null when no chest is due.</summary>
    public Granted? WelcomeRewardCheck()
    {
        var text = game.SPrefs.GetString(DBKeys.WelcomeRewardCollectDate);
        var away = game.Days.Now - Timers.Parse(text);
        // A day that lies far ahead was written under a clock that was set wrong; waiting for it would end all chests.
        var isSenseless = text != "" && (away is null || away < -Timers.Longest);
        if (isSenseless) game.Log.Warn($"The day of the last welcome chest makes no sense, and is today from now on: {text}");
        if (text == "" || isSenseless || IsCollectedOnceToday)
        {
            Stamp();
            return null;
        }
        return CanShow(away!.Value) ? Claim() : null;
    }

    /// <summary>Pays the chest of the last tier and stores the day, in one write.</summary>
    public Granted? Claim()
    {
        if (game.Figures.Read<WelcomeRewards>() is not { } welcomeRewards) return null;
        var granted = game.Rewards.Claim(welcomeRewards.Days[_showAfterDays - 1], () => true, Stamp);
        IsCollectedOnceToday = true;
        game.SPrefs.AfterWrite(game.Vexo_GameDelegates.RaiseOnWelcomRewardCollected);
        return granted;
    }

    private bool CanShow(TimeSpan away)
    {
        var tier = Tiers.FirstOrDefault(IsTimeExpired);
        if (tier > 0) _showAfterDays = tier;
        return tier > 0;

        bool IsTimeExpired(int days) => away >= TimeSpan.FromDays(days);
    }

    private void Stamp() => game.SPrefs.SetString(DBKeys.WelcomeRewardCollectDate, Timers.Text(game.Days.Now));
}

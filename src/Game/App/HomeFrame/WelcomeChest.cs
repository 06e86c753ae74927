using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>The rules of the chest for a player who comes back: the longer since the last one, the more is in it.</summary>
public sealed class WelcomeChest(GameRoot game)
{
    private static readonly int[] Tiers = [7, 3, 1];

    /// <summary>A chest was paid in this run.</summary>
    public bool IsCollectedOnceToday { get; private set; }

    /// <summary>Since the last chest. Null when its day isn't known.</summary>
    private TimeSpan? Away => game.Days.Now - Timers.Parse(game.SPrefs.GetString(DBKeys.WelcomeRewardCollectDate));

    /// <summary>0 when no chest is due.</summary>
    private int _showAfterDays => Tiers.FirstOrDefault(IsTimeExpired);

    /// <summary>Asked at every homecoming. Null when no chest is due.</summary>
    public Granted? WelcomeRewardCheck()
    {
        var text = game.SPrefs.GetString(DBKeys.WelcomeRewardCollectDate);
        // A day that lies far ahead was written under a clock that was set wrong; waiting for it would end all chests.
        var isSenseless = text != "" && (Away is null || Away < -Timers.Longest);
        if (isSenseless) game.Log.Warn($"The day of the last welcome chest makes no sense, and is today from now on: {text}");
        if (text == "" || isSenseless || IsCollectedOnceToday)
        {
            Stamp();
            return null;
        }
        return CanShow() ? Claim() : null;
    }

    /// <summary>Pays the chest for the days away, or else the smallest, and stores the day, in one write.</summary>
    public Granted? Claim()
    {
        if (game.Figures.Read<WelcomeRewards>() is not { } welcomeRewards) return null;
        var granted = game.Rewards.Claim(welcomeRewards.Days[Math.Max(Tiers[^1], _showAfterDays) - 1], () => true, Stamp);
        IsCollectedOnceToday = true;
        game.SPrefs.AfterWrite(game.Vexo_GameDelegates.RaiseOnWelcomRewardCollected);
        return granted;
    }

    private bool CanShow() => _showAfterDays > 0;

    private bool IsTimeExpired(int days) => Away >= TimeSpan.FromDays(days);

    private void Stamp() => game.SPrefs.SetString(DBKeys.WelcomeRewardCollectDate, Timers.Text(game.Days.Now));
}

using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>The rules of the chest for a player who comes back. It holds more after a longer absence.</summary>
public sealed class WelcomeChest(GameRoot game)
{
    private static readonly int[] Tiers = [7, 3, 1];

    /// <summary>Whether a chest was paid in this run.</summary>
    public bool IsCollectedOnceToday { get; private set; }

    /// <summary>The time since the last chest. Null if its day is unknown.</summary>
    private TimeSpan? Away => game.Days.Now - Timers.Parse(game.SPrefs.GetString(DBKeys.WelcomeRewardCollectDate));

    /// <summary>The days of absence that the due chest rewards; 0 if none is due.</summary>
    private int _showAfterDays => Tiers.FirstOrDefault(IsTimeExpired);

    /// <summary>Pays the chest if one is due, and returns null otherwise. Called at every homecoming.</summary>
    public Granted? WelcomeRewardCheck()
    {
        var text = game.SPrefs.GetString(DBKeys.WelcomeRewardCollectDate);
        // A day far in the future was stored while the clock was wrong. Without this reset, no chest would come until then.
        var isSenseless = text != "" && (Away is null || Away < -Timers.Longest);
        if (isSenseless) game.Log.Warn($"The day of the last welcome chest makes no sense, and is today from now on: {text}");
        if (text == "" || isSenseless || IsCollectedOnceToday)
        {
            Stamp();
            return null;
        }
        return CanShow() ? Claim() : null;
    }

    /// <summary>Pays the chest for the days of absence, but at least the smallest, and stores the day in the same write.</summary>
    public Granted? Claim()
    {
        if (game.Figures.Read<WelcomeRewards>() is not { } welcomeRewards) return null;
        var daysAway = Math.Max(Tiers[^1], _showAfterDays);
        var granted = game.Rewards.Claim(welcomeRewards.Days[daysAway - 1], isDue: () => true, Stamp);
        IsCollectedOnceToday = true;
        game.SPrefs.AfterWrite(game.Vexo_GameDelegates.RaiseOnWelcomRewardCollected);
        return granted;
    }

    private bool CanShow() => _showAfterDays > 0;

    private bool IsTimeExpired(int days) => Away >= TimeSpan.FromDays(days);

    private void Stamp() => game.SPrefs.SetString(DBKeys.WelcomeRewardCollectDate, Timers.Text(game.Days.Now));
}

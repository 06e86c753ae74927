using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>The rules of the chest for a player who comes back. It holds more after a longer absence.</summary>
public sealed class WelcomeChest(GameRoot game)
{
    private static readonly int[] Tiers = [7, 3, 1];

    /// <summary>Whether a chest was paid in this run.</summary>
    public bool IsCollectedOnceToday { get; private set; }

    /// <summary>The time since the stored date, from which the absence counts. Null if that date is missing or invalid.</summary>
    private TimeSpan? Away => game.Days.Now - Timers.Parse(game.SPrefs.GetString(DBKeys.WelcomeRewardCollectDate));

    /// <summary>The highest of the <see cref="Tiers"/> that the days of absence have reached; 0 if no chest is due.</summary>
    private int _showAfterDays => Tiers.FirstOrDefault(IsTimeExpired);

    /// <summary>Pays the chest if one is due, and returns null otherwise. Called when the home screen appears.</summary>
    public Granted? WelcomeRewardCheck()
    {
        var text = game.SPrefs.GetString(DBKeys.WelcomeRewardCollectDate);
        // If the clock was wrong, the stored day may be far in the future. Without this reset, no chest would come until that day.
        var isSenseless = text != "" && (Away is null || Away < -Timers.Longest);
        if (isSenseless) game.Log.Warn($"The stored day of the last welcome chest is impossible, and is replaced by today: {text}");
        if (text == "" || isSenseless || IsCollectedOnceToday)
        {
            // Pays nothing, and counts the absence from now.
            Stamp();
            return null;
        }
        return CanShow() ? Claim() : null;
    }

    /// <summary>Pays the chest that is due, or else the smallest, and stores today's date in the same write.</summary>
    public Granted? Claim()
    {
        if (game.Figures.Read<WelcomeRewards>() is not { } welcomeRewards) return null;
        var tier = Math.Max(Tiers[^1], _showAfterDays);
        var granted = game.Rewards.Claim(welcomeRewards.Days[tier - 1], isDue: () => true, Stamp);
        IsCollectedOnceToday = true;
        game.SPrefs.AfterWrite(game.Vexo_GameDelegates.RaiseOnWelcomRewardCollected);
        return granted;
    }

    private bool CanShow() => _showAfterDays > 0;

    private bool IsTimeExpired(int days) => Away >= TimeSpan.FromDays(days);

    private void Stamp() => game.SPrefs.SetString(DBKeys.WelcomeRewardCollectDate, Timers.Text(game.Days.Now));
}

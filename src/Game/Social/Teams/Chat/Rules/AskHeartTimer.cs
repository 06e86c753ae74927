using System.Globalization;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>The cooldown between two requests for lives, or between two invitations to a team.</summary>
/// <param name="key">The key under which the time of the last request is stored, in ticks.</param>
/// <param name="requestInRecord">The same time from the player's record, in case they have asked on another device.</param>
public sealed class AskHeartTimer(GameRoot game, string key, TimeSpan cooldown, Func<long>? requestInRecord = null)
{
    /// <summary>The remaining time. It is never longer than one cooldown, even if a wrong clock has stored a later time.</summary>
    public TimeSpan Left
    {
        get
        {
            var asked = CurrentUserDataManager.LastRequest(game, key, requestInRecord?.Invoke() ?? 0);
            var now = game.Calendar.Now.Ticks;
            if (asked > now) ResetTimer();
            return new(Math.Max(0, Math.Min(asked, now) + cooldown.Ticks - now));
        }
    }

    public bool IsWaitAskHeartOver => Left < TimeSpan.FromSeconds(1);

    /// <summary>Starts the cooldown now.</summary>
    public void ResetTimer()
    {
        var now = game.Calendar.Now;
        game.SPrefs.SetString(key, now.Ticks.ToString(CultureInfo.InvariantCulture));
        game.Log.Debug($"{key}: Timer has reset of day : {now.DayOfWeek}");
    }

    /// <summary>For testers: ends the cooldown.</summary>
    public void Skip() => game.SPrefs.SetString(key, "0");
}

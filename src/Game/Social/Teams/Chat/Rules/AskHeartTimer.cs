using System.Globalization;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>The rest between two requests in one chat: for lives, or for members.</summary>
/// <param name="key">Holds the ticks of the last request.</param>
/// <param name="elsewhere">Those ticks as the player's record has them: he may have asked on another device.</param>
public sealed class AskHeartTimer(GameRoot game, string key, TimeSpan rest, Func<long>? elsewhere = null)
{
    /// <summary>Never more than one rest, whatever a wrong clock has stored.</summary>
    public TimeSpan Left
    {
        get
        {
            var asked = CurrentUserDataManager.LastRequest(game, key, elsewhere?.Invoke() ?? 0);
            var now = game.Calendar.Now.Ticks;
            if (asked > now) ResetTimer();
            return new(Math.Max(0, Math.Min(asked, now) + rest.Ticks - now));
        }
    }

    public bool IsWaitAskHeartOver => Left < TimeSpan.FromSeconds(1);

    /// <summary>The rest begins now.</summary>
    public void ResetTimer()
    {
        var now = game.Calendar.Now;
        game.SPrefs.SetString(key, now.Ticks.ToString(CultureInfo.InvariantCulture));
        game.Log.Debug($"{key}: Timer has reset of day : {now.DayOfWeek}");
    }

    /// <summary>For a tester.</summary>
    public void Skip() => game.SPrefs.SetString(key, "0");
}

using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Framework;

/// <summary>The lengths of the shortest and the longest session, in seconds. Only testers see them.</summary>
public sealed class Vexo_GameTimeRecord
{
    public const string MinPlayTimeKey = nameof(MinPlayTimeKey);
    public const string MaxPlayTimeKey = nameof(MaxPlayTimeKey);

    /// <summary>The length of this session in seconds, pauses included.</summary>
    public int TimeSinceStart => (int)(clock.Now - startedAt);

    public int TimeInMin => TimeSinceStart / 60;

    /// <summary>The length of the shortest session in seconds, or 0 until the first session has ended.</summary>
    public int GetUserMinLevelPlayedTime => prefs.GetInt(MinPlayTimeKey);

    public int GetUserMaxLevelPlayedTime => prefs.GetInt(MaxPlayTimeKey);

    private readonly SPrefs prefs;
    private readonly StaticPlayTimeRewardsData storedLength;
    private readonly Clock clock;
    private readonly double startedAt;

    public Vexo_GameTimeRecord(GameApp app)
    {
        prefs = app.Game.SPrefs;
        clock = app.Game.Clocks.Real;
        startedAt = app.Game.Clocks.Real.Now;

        storedLength = new(prefs);
        // The last session is recorded only now, so that a session that crashed counts too.
        var lastSessionTimeInSec = storedLength.GetLastPlayTimeInSec();
        SetUserMinLevelPlayedTime(lastSessionTimeInSec);
        SetUserMaxLevelPlayedTime(lastSessionTimeInSec);

        app.Game.Paused.Listen(Store, app.Life);
        app.Ending.Listen(Store, app.Life);
        clock.Run(EachMinute(), app.Life);
    }

    private void SetUserMinLevelPlayedTime(int seconds)
    {
        if (seconds > 0 && (GetUserMinLevelPlayedTime <= 0 || seconds < GetUserMinLevelPlayedTime)) prefs.SetInt(MinPlayTimeKey, seconds);
    }

    private void SetUserMaxLevelPlayedTime(int seconds)
    {
        if (seconds > GetUserMaxLevelPlayedTime) prefs.SetInt(MaxPlayTimeKey, seconds);
    }

    private IEnumerable<Wait> EachMinute()
    {
        while (true)
        {
            yield return Wait.Seconds(60);
            Store();
        }
    }

    private void Store() => prefs.InOneWrite(() =>
    {
        storedLength.SetLastPlayTimeInSec(TimeSinceStart);
        storedLength.SetLastPlayTimeInMin(TimeInMin);
    });
}

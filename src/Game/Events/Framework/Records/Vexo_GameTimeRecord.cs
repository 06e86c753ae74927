using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Framework;

/// <summary>The shortest and the longest run of the game, in seconds. Made-up rivals are paced by them.</summary>
public sealed class Vexo_GameTimeRecord
{
    public const string MinPlayTimeKey = nameof(MinPlayTimeKey);
    public const string MaxPlayTimeKey = nameof(MaxPlayTimeKey);
    public const string LastPlayTimeInMinKey = nameof(LastPlayTimeInMinKey);
    public const string LastPlayTimeInSecKey = nameof(LastPlayTimeInSecKey);

    /// <summary>The seconds of this run, pauses included.</summary>
    public int TimeSinceStart => (int)(clock.Now - startedAt);

    /// <summary>0 until a run has ended.</summary>
    public int GetUserMinLevelPlayedTime => prefs.GetInt(MinPlayTimeKey);

    public int GetUserMaxLevelPlayedTime => prefs.GetInt(MaxPlayTimeKey);

    private readonly SPrefs prefs;
    private readonly Clock clock;
    private readonly double startedAt;

    public Vexo_GameTimeRecord(GameApp app)
    {
        (prefs, clock, startedAt) = (app.Game.SPrefs, app.Game.Clocks.Real, app.Game.Clocks.Real.Now);

        // The run before is booked only now, so that one that crashed counts too.
        if (prefs.GetInt(LastPlayTimeInSecKey) is > 0 and var last)
        {
            if (GetUserMinLevelPlayedTime <= 0 || last < GetUserMinLevelPlayedTime) prefs.SetInt(MinPlayTimeKey, last);
            if (last > GetUserMaxLevelPlayedTime) prefs.SetInt(MaxPlayTimeKey, last);
        }

        app.Game.Paused.Listen(Store, app.Life);
        app.Ending.Listen(Store, app.Life);
        clock.Run(EachMinute(), app.Life);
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
        prefs.SetInt(LastPlayTimeInSecKey, TimeSinceStart);
        prefs.SetInt(LastPlayTimeInMinKey, TimeSinceStart / 60);
    });
}

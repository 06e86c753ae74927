using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Framework;

/// <summary>The length of the last session, in seconds and again in minutes. <c>Unused.cs</c> adds the play-time rewards.</summary>
public sealed partial class StaticPlayTimeRewardsData(SPrefs prefs)
{
    private const string LastPlayTimeInMinKey = nameof(LastPlayTimeInMinKey);
    private const string LastPlayTimeInSecKey = nameof(LastPlayTimeInSecKey);

    public int GetLastPlayTimeInSec() => prefs.GetInt(LastPlayTimeInSecKey);

    public void SetLastPlayTimeInMin(int minutes) => prefs.SetInt(LastPlayTimeInMinKey, minutes);

    public void SetLastPlayTimeInSec(int seconds) => prefs.SetInt(LastPlayTimeInSecKey, seconds);
}

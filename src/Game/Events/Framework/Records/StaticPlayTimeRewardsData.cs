using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Framework;

/// <summary>How long the last run was, and which steps of a ladder of play time are collected. A mark counts by being there.</summary>
public sealed partial class StaticPlayTimeRewardsData(SPrefs prefs)
{
    private const string LastPlayTimeInMinKey = nameof(LastPlayTimeInMinKey);
    private const string LastPlayTimeInSecKey = nameof(LastPlayTimeInSecKey);

    public int GetLastPlayTimeInSec() => prefs.GetInt(LastPlayTimeInSecKey);

    public void SetLastPlayTimeInMin(int minutes) => prefs.SetInt(LastPlayTimeInMinKey, minutes);

    public void SetLastPlayTimeInSec(int seconds) => prefs.SetInt(LastPlayTimeInSecKey, seconds);
}

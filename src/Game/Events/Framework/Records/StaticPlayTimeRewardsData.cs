using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Framework;

/// <summary>How long the last run was, and which steps of a ladder of play time are collected. A mark counts by being there.</summary>
public sealed class StaticPlayTimeRewardsData(SPrefs prefs)
{
    private const string LastPlayTimeInMinKey = nameof(LastPlayTimeInMinKey);
    private const string LastPlayTimeInSecKey = nameof(LastPlayTimeInSecKey);
    private const string RewardCollectedFormat = "PlayTimeReward_{0}";

    public int GetLastPlayTimeInMin() => prefs.GetInt(LastPlayTimeInMinKey);

    public int GetLastPlayTimeInSec() => prefs.GetInt(LastPlayTimeInSecKey);

    public void SetLastPlayTimeInMin(int minutes) => prefs.SetInt(LastPlayTimeInMinKey, minutes);

    public void SetLastPlayTimeInSec(int seconds) => prefs.SetInt(LastPlayTimeInSecKey, seconds);

    public void SetRewardCollected(int step) => prefs.SetInt(KeyOf(step), 0);

    public bool IsRewardCollected(int step) => prefs.HasKey(KeyOf(step));

    public void DeleteRewardCollectedRecord(int steps) => prefs.InOneWrite(() =>
    {
        for (var step = 0; step < steps; step++) prefs.DeleteKey(KeyOf(step));
    });

    private static string KeyOf(int step) => RewardCollectedFormat.Replace("{0}", $"{step}");
}

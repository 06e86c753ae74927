using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Framework;

/// <summary>Which steps of a ladder of play time are collected. A mark counts by being there.</summary>
public sealed class StaticPlayTimeRewardsData(SPrefs prefs)
{
    public void SetRewardCollected(int step) => prefs.SetInt(KeyOf(step), 0);

    public bool IsRewardCollected(int step) => prefs.HasKey(KeyOf(step));

    public void DeleteRewardCollectedRecord(int steps) => prefs.InOneWrite(() =>
    {
        for (var step = 0; step < steps; step++) prefs.DeleteKey(KeyOf(step));
    });

    private static string KeyOf(int step) => $"PlayTimeReward_{step}";
}

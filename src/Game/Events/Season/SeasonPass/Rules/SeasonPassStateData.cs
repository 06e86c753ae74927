namespace Dornapel.Game.Events.Season;

/// <summary>How far so many keys reach.</summary>
/// <param name="currentSeasonPassProgress">The keys towards the next step; after the last, towards the chest's next portion.</param>
/// <param name="currentSeasonPassRewardIndex">The last step that is reached.</param>
public readonly record struct SeasonPassStateData(
    int totalKeysCollected, int currentSeasonPassProgress, int nextSeasonPassTarget, int currentSeasonPassRewardIndex)
{
    public int nextSeasonPassRewardIndex => currentSeasonPassRewardIndex + 1;

    /// <summary>The last key has completed a step, or a portion of the chest.</summary>
    public bool IsKeyClaimedAndTargetReached => totalKeysCollected > 0 && currentSeasonPassProgress == 0;

    /// <summary>From 0 to 1.</summary>
    public float Share => nextSeasonPassTarget > 0 ? (float)currentSeasonPassProgress / nextSeasonPassTarget : 0;

    public static SeasonPassStateData Of(Vexo_VerirEduzData data, int keys)
    {
        var left = keys;
        var portion = data.passRewardData.totalEquivalentKeysForGoldenChest;
        foreach (var (reached, step) in data.passRewardData.seasonPassRewardTargetDatas.Index())
        {
            if (left < step.passRewardTarget) return new(keys, left, step.passRewardTarget, reached);
            left -= step.passRewardTarget;
        }

        return new(keys, portion > 0 ? left % portion : left, portion, data.LastStep);
    }
}

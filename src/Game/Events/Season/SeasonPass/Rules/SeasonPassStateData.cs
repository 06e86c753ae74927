namespace Dornapel.Game.Events.Season;

/// <summary>The step and the progress that a number of keys reaches.</summary>
/// <param name="currentSeasonPassProgress">The keys towards the next step; after the last step, towards the next portion of the
/// bank.</param>
/// <param name="currentSeasonPassRewardIndex">The last step that is reached.</param>
public readonly record struct SeasonPassStateData(
    int totalKeysCollected, int currentSeasonPassProgress, int nextSeasonPassTarget, int currentSeasonPassRewardIndex)
{
    public int nextSeasonPassRewardIndex => currentSeasonPassRewardIndex + 1;

    /// <summary>Whether the last key has completed a step, or a portion of the bank.</summary>
    public bool IsKeyClaimedAndTargetReached => totalKeysCollected > 0 && currentSeasonPassProgress == 0;

    /// <summary>The progress towards the next step, from 0 to 1.</summary>
    public float Share => nextSeasonPassTarget > 0 ? (float)currentSeasonPassProgress / nextSeasonPassTarget : 0;

    public static SeasonPassStateData Of(Vexo_VerirEduzData data, int keys)
    {
        var remainingKeys = keys;
        foreach (var (stepsReached, next) in data.passRewardData.seasonPassRewardTargetDatas.Index())
        {
            if (remainingKeys < next.passRewardTarget) return new(keys, remainingKeys, next.passRewardTarget, stepsReached);
            remainingKeys -= next.passRewardTarget;
        }

        // All steps are reached, so the remaining keys fill portions of the bank.
        var keysPerPortion = data.passRewardData.totalEquivalentKeysForGoldenChest;
        return new(keys, keysPerPortion > 0 ? remainingKeys % keysPerPortion : remainingKeys, keysPerPortion, data.LastStep);
    }
}

namespace Dornapel.Game.AdsAnalytics;

/// <summary>The percentage of known players who have passed a level.</summary>
/// <param name="reachedLevels">The current level of each player.</param>
public sealed class Vexo_LevelWinPercentage(IReadOnlyCollection<int> reachedLevels)
{
    private const int MinLevel = 1;
    private const int MaxLevel = 7550;

    public bool CanShowPercentage(int level) => level is >= MinLevel and <= MaxLevel && reachedLevels.Count > 1;

    public float GetPercentageForLevel(int level) =>
        reachedLevels.Count < 2 ? 0 : 100f * reachedLevels.Count(reached => reached > level) / reachedLevels.Count;
}

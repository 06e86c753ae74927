namespace Dornapel.Game.App;

/// <summary>
/// Counts points during a level. After a win they are stored, and so are those of the fireworks. Otherwise they are lost.
/// </summary>
/// <param name="collect">Adds points to the stored ones: at the win, and again after the fireworks. Never called with 0.</param>
public sealed class LevelTally(Action<int> collect) : ILevelListener
{
    /// <summary>The points that aren't stored yet.</summary>
    public int ScoreAmount { get; private set; }

    public void IncreaseScore(int points = 1) => ScoreAmount += points;

    public void LevelStarted(int level) => ScoreAmount = 0;

    public void LevelEnded(LevelOutcome outcome)
    {
        if (outcome.IsWon) Collect();
        ScoreAmount = 0;
    }

    public void FireworksEnded() => Collect();

    public void LevelVoided() => ScoreAmount = 0;

    private void Collect()
    {
        var points = ScoreAmount;
        ScoreAmount = 0;
        if (points > 0) collect(points);
    }
}

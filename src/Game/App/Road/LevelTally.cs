namespace Dornapel.Game.App;

/// <summary>Points that are gathered during a level: a win keeps them, also those of its fireworks, and any other end loses them.</summary>
/// <param name="collect">Adds to what is stored; called once or twice for a win, never with 0.</param>
public sealed class LevelTally(Action<int> collect) : ILevelListener
{
    /// <summary>What is at stake now.</summary>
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

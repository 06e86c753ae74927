using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;

namespace Dornapel.Game.Events.Framework;

/// <summary>Tells one <see cref="Vexo_IBasicEvent"/> what happens in a level, while that event is running.</summary>
internal sealed class EventLevelListener(Vexo_IBasicEvent rules) : ILevelListener
{
    private Vexo_IBasicEvent? Running => rules.Events.myRunningEvents.Contains(rules) ? rules : null;

    public void LevelStarted(int level)
    {
        rules.Tally.LevelStarted(level);
        Running?.OnLevelStart(level);
    }

    public void DropDestroyed(DropItemType drop) => Running?.DropDestroyed(drop);

    public void BoosterUsed(Match3BoosterType booster) => Running?.BoosterUsed(booster);

    public void PowerUpCreated(DropItemType type) => Running?.PowerUpCreated(type);

    public void PowerUpFired(DropItemType type) => Running?.PowerUpFired(type);

    public void SwapMade(SwapType swap) => Running?.SwapMade(swap);

    public void MultiColorBoosterUsed(SwapType swap, int squares) => Running?.MultiColorBoosterUsed(swap, squares);

    public void LevelEnded(LevelOutcome outcome)
    {
        if (outcome.IsWon) Running?.OnLevelWin(outcome);
        else if (outcome.Result == LevelResultType.Quit) Running?.OnLevelQuit(outcome);
        else Running?.OnLevelLose(outcome);

        if (outcome.IsWon) CollectPoints();
        else LosePoints();
    }

    public void FireworksEnded() => CollectPoints();

    public void LevelVoided() => LosePoints();

    /// <summary>
    /// Stores the points counted so far: at the win, and again after the fireworks. They are lost if the event has ended.
    /// </summary>
    private void CollectPoints()
    {
        // The tally's FireworksEnded just stores the points, so it also serves at the win.
        if (Running?.CanCollectProgress() == true) rules.Tally.FireworksEnded();
        else LosePoints();
    }

    private void LosePoints() => rules.Tally.LevelVoided();
}

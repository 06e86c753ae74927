using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;

namespace Dornapel.Game.Events.Framework;

/// <summary>Passes the events of a level on to one <see cref="Vexo_IBasicEvent"/> while that event is running.</summary>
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
        else LevelVoided();
    }

    public void FireworksEnded() => CollectPoints();

    public void LevelVoided() => rules.Tally.LevelVoided();

    /// <summary>Makes the tally pass its points on. If the event has ended in the meantime, they are lost.</summary>
    private void CollectPoints()
    {
        if (Running?.CanCollectProgress() == true) rules.Tally.FireworksEnded();
        else LevelVoided();
    }
}

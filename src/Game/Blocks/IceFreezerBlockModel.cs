using System.Globalization;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Blocks;

/// <summary>
/// A freezer that gets colder with every move and warmer with every hit. If it gets too cold, it bursts and covers the sweets around it
/// with ice. Once it is warm, the next hit removes it. If ice cubes are a goal, it is the other way round: hits make it colder, and moves
/// make it warmer.
/// </summary>
public sealed class IceFreezerBlockModel : SquareGroupBlockModel
{
    private const int MaxCold = 5;

    /// <summary>The delay in seconds between a move and the change that it brings. A hit in the meantime cancels the change.</summary>
    private const double TimeOut = 2;

    /// <summary>The delay in seconds before a hit cancels the change, because a match hits before its own move is registered.</summary>
    private const double CancelDelay = 0.1;

    /// <summary>The time in seconds for which a sweet that has just been iced can neither match nor fall.</summary>
    private const double IceLockTime = 0.1;

    /// <summary>The mark at which its ice reaches the sweets.</summary>
    private const string Spread = "spread";

    /// <summary>How cold it is, from 0 to 5.</summary>
    public int FreezerTimer { get; private set; }

    public override IEnumerable<Match3TargetItemEnum> Goals => isObstacleWithTarget ? [Match3TargetItemEnum.IceCubeLayer] : [];

    public override int Supply => 0;

    public override string Look => Durability == 0 ? "open" : FreezerTimer.ToString(CultureInfo.InvariantCulture);

    private readonly bool isObstacleWithTarget;
    private readonly List<Moment> pendingChanges = [];

    public IceFreezerBlockModel(Level level, IReadOnlyList<MyBoardItemSquarePosition> squares, int amount)
        : base(level, SquareGroupBlockType.IceFreezerBlock, squares)
    {
        isObstacleWithTarget = level.Goals.IsTarget(Match3TargetItemEnum.IceCubeLayer);
        SetTimer(Math.Clamp(amount, 0, MaxCold));
    }

    /// <summary>Called after each move of the player.</summary>
    public void RegisterMove()
    {
        // When it is due, the change removes itself from the list.
        Moment? change = null;
        change = Level.Clock.After(TimeOut, () => TriggerTimeouts(change!), Level.Life);
        pendingChanges.Add(change);
    }

    public override void AnimateDecrease(Hit hit)
    {
        Level.Clock.After(CancelDelay, RemoveTimeOuts, Level.Life);
        if (isObstacleWithTarget) IncreaseTimer();
        else DecreaseTimer();
    }

    public override void AnimateDestroy(Hit hit, Action startFall)
    {
        if (FreezerTimer < MaxCold) Level.Play(this, State.Leave).At(Mark.StartFall, startFall);
        else Level.Play(this, State.Destroy).At(Spread, SpreadIceObstacleLayers).At(Mark.StartFall, startFall);
        Level.KeepShowing(this, MainPosition);
    }

    private void TriggerTimeouts(Moment change)
    {
        pendingChanges.Remove(change);
        if (Durability == 0) return;
        if (isObstacleWithTarget) DecreaseTimer();
        else IncreaseTimer();
    }

    private void RemoveTimeOuts()
    {
        if (pendingChanges.Count == 0) return;
        pendingChanges[0].Cancel();
        pendingChanges.RemoveAt(0);
    }

    private void IncreaseTimer()
    {
        if (FreezerTimer == MaxCold)
        {
            // The freezer bursts without a move, so a hint on the screen may no longer be possible.
            Level.Hints.Reset();
            Durability = 1;
            Level.Blocks.DecreaseSquareGroupBlockDurability(new(MainPosition, TriggeredSourceType.Match));
            return;
        }
        SetTimer(FreezerTimer + 1);
        Level.Play(this, State.Close);
    }

    private void DecreaseTimer()
    {
        if (FreezerTimer == 0) return;
        SetTimer(FreezerTimer - 1);
        Level.Play(this, State.Break);
    }

    // The next hit removes a freezer that is no longer cold, unless ice cubes are a goal.
    private void SetTimer(int timer)
    {
        FreezerTimer = timer;
        Durability = timer == 0 && !isObstacleWithTarget ? 1 : ObstacleKind.Endless;
    }

    private void SpreadIceObstacleLayers()
    {
        foreach (var pos in BlockSquares.GetIcePositions(MainPosition))
        {
            if (!Level.Board.ValidatePosition(pos)) continue;
            if (Level.Board[pos] is not { IsBase: true, HasObstacleItem: false, Container: { } container } square) continue;
            // New ice marks its square as stable, but a sweet that is still falling has to land first.
            var isStable = container.Stable;
            Level.Obstacles.CreateObstacleItemModel(square, ObstacleItemType.IceObstacleLayer2);
            container.Stable = isStable;
            Level.Play(square.PriorObstacle!, State.Land);
            var hold = square.Locks.Take("IceObstacleLayerCreate");
            Level.Clock.After(IceLockTime, () =>
            {
                hold.Release();
                Level.Matches.CatchUp(square);
            }, Level.Life);
        }
    }
}

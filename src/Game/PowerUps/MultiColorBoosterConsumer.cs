using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;
using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.PowerUps;

/// <summary>
/// The rainbow takes every sweet of one colour. Combined with another special sweet, it first turns them into copies of that special sweet.
/// Two rainbows take the whole board.
/// </summary>
public sealed partial class MultiColorBoosterConsumer(Level level, MyPowerBoostHandler powerUps, GameConfigManager? settings)
{
    /// <summary>The effect that travels from the rainbow to one sweet.</summary>
    public const string Thread = "MultiColorBoosterTrail";

    /// <summary>The delay in seconds between the arrival of the last thread and the end of the sweets.</summary>
    public const double Suspense = 0.25;

    private const string LockOwner = "ConsumeMultiColorBooster";

    /// <summary>The special sweets that a rainbow has made go off one after another, at this interval in seconds.</summary>
    private const double ChainInterval = 0.1;

    /// <summary>The time in seconds for which the board stays paused after the last hit.</summary>
    private const double Aftermath = 0.5;
    private const double WaveTimePerSquare = 0.05;

    /// <summary>Whether there is a sweet that a rainbow could take.</summary>
    public bool HasTargets => board.Any(MayBeTaken);

    private readonly MyBoardManager board = level.Board;

    private MyPowerBoostAnimHelper Animations => powerUps.PowerUpAnimationHelper;

    /// <summary>Fires a rainbow. Returns false and changes nothing if there is nothing for it to take.</summary>
    /// <param name="position">The square where the rainbow acts.</param>
    /// <param name="otherSquare">The other square of a combination.</param>
    /// <param name="selectedType">The type that the rainbow was swapped or combined with.</param>
    /// <param name="atEnd">Called when the sweets are destroyed.</param>
    public bool ConsumeMultiColorBooster(
        MyBoardItemSquarePosition position, MyBoardItemSquarePosition? otherSquare, DropItemType selectedType, Action? atEnd = null)
    {
        // "discardTargets" means that a combination spares the colours of the goals if it can.
        var targets = GetMultiColorBoosterTriggerPositions(selectedType, discardTargets: true, level.Dice);
        if (targets.Count == 0) return false;
        level.Events.RaiseMultiColorBoosterUsed(selectedType, targets.Count);
        level.Clock.Run(RunRainbow(position, otherSquare, selectedType, targets, atEnd), level.Life);
        return true;
    }

    /// <summary>Uses the glove, which sends threads to every sweet of the colour that it touches.</summary>
    public void ConsumeMagicWand(MyBoardItemSquarePosition position, DropItemType type)
    {
        var targets = GetMultiColorBoosterTriggerPositions(type, discardTargets: false, level.Dice);
        level.Clock.Run(RunGlove(position, targets), level.Life);
    }

    /// <summary>
    /// Fires two rainbows, which hit every square in a wave. It starts at <paramref name="primary"/>, where the moved rainbow came from.
    /// </summary>
    public void ConsumeMultiColorBoosterMultiColorBooster(MyBoardItemSquarePosition centre, MyBoardItemSquarePosition primary) =>
        level.Clock.Run(RunTwoRainbows(centre, primary), level.Life);

    private IEnumerable<Wait> RunGlove(MyBoardItemSquarePosition position, IReadOnlyList<MyBoardItemSquarePosition> targets)
    {
        using var pause = new BoardPause(level, $"{position} MultiColorBoosterHammer");
        using var hold = board.LockSquares(targets, "ConsumeMultiColorBoosterHammer");
        // The glove's threads all take the same time.
        var arrival = 0.0;
        foreach (var target in targets)
            arrival = Animations.AnimateMultiColorBoosterTrailFast(position, target, () => Touch(position, target, selectedType: None));
        yield return Wait.Seconds(arrival + Suspense);

        hold.Dispose();
        foreach (var target in targets) Take(board[target]);
        level.Hits.TriggerEvent(new(position, TriggeredSourceType.PowerBoost));
        yield return Wait.Seconds(Aftermath);
    }

    private IEnumerable<Wait> RunTwoRainbows(MyBoardItemSquarePosition centre, MyBoardItemSquarePosition primary)
    {
        using var pause = new BoardPause(level, $"{centre} MultiColorBoosterMultiColorBooster");
        var id = level.GetNewId();
        var playing = Animations.AnimateMultiColorBoosterMultiColorBooster(primary, centre);
        playing.At(PowerUpClip.StartWave, () => powerUps.ShockWave.ShakeAllClose(centre, primary));
        yield return Wait.Seconds(playing.Clip.TimeOf(Mark.NearEnd));

        var spreadsCarpet = level.BackCarpet?.CanSpreadBackCarpet(centre) == true;
        var lastDelay = 0.0;
        foreach (var pos in GetMultiColorBoosterComboTriggerPositions())
        {
            var delay = WaveTimePerSquare * pos.EuclideanDistanceTo(primary);
            lastDelay = Math.Max(lastDelay, delay);
            level.Clock.After(delay, () =>
            {
                if (spreadsCarpet) level.BackCarpet!.CreateBackCarpetAt(pos);
                powerUps.TriggerByMultiColorBoosterMultiColorBooster(id, centre, pos);
            }, level.Life);
        }
        level.BreakableRopes?.TriggerAllBreakableRopes();
        yield return Wait.Seconds(lastDelay + Aftermath);
    }

    private IEnumerable<Wait> RunRainbow(
        MyBoardItemSquarePosition position, MyBoardItemSquarePosition? otherSquare, DropItemType selectedType,
        IReadOnlyList<MyBoardItemSquarePosition> targets, Action? atEnd)
    {
        using var pause = new BoardPause(level, $"{position} MultiColorBooster");
        var holds = new Dictionary<MyBoardItemSquarePosition, Hold>();
        foreach (var target in targets) holds.Add(target, board.LockSquare(target, LockOwner));
        var (charge, burst) = Animations.AnimateMultiColorBooster(position);
        yield return Wait.Seconds(charge.Clip.TimeOf(Mark.NearEnd));

        var lastArrival = 0.0;
        foreach (var target in targets)
        {
            var arrival = Animations.AnimateMultiColorBoosterTrail(position, target, () =>
            {
                DestroyPackManByMagicBooster(target);
                Touch(position, target, selectedType);
            });
            lastArrival = Math.Max(lastArrival, arrival);
        }
        yield return Wait.Seconds(lastArrival + Suspense);

        burst();
        atEnd?.Invoke();
        TakeInOrder(targets, holds);
        level.Hits.TriggerEvent(new(position, TriggeredSourceType.PowerBoost));
        level.Hits.TriggerAroundEvent(new(position, TriggeredSourceType.DropDestroy, SourceDrop: MultiColorBooster));
        if (otherSquare is { } other) level.Hits.TriggerEvent(new(other, TriggeredSourceType.PowerBoost));
        yield return Wait.Seconds(Aftermath);
    }

    /// <summary>Takes the sweets that the threads have reached. Those that became special sweets go off one after another.</summary>
    private void TakeInOrder(IReadOnlyList<MyBoardItemSquarePosition> targets, Dictionary<MyBoardItemSquarePosition, Hold> holds)
    {
        var order = targets.ToList();
        PowerUpPlaces.SortAllSquarePositions(order);
        for (var i = 0; i < order.Count; i++)
        {
            var square = board[order[i]];
            var hold = holds[order[i]];
            if (!square.HasFreePowerBoost)
            {
                hold.Release();
                Take(square);
                continue;
            }
            level.WaitAndCall(i * ChainInterval, () =>
            {
                hold.Release();
                var hasFired = powerUps.UsePowerBoost(square.Pos);
                if (!hasFired) level.Gravity.FindSquareGravity(square);
            });
        }
    }

    /// <summary>Hits the blocks beside a target. Some kinds accept such hits.</summary>
    private void DestroyPackManByMagicBooster(MyBoardItemSquarePosition target)
    {
        foreach (var side in MyBoardItemSquarePosition.FourNeighbours)
        {
            level.Blocks.DecreaseSquareGroupBlockDurability(
                new(target + side, TriggeredSourceType.MultiColorBoosterImpect, SourceDrop: MultiColorBooster));
        }
    }

    /// <summary>Called when a thread has reached its sweet. In a combination the sweet becomes the other special sweet.</summary>
    private void Touch(MyBoardItemSquarePosition from, MyBoardItemSquarePosition pos, DropItemType selectedType)
    {
        level.BackCarpet?.TryCreateBackCarpet(from, pos);
        var square = board[pos];
        if (square is { Drop: not null, HasObstacleItem: false } && TransformsSweets(selectedType))
        {
            var made = selectedType;
            if (selectedType is RocketHorizontal or RocketVertical) made = level.Dice.Next(2) == 0 ? RocketHorizontal : RocketVertical;
            level.Drops.CreateDropCandy(square, made, isStable: true, isCreatedByCombo: true);
        }
        if (square.Drop is { } drop) level.Show(drop, PowerUpClip.Tremble);
    }

    /// <summary>Destroys a sweet, or hits the obstacle that protects it.</summary>
    private void Take(MyBoardItemSquareModel square)
    {
        if (square.Drop is not { } drop) return;
        var hit = new Hit(square.Pos, TriggeredSourceType.PowerBoost, SourceDrop: MultiColorBooster);
        if (square.HasObstacleItem)
        {
            level.Hits.TriggerEvent(hit);
            // The protected sweet stops trembling.
            level.Show(drop, State.Idle);
            return;
        }
        var isCollected = level.Goals.CreateTween(square.Pos, drop.Kind.Goal, look: drop.Type);
        level.Drops.RemoveDropCandy(square, PowerUpClip.DestroyByRainbow, isCollected: isCollected);
        level.Events.RaiseBoardItemDestroyed(drop.Type);
        level.Hits.TriggerEvent(hit);
        level.Hits.TriggerAroundEvent(new(square.Pos, TriggeredSourceType.Neighbor, SourceDrop: drop.Type));
    }
}

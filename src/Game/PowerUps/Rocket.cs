using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.PowerUps;

/// <summary>A rocket, from its launch until the last square of its line may be filled again. Its two halves fly apart.</summary>
internal sealed class Rocket
{
    /// <summary>The number of squares that a half flies beyond the last one it clears, to leave the screen.</summary>
    private const int SquaresBeyondBoard = 5;

    /// <summary>Whether the rocket is part of a combination. Then it doesn't hit the neighbours of its start.</summary>
    public bool FromCombo { get; init; }

    /// <summary>Called once the line is clear. Without this callback, the rocket applies gravity to its line by itself.</summary>
    public Action? TriggerComplete { get; init; }

    /// <summary>Identifies the rocket in its hits.</summary>
    public int Id { get; }

    private readonly Level level;
    private readonly MyPowerBoostHandler powerUps;
    private readonly MyBoardItemSquarePosition origin;
    private readonly DropItemType rocketType;
    private readonly string picture;
    private readonly MyBoardItemSquarePosition axis;
    private readonly MyBoardItemSquarePosition[] shakePositions;
    private readonly List<MyBoardItemSquarePosition> positionsToRemove;
    private readonly Dictionary<MyBoardItemSquarePosition, Hold> holds = [];
    private int completeTriggeredCount;
    private Hold? running;

    public Rocket(Level level, MyPowerBoostHandler powerUps, MyBoardItemSquarePosition origin, DropItemType rocketType, string picture)
    {
        this.level = level;
        this.powerUps = powerUps;
        this.origin = origin;
        this.rocketType = rocketType;
        this.picture = picture;
        Id = level.GetNewId();

        var isVertical = rocketType == DropItemType.RocketVertical;
        axis = isVertical ? Up : Right;
        shakePositions = isVertical ? [Left, Right] : [Up, Down];
        positionsToRemove = powerUps.RocketConsumer.GetRocketTriggerPositions(origin, rocketType);
    }

    /// <summary>Starts the rocket, and returns its <see cref="Id"/>.</summary>
    public int Launch()
    {
        running = level.Running.AsignAnimation($"{rocketType} {origin}");
        foreach (var pos in positionsToRemove) holds.Add(pos, level.Board.LockSquare(pos, "ConsumeRocket"));
        var clip = level.Clips.Get(picture, PowerUpClip.Fly);
        var (strikeTime, strikeInterval) = Rhythm(PowerUpClip.DestroyPhase);
        var (fallTime, fallInterval) = Rhythm(Mark.StartFall);
        var startsOnCarpet = level.BackCarpet?.CanSpreadBackCarpet(origin) == true;

        After(strikeTime, StrikeOrigin);
        After(fallTime, () => GravityCheckPhase(origin));
        foreach (var sign in (int[])[-1, 1])
        {
            var direction = axis * sign;
            var lastStep = positionsToRemove.Select(pos => PlaceOnAxis(pos - origin) * sign).Append(0).Max();
            var end = origin + direction * (lastStep + SquaresBeyondBoard);
            var flying = powerUps.PowerUpAnimationHelper.AnimateRocket(picture, rocketType, origin, end, strikeTime, strikeInterval);
            var half = new Half(direction, flying) { CarryBackCarpet = startsOnCarpet };
            for (var step = 1; step <= lastStep; step++)
            {
                var pos = origin + direction * step;
                After(strikeTime + strikeInterval * step, () => DestroyPhase(half, pos));
                After(fallTime + fallInterval * step, () => GravityCheckPhase(pos));
            }
        }
        // A rocket outside the board clears nothing, but still has to finish.
        if (positionsToRemove.Count == 0) After(strikeTime + strikeInterval, Finish);
        return Id;

        void After(double seconds, Action run) => level.Clock.After(seconds, run, level.Life);

        // The clip marks the first two squares; the others follow at the same interval.
        (double First, double Interval) Rhythm(string mark) => (clip.TimeOf(mark), clip.TimeOf(mark, 1) - clip.TimeOf(mark));
    }

    private int PlaceOnAxis(MyBoardItemSquarePosition offset) => axis == Up ? offset.SquareRow : offset.SquareCol;

    private void StrikeOrigin()
    {
        if (holds.ContainsKey(origin)) Strike(origin);
        if (!FromCombo) level.Hits.TriggerAroundEvent(new(origin, TriggeredSourceType.DropDestroy, SourceDrop: rocketType));
        level.BreakableRopes?.DecreaseBreakableRopeBetween(origin, origin + axis);
        level.BreakableRopes?.DecreaseBreakableRopeBetween(origin, origin - axis);
    }

    private void DestroyPhase(Half half, MyBoardItemSquarePosition pos)
    {
        if (half.IsStopped)
        {
            Release(pos);
            return;
        }
        if (holds.ContainsKey(pos))
        {
            if (half.CarryBackCarpet) level.BackCarpet?.CreateBackCarpetAt(pos);
            else half.CarryBackCarpet = level.BackCarpet?.CanSpreadBackCarpet(pos) == true;
            var blocksRocket = level.Board[pos].PriorObstacle is { Kind.BlockRocket: true };
            Strike(pos);
            if (blocksRocket)
            {
                half.IsStopped = true;
                powerUps.PowerUpAnimationHelper.FailRocket(half.Picture, pos);
                return;
            }
        }
        level.BreakableRopes?.DecreaseBreakableRopeBetween(pos, pos + half.Direction);
    }

    private void Strike(MyBoardItemSquarePosition pos)
    {
        ShakeRocketClose(pos);
        powerUps.TriggerByRocket(Id, origin, pos);
    }

    private void ShakeRocketClose(MyBoardItemSquarePosition pos)
    {
        foreach (var side in shakePositions) powerUps.ShockWave.Shake(pos + side, pos, origin);
    }

    /// <summary>
    /// A column fills up as soon as a horizontal rocket has passed it. Sweets that fall behind a vertical rocket would run into it, so its
    /// column waits until the flight is over.
    /// </summary>
    private void GravityCheckPhase(MyBoardItemSquarePosition pos)
    {
        if (!holds.ContainsKey(pos)) return;
        if (rocketType != DropItemType.RocketVertical)
        {
            Release(pos);
            if (TriggerComplete is null) level.Gravity.FindSquareGravity(pos);
        }
        completeTriggeredCount++;
        if (completeTriggeredCount == positionsToRemove.Count) Finish();
    }

    private void Finish()
    {
        foreach (var pos in positionsToRemove) Release(pos);
        if (TriggerComplete is null && rocketType == DropItemType.RocketVertical) level.Gravity.FindSquareGravities(positionsToRemove);
        foreach (var pos in positionsToRemove) level.Matches.CheckLocalMatch(pos);
        TriggerComplete?.Invoke();
        running?.Release();
    }

    private void Release(MyBoardItemSquarePosition pos)
    {
        if (holds.TryGetValue(pos, out var hold)) hold.Release();
    }

    private sealed class Half(MyBoardItemSquarePosition direction, Effect picture)
    {
        public MyBoardItemSquarePosition Direction => direction;
        public Effect Picture => picture;
        public bool CarryBackCarpet { get; set; }
        public bool IsStopped { get; set; }
    }
}

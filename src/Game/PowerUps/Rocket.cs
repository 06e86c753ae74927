using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.PowerUps;

/// <summary>One rocket, from its launch until the last square of its line may be filled again: two halves that fly apart.</summary>
internal sealed class Rocket
{
    /// <summary>A half flies on until it has left the screen.</summary>
    private const int WayBeyondBoard = 5;

    /// <summary>Part of a combination: it does not strike its own neighbours.</summary>
    public bool IsFromCombo { get; init; }

    /// <summary>Runs once the line is clear, in place of the fall that a rocket alone lets happen.</summary>
    public Action? AtEnd { get; init; }

    /// <summary>Tells its hits from those of other effects.</summary>
    public int Id { get; }

    private readonly Level level;
    private readonly MyPowerBoostHandler powerUps;
    private readonly MyBoardItemSquarePosition origin;
    private readonly DropItemType type;
    private readonly string picture;
    private readonly MyBoardItemSquarePosition axis;
    private readonly MyBoardItemSquarePosition[] sides;
    private readonly List<MyBoardItemSquarePosition> line;
    private readonly Dictionary<MyBoardItemSquarePosition, Hold> holds = [];
    private int passed;
    private Hold? running;

    public Rocket(Level level, MyPowerBoostHandler powerUps, MyBoardItemSquarePosition origin, DropItemType type, string picture)
    {
        this.level = level;
        this.powerUps = powerUps;
        this.origin = origin;
        this.type = type;
        this.picture = picture;
        Id = level.GetNewId();
        (axis, sides) = type == DropItemType.RocketVertical ? (Up, [Left, Right]) : (Right, new[] { Up, Down });
        line = powerUps.RocketConsumer.GetRocketTriggerPositions(origin, type);
    }

    public void Launch()
    {
        running = level.AsignAnimation($"{type} {origin}");
        foreach (var pos in line) holds.Add(pos, level.Board.LockSquare(pos, "Rocket"));
        var clip = level.Clips.Get(picture, PowerUpClip.Fly);
        var (start, pace) = Rhythm(PowerUpClip.Destroy);
        var (fall, fallPace) = Rhythm(Mark.StartFall);
        var startsOnCarpet = level.BackCarpet?.CanSpreadBackCarpet(origin) == true;

        After(start, StrikeOrigin);
        After(fall, () => Pass(origin));
        foreach (var direction in (int[])[-1, 1])
        {
            var way = axis * direction;
            var reach = line.Select(pos => Steps(pos - origin) * direction).Append(0).Max();
            var half = new Half(way, Show(way, reach + WayBeyondBoard, start, pace)) { CarriesCarpet = startsOnCarpet };
            for (var step = 1; step <= reach; step++)
            {
                var pos = origin + way * step;
                After(start + pace * step, () => Reach(half, pos));
                After(fall + fallPace * step, () => Pass(pos));
            }
        }
        // One that starts off the board clears nothing, and is over all the same.
        if (line.Count == 0) After(start + pace, Finish);

        void After(double seconds, Action run) => level.Clock.After(seconds, run, level.Life);

        // The clip marks the first two squares; the others follow at the same pace.
        (double First, double Pace) Rhythm(string mark) => (clip.TimeOf(mark), clip.TimeOf(mark, 1) - clip.TimeOf(mark));
    }

    private int Steps(MyBoardItemSquarePosition way) => axis == Up ? way.SquareRow : way.SquareCol;

    private Effect Show(MyBoardItemSquarePosition way, int steps, double start, double pace)
    {
        var end = origin + way * steps;
        var half = new Effect(level.GetNewId(), picture, (origin.SquareCol, origin.SquareRow))
        {
            Look = type,
            Direction = way.Angle,
            Motion = new EasedMotion(
                level.Clock.Now + start, steps * pace, (origin.SquareCol, origin.SquareRow), (end.SquareCol, end.SquareRow), AutoEase.Linear),
        };
        level.Add(half, PowerUpClip.Fly, way.Angle);
        return half;
    }

    private void StrikeOrigin()
    {
        if (holds.ContainsKey(origin)) Strike(origin);
        if (!IsFromCombo) level.Hits.TriggerAroundEvent(new(origin, TriggeredSourceType.DropDestroy, SourceDrop: type));
        level.BreakableRopes?.DecreaseBreakableRopeBetween(origin, origin + axis);
        level.BreakableRopes?.DecreaseBreakableRopeBetween(origin, origin - axis);
    }

    private void Reach(Half half, MyBoardItemSquarePosition pos)
    {
        if (half.IsStopped)
        {
            Release(pos);
            return;
        }
        if (holds.ContainsKey(pos))
        {
            if (half.CarriesCarpet) level.BackCarpet?.CreateBackCarpetAt(pos);
            else half.CarriesCarpet = level.BackCarpet?.CanSpreadBackCarpet(pos) == true;
            var stops = level.Board[pos].PriorObstacle is { Kind.BlockRocket: true };
            Strike(pos);
            if (stops)
            {
                Stop(half, pos);
                return;
            }
        }
        level.BreakableRopes?.DecreaseBreakableRopeBetween(pos, pos + half.Way);
    }

    private void Strike(MyBoardItemSquarePosition pos)
    {
        foreach (var side in sides) powerUps.ShockWave.Shake(pos + side, pos);
        powerUps.TriggerByRocket(Id, origin, pos);
    }

    private void Stop(Half half, MyBoardItemSquarePosition pos)
    {
        half.IsStopped = true;
        level.Remove(half.Picture);
        level.Add(new Effect(level.GetNewId(), "RocketStop", (pos.SquareCol, pos.SquareRow)) { Direction = half.Way.Angle }, State.Idle);
    }

    /// <summary>
    /// Behind a rocket that flies across, each column fills up at once. One that flies up and down would meet what falls: its
    /// column waits for the whole flight.
    /// </summary>
    private void Pass(MyBoardItemSquarePosition pos)
    {
        if (!holds.ContainsKey(pos)) return;
        if (type != DropItemType.RocketVertical)
        {
            Release(pos);
            if (AtEnd is null) level.Gravity.FindSquareGravity(pos);
        }
        if (++passed == line.Count) Finish();
    }

    private void Finish()
    {
        foreach (var pos in line) Release(pos);
        if (AtEnd is null && type == DropItemType.RocketVertical) level.Gravity.FindSquareGravities(line);
        foreach (var pos in line) level.Matches.CheckLocalMatch(pos);
        AtEnd?.Invoke();
        running?.Release();
    }

    private void Release(MyBoardItemSquarePosition pos)
    {
        if (holds.TryGetValue(pos, out var hold)) hold.Release();
    }

    private sealed class Half(MyBoardItemSquarePosition way, Effect picture)
    {
        public MyBoardItemSquarePosition Way => way;
        public Effect Picture => picture;
        public bool CarriesCarpet { get; set; }
        public bool IsStopped { get; set; }
    }
}

using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Time;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.PowerUps;

/// <summary>Everything that flies to a target of its own choice.</summary>
public sealed class PropellerConsumer(Level level, MyPowerBoostHandler powerUps)
{
    private const string Picture = "Propeller";
    private const double ShortestFlight = 0.45;
    private const double LongestFlight = 0.8;
    private const double FlightTimePerSquare = 0.05;
    private const double DoubleDelay = 0.25;

    /// <summary>The flying whisk was taken into the level: each propeller brings a second one.</summary>
    public bool IsDoubled { get; set; }

    public PropellerTargets Targets { get; } = new(level);

    private readonly MyBoardManager board = level.Board;

    /// <summary>The square itself and its four neighbours.</summary>
    public List<MyBoardItemSquarePosition> GetPropellerTriggerPositions(MyBoardItemSquarePosition centre) => OnBoard(centre, [Self, .. FourNeighbours]);

    /// <summary>The eight squares around one.</summary>
    public List<MyBoardItemSquarePosition> GetPropellerPropellerTriggerPositions(MyBoardItemSquarePosition centre) => OnBoard(centre, EightNeighbours);

    /// <summary>Where a flight to a square ends.</summary>
    public (double X, double Y) GetPropellerTargetGlobalPosition(MyBoardItemSquarePosition target) =>
        level.Blocks.GetSquareGroupBlock(target) is { Kind.LandingHeight: { } height, Middle: var (x, y) }
            ? (x, y + height)
            : (target.SquareCol, target.SquareRow);

    public void ConsumePropeller(MyBoardItemSquarePosition start)
    {
        var blast = GetPropellerTriggerPositions(start);
        var hold = board.LockSquares(blast, PropellerTargets.LaunchLock);
        Burst(SinglePropeller(start, PowerUpClip.Fly), start, blast, hold);
        if (!IsDoubled) return;
        var running = level.AsignAnimation("Double propeller");
        level.Clock.After(DoubleDelay, () =>
        {
            SinglePropeller(start, PowerUpClip.FlyFast);
            running.Release();
        }, level.Life);
    }

    /// <summary>A propeller takes a rocket or a bomb along and sets it off at its target.</summary>
    public void ConsumePropellerWith(DropItemType carried, MyBoardItemSquarePosition start)
    {
        var blast = GetPropellerTriggerPositions(start);
        var hold = board.LockSquares(blast, "PropellerCombo");
        var target = Targets.GetTargetForPropeller(start);
        // The lock keeps every later flyer away.
        var landing = board.LockSquare(target, "PropellerTarget");
        if (IsDoubled) SinglePropeller(start, PowerUpClip.FlyFast);
        var takeOff = Fly(Picture, PowerUpClip.Fly, start, target, 1, carried, () =>
        {
            landing.Release();
            if (board[target] is { Drop: not null, HasObstacleItem: false }) powerUps.TriggerByPropeller(level.GetNewId(), target, checkGravity: false);
            if (carried == DropItemType.Bomb) powerUps.BombConsumer.ConsumeBomb(target);
            else powerUps.RocketConsumer.ConsumeRocketPowerUp(target, carried, fromCombo: true);
        });
        Burst(takeOff, start, blast, hold);
    }

    /// <summary>Two propellers clear the squares around them and send out three.</summary>
    public void ConsumePropellerPropeller(MyBoardItemSquarePosition start)
    {
        var blast = GetPropellerPropellerTriggerPositions(start);
        var hold = board.LockSquares([start, .. blast], "PropellerPropeller");
        var (count, delay) = IsDoubled ? (5, 0.15) : (3, 0.25);
        var pair = level.Perform(new Effect(level.GetNewId(), "PropellerPropeller", (start.SquareCol, start.SquareRow)), PowerUpClip.Explode);
        Burst(pair, start, blast, hold);
        pair.At(PowerUpClip.Destroy, () =>
        {
            level.BreakableRopes?.TriggerBreakableRopePositions(start, 1);
            level.Hits.TriggerEvent(new(start, TriggeredSourceType.PowerBoost, SourceDrop: DropItemType.Propeller));
        });
        pair.At(PowerUpClip.TakeOff, () =>
        {
            for (var i = 0; i < count; i++)
            {
                var running = level.AsignAnimation("PropellerPropeller");
                level.Clock.After(i * delay, () =>
                {
                    FlyAlone(Picture, PowerUpClip.FlyFast, start, speed: 0.8, slowdown: 0.15);
                    running.Release();
                }, level.Life);
            }
        });
    }

    /// <summary>A boomerang that was set off. It answers with its target.</summary>
    /// <param name="startFast">Another boomerang set it off.</param>
    public MyBoardItemSquarePosition ConsumeSingleBoomerang(DropItemType type, MyBoardItemSquarePosition start, bool startFast)
    {
        var blast = GetPropellerTriggerPositions(start);
        var hold = board.LockSquares(blast, "Boomerang");
        var (takeOff, target) = FlyAlone(type.ToString(), startFast ? PowerUpClip.FlyFast : PowerUpClip.Fly, start, speed: 0.6, slowdown: 0.1);
        Burst(takeOff, start, blast, hold);
        return target;
    }

    private Playing SinglePropeller(MyBoardItemSquarePosition start, string state) => FlyAlone(Picture, state, start, speed: 0.6, slowdown: 0).TakeOff;

    /// <summary>Sends a flyer off that strikes its target with nothing but itself.</summary>
    /// <param name="speed">How fast the followers of the first one to the same target are, so that they arrive one after another.</param>
    /// <param name="slowdown">By how much each of them is slower than the one before.</param>
    private (Playing TakeOff, MyBoardItemSquarePosition Target) FlyAlone(
        string picture, string state, MyBoardItemSquarePosition start, double speed, double slowdown)
    {
        var target = Targets.GetTargetForPropeller(start);
        var reservation = Targets.Reserve(target);
        var followers = Targets.CountAt(target) - 1;
        var factor = followers == 0 ? 1 : Math.Max(0.3, speed - slowdown * followers);
        return (Fly(picture, state, start, target, factor, DropItemType.None, () =>
        {
            reservation.Release();
            powerUps.TriggerByPropeller(level.GetNewId(), target, checkGravity: true);
        }), target);
    }

    private Playing Fly(
        string picture, string state, MyBoardItemSquarePosition from, MyBoardItemSquarePosition to, double speed, DropItemType carried, Action onTargetReach)
    {
        var isOnCarpet = level.BackCarpet?.HasBackCarpet(from) == true;
        var block = level.Blocks.GetSquareGroupBlock(to);
        var commit = block is { Kind.CountsFlyers: true } ? block.CommitDecrease(picture) : null;
        var landing = GetPropellerTargetGlobalPosition(to);
        var glow = block is null ? Glow(landing) : null;
        var time = Math.Clamp(ShortestFlight + FlightTimePerSquare * (from.EuclideanDistanceBetween(to) - 2), ShortestFlight, LongestFlight) / speed;
        var start = level.Clock.Now + level.Clips.Get(picture, state).TimeOf(PowerUpClip.TakeOff);
        var flyer = new Effect(level.GetNewId(), picture, (from.SquareCol, from.SquareRow))
        {
            Look = carried,
            Motion = new CurvedMotion(start, time, (from.SquareCol, from.SquareRow), landing, BendOf(to - from), AutoEase.SineInOut),
        };
        var running = level.AsignAnimation($"{picture} {from} {to}");
        level.Clock.At(start + time, () =>
        {
            if (glow is not null) level.Remove(glow);
            level.Add(new Effect(level.GetNewId(), "FlyerHit", landing) { Direction = (to - from).Angle }, State.Idle);
            if (isOnCarpet) level.BackCarpet!.CreateBackCarpetAt(to);
            onTargetReach();
            commit?.Release();
            running.Release();
        }, level.Life);
        return level.Add(flyer, state).At(PowerUpClip.TakeOff, () => level.Show(flyer, PowerUpClip.InAir));
    }

    /// <summary>Shows where a flyer will come down, for as long as it is on its way.</summary>
    private Effect Glow((double X, double Y) place)
    {
        var glow = new Effect(level.GetNewId(), "PropellerLanding", place);
        level.Add(glow);
        level.Show(glow, State.Idle);
        return glow;
    }

    /// <summary>What takes off strikes the squares around it first.</summary>
    private void Burst(Playing takeOff, MyBoardItemSquarePosition start, List<MyBoardItemSquarePosition> squares, IDisposable hold)
    {
        takeOff
            .At(PowerUpClip.Wave, () => powerUps.ShockWave.ShakeAllClose(start))
            .At(PowerUpClip.Destroy, () =>
            {
                var id = level.GetNewId();
                var spreads = level.BackCarpet?.CanSpreadBackCarpet(start) == true;
                foreach (var pos in squares)
                {
                    if (spreads) level.BackCarpet!.CreateBackCarpetAt(pos);
                    powerUps.TriggerByPropeller(id, pos, checkGravity: false);
                }
                level.BreakableRopes?.TriggerBreakableRopePositions(start, 0);
            })
            .At(Mark.StartFall, () =>
            {
                hold.Dispose();
                level.Gravity.FindSquareGravities([start, .. squares.Where(pos => pos != start)]);
                foreach (var pos in squares) level.Matches.CheckLocalMatch(pos);
            });
    }

    private List<MyBoardItemSquarePosition> OnBoard(MyBoardItemSquarePosition centre, IEnumerable<MyBoardItemSquarePosition> steps) =>
        [.. steps.Select(step => centre + step).Where(pos => board.ValidatePosition(pos) && board[pos].IsBase)];

    // Every flight swings upwards; one straight up or down swings to a side.
    private static (double X, double Y) BendOf(MyBoardItemSquarePosition way)
    {
        var side = way.SquareCol < 0 ? -1 : 1;
        var size = 0.6 + way.Magnitude * 0.15;
        return way == Self ? (size, size) : (-way.SquareRow / way.Magnitude * side * size, way.SquareCol / way.Magnitude * side * size);
    }
}

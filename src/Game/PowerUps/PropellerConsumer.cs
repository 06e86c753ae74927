using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Clips;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.PowerUps;

/// <summary>Propellers and boomerangs, which fly to a target of their own choice.</summary>
public sealed class PropellerConsumer(Level level, MyPowerBoostHandler powerUps)
{
    private const double SecondPropellerDelay = 0.25;

    /// <summary>The delay in seconds between the propellers that a pair sends out, without and with the flying whisk.</summary>
    private const double ComboNormalDelayBetween = 0.25;
    private const double ComboBoosterDelayBetween = 0.15;

    /// <summary>Whether the player brought the flying whisk. Then each propeller sends out a second one.</summary>
    public bool IsDoubled { get; set; }

    public PropellerTargets Targets { get; } = new(level);

    private readonly MyBoardManager board = level.Board;

    /// <summary>The square of a propeller and its four neighbours.</summary>
    public List<MyBoardItemSquarePosition> GetPropellerTriggerPositions(MyBoardItemSquarePosition centre) =>
        OnBoard(centre, [Self, .. FourNeighbours]);

    /// <summary>The eight squares around the square where two propellers start.</summary>
    public List<MyBoardItemSquarePosition> GetPropellerPropellerTriggerPositions(MyBoardItemSquarePosition centre) =>
        OnBoard(centre, EightNeighbours);

    public void ConsumePropeller(MyBoardItemSquarePosition start)
    {
        SinglePropeller(start, GetPropellerTriggerPositions(start));
        if (IsDoubled) level.WaitAndCall(SecondPropellerDelay, () => SinglePropeller(start, positionsToRemove: []));
    }

    /// <summary>A propeller carries a rocket to its target and fires it there.</summary>
    public void ConsumePropellerRocket(DropItemType rocketType, MyBoardItemSquarePosition start) =>
        Carry(rocketType, start, target => powerUps.RocketConsumer.ConsumeRocketPowerUp(target, rocketType, fromCombo: true));

    /// <summary>A propeller carries a bomb to its target.</summary>
    public void ConsumePropellerBomb(MyBoardItemSquarePosition start) => Carry(DropItemType.Bomb, start, powerUps.BombConsumer.ConsumeBomb);

    /// <summary>Two propellers clear the squares around them and send out three others, or five with the flying whisk.</summary>
    public void ConsumePropellerPropeller(MyBoardItemSquarePosition start)
    {
        var blast = GetPropellerPropellerTriggerPositions(start);
        var hold = board.LockSquares([start, .. blast], "ConsumePropellerTarget");
        var count = IsDoubled ? 5 : 3;
        var delay = IsDoubled ? ComboBoosterDelayBetween : ComboNormalDelayBetween;
        var pair = powerUps.PowerUpAnimationHelper.AnimatePropellerPropeller(start);
        Burst(DropItemType.Propeller, pair, start, blast, hold);
        // The start itself isn't among the squares that Burst hits.
        pair.At(PowerUpClip.DestroyPhase, () =>
        {
            level.BreakableRopes?.TriggerBreakableRopePositions(start, ring: 1);
            level.Hits.TriggerEvent(new(start, TriggeredSourceType.PowerBoost, SourceDrop: DropItemType.Propeller));
        });
        pair.At(PowerUpClip.TakeOff, () =>
        {
            for (var i = 0; i < count; i++)
                level.WaitAndCall(i * delay, () => FlyEmpty(DropItemType.Propeller, start, fast: true, followerSpeed: 0.8, slowdown: 0.15));
        });
    }

    /// <summary>Sends off a boomerang, and returns its target.</summary>
    /// <param name="startFast">Whether the take-off is shorter, because another boomerang set this one off.</param>
    public MyBoardItemSquarePosition ConsumeSingleBoomerang(DropItemType type, MyBoardItemSquarePosition start, bool startFast)
    {
        var blast = GetPropellerTriggerPositions(start);
        var hold = board.LockSquares(blast, "ConsumeBoomerangExplosion");
        var (takeOff, target) = FlyEmpty(type, start, startFast, followerSpeed: 0.6, slowdown: 0.1);
        Burst(type, takeOff, start, blast, hold);
        return target;
    }

    /// <summary>Sends off a propeller that carries nothing.</summary>
    /// <param name="positionsToRemove">The squares that it hits when it takes off.</param>
    private void SinglePropeller(MyBoardItemSquarePosition start, List<MyBoardItemSquarePosition> positionsToRemove)
    {
        var hold = board.LockSquares(positionsToRemove, PropellerTargets.LaunchLock);
        var (takeOff, _) = FlyEmpty(
            DropItemType.Propeller, start, fast: false, followerSpeed: 0.6, slowdown: 0, onComplete: Targets.Reuse);
        Burst(DropItemType.Propeller, takeOff, start, positionsToRemove, hold);
    }

    private void Carry(DropItemType carried, MyBoardItemSquarePosition start, Action<MyBoardItemSquarePosition> setOff)
    {
        var blast = GetPropellerTriggerPositions(start);
        var hold = board.LockSquares(blast, carried == DropItemType.Bomb ? "ConsumePropellerBombTarget" : "ConsumePropellerRocketTarget");
        var target = Targets.GetTargetForPropeller(start);
        // The lock keeps all later flyers away.
        var landing = board.LockSquare(target, "ConsumePropellerTarget");
        if (IsDoubled) SinglePropeller(start, positionsToRemove: []);
        var takeOff = Fly(DropItemType.Propeller, start, target, fast: false, speed: 1, () =>
        {
            landing.Release();
            // An obstacle is hit only by the rocket or the bomb.
            if (board[target] is { Drop: not null, HasObstacleItem: false })
                powerUps.TriggerByPropeller(DropItemType.Propeller, level.GetNewId(), target, checkGravity: false);
            setOff(target);
        });
        Burst(DropItemType.Propeller, takeOff, start, blast, hold);
    }

    /// <summary>Sends off a flyer that carries nothing.</summary>
    /// <param name="fast">Whether the take-off is shorter. The flight isn't.</param>
    /// <param name="followerSpeed">The speed of further flyers to the same target, relative to the first, so that they arrive one after
    /// another.</param>
    /// <param name="slowdown">The amount that is taken off this speed for each flyer ahead.</param>
    private (Playing TakeOff, MyBoardItemSquarePosition Target) FlyEmpty(
        DropItemType type, MyBoardItemSquarePosition start, bool fast, double followerSpeed, double slowdown,
        Action<MyBoardItemSquarePosition>? onComplete = null)
    {
        var target = Targets.GetTargetForPropeller(start);
        var reservation = Targets.Reserve(target);
        var flyersAhead = Targets.CountAt(target) - 1; // Without this one.
        var speed = flyersAhead == 0 ? 1 : Math.Max(0.3, followerSpeed - slowdown * flyersAhead);
        var takeOff = Fly(type, start, target, fast, speed, () =>
        {
            reservation.Release();
            powerUps.TriggerByPropeller(type, level.GetNewId(), target, checkGravity: true);
            onComplete?.Invoke(target);
        });
        return (takeOff, target);
    }

    /// <summary>Starts a flyer. If it starts on carpet, its target gets carpet too.</summary>
    private Playing Fly(
        DropItemType type, MyBoardItemSquarePosition from, MyBoardItemSquarePosition to, bool fast, double speed, Action onTargetReach)
    {
        var isOnCarpet = level.BackCarpet?.HasBackCarpet(from) == true;
        return powerUps.PowerUpAnimationHelper.AnimatePropeller(type, from, to, fast, speed, () =>
        {
            if (isOnCarpet) level.BackCarpet!.CreateBackCarpetAt(to);
            onTargetReach();
        });
    }

    /// <summary>Hits the squares around a flyer when it takes off.</summary>
    private void Burst(
        DropItemType flyer, Playing takeOff, MyBoardItemSquarePosition start, List<MyBoardItemSquarePosition> squares, IDisposable hold)
    {
        var isBoomerang = flyer != DropItemType.Propeller;
        if (!isBoomerang) takeOff.At(PowerUpClip.StartWave, () => powerUps.ShockWave.ShakeAway(start));
        takeOff
            .At(PowerUpClip.DestroyPhase, () =>
            {
                level.Events.AnimateSquareView(start);
                var id = level.GetNewId();
                var spreadsCarpet = level.BackCarpet?.CanSpreadBackCarpet(start) == true;
                foreach (var pos in squares)
                {
                    if (spreadsCarpet) level.BackCarpet!.CreateBackCarpetAt(pos);
                    powerUps.TriggerByPropeller(flyer, id, pos, checkGravity: false);
                }
                level.BreakableRopes?.TriggerBreakableRopePositions(start, ring: 0);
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
}

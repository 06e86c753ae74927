using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PowerUps;

// The flights of propellers and boomerangs to their targets.
internal sealed partial class MyPowerBoostAnimHelper
{
    private const double MinFlightTime = 0.45;
    private const double MaxFlightTime = 0.8;
    private const double FlightTimePerSquare = 0.05;

    /// <summary>
    /// Flies a propeller or a boomerang, and returns the clip of its take-off. The board isn't at rest until the flyer has landed.
    /// </summary>
    /// <param name="fast">Whether the flyer takes off without a burst.</param>
    public Playing AnimatePropeller(
        DropItemType type, MyBoardItemSquarePosition from, MyBoardItemSquarePosition to, bool fast, double speedMultiplier,
        Action onTargetReach)
    {
        var picture = type.ToString();
        var state = fast ? PowerUpClip.FlyFast : PowerUpClip.Fly;
        var block = level.Blocks.GetSquareGroupBlock(to);
        var expectedHit = block is { Kind.CountsFlyers: true } ? block.CommitDecrease(picture) : null;
        var landing = GetPropellerTargetGlobalPosition(to);
        var glow = block is null ? Glow(landing) : null;

        // Flights of up to two squares take the shortest time.
        var timeByDistance = MinFlightTime + FlightTimePerSquare * (from.EuclideanDistanceTo(to) - 2);
        var flightTime = Math.Clamp(timeByDistance, MinFlightTime, MaxFlightTime) / speedMultiplier;
        var start = level.Clock.Now + level.Clips.Get(picture, state).TimeOf(PowerUpClip.TakeOff);
        var flyer = new Effect(level.GetNewId(), picture, from.ToVector2())
        {
            Motion = new CurvedMotion(start, flightTime, from.ToVector2(), landing, GetSpline(to - from), AutoEase.SineInOut),
        };

        var running = level.Running.AsignAnimation($"{from} {picture} {to}");
        level.Clock.At(start + flightTime, () =>
        {
            if (glow is not null) level.Remove(glow);
            AnimatePropellerTargetDestroy(landing, to - from);
            onTargetReach();
            expectedHit?.Release();
            running.Release();
        }, level.Life);
        return level.Add(flyer, state).At(PowerUpClip.TakeOff, () => level.Show(flyer, PowerUpClip.InAir));
    }

    /// <summary>The place where a flight to a square ends.</summary>
    public (double X, double Y) GetPropellerTargetGlobalPosition(MyBoardItemSquarePosition target)
    {
        if (level.Blocks.GetSquareGroupBlock(target) is not { Kind.LandingHeight: { } height } block) return target.ToVector2();
        return (block.Middle.X, block.Middle.Y + height);
    }

    /// <summary>Shows a flash where a flyer lands.</summary>
    private void AnimatePropellerTargetDestroy((double X, double Y) place, MyBoardItemSquarePosition offset) =>
        level.Add(new Effect(level.GetNewId(), "FlyerHit", place) { Direction = offset.Angle }, State.Idle);

    /// <summary>Marks the landing place of a flyer until the flyer arrives.</summary>
    private Effect Glow((double X, double Y) place)
    {
        var glow = new Effect(level.GetNewId(), "PropellerLanding", place);
        level.Add(glow);
        level.Show(glow, State.Idle);
        return glow;
    }

    /// <summary>How far a flight bends away from the straight line: upwards, or to one side if it goes straight up or down.</summary>
    private static (double X, double Y) GetSpline(MyBoardItemSquarePosition offset)
    {
        var size = 0.6 + offset.Magnitude * 0.15;
        var landsWhereItStarts = offset == MyBoardItemSquarePosition.Self;
        if (landsWhereItStarts) return (size, size);
        var swing = (offset.SquareCol < 0 ? -size : size) / offset.Magnitude;
        return (-offset.SquareRow * swing, offset.SquareCol * swing);
    }
}

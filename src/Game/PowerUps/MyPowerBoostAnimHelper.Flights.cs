using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PowerUps;

// Propellers and boomerangs on their way to a target.
internal sealed partial class MyPowerBoostAnimHelper
{
    private const double ShortestFlight = 0.45;
    private const double LongestFlight = 0.8;
    private const double FlightTimePerSquare = 0.05;

    /// <summary>
    /// A propeller or a boomerang. It answers with the clip of its take-off; the board does not rest before it has landed.
    /// </summary>
    /// <param name="fast">It takes off without a burst of its own.</param>
    public Playing AnimatePropeller(
        DropItemType type, MyBoardItemSquarePosition from, MyBoardItemSquarePosition to, bool fast, double speedMultiplier,
        Action onTargetReach)
    {
        var picture = type.ToString();
        var state = fast ? PowerUpClip.FlyFast : PowerUpClip.Fly;
        var block = level.Blocks.GetSquareGroupBlock(to);
        var commit = block is { Kind.CountsFlyers: true } ? block.CommitDecrease(picture) : null;
        var landing = GetPropellerTargetGlobalPosition(to);
        var glow = block is null ? Glow(landing) : null;
        var usual = ShortestFlight + FlightTimePerSquare * (from.EuclideanDistanceTo(to) - 2);
        var time = Math.Clamp(usual, ShortestFlight, LongestFlight) / speedMultiplier;
        var start = level.Clock.Now + level.Clips.Get(picture, state).TimeOf(PowerUpClip.TakeOff);
        var flyer = new Effect(level.GetNewId(), picture, from.ToVector2())
        {
            Motion = new CurvedMotion(start, time, from.ToVector2(), landing, GetSpline(to - from), AutoEase.SineInOut),
        };
        var running = level.Running.AsignAnimation($"{from} {picture} {to}");
        level.Clock.At(start + time, () =>
        {
            if (glow is not null) level.Remove(glow);
            AnimatePropellerTargetDestroy(landing, to - from);
            onTargetReach();
            commit?.Release();
            running.Release();
        }, level.Life);
        return level.Add(flyer, state).At(PowerUpClip.TakeOff, () => level.Show(flyer, PowerUpClip.InAir));
    }

    /// <summary>Where a flight to a square ends.</summary>
    public (double X, double Y) GetPropellerTargetGlobalPosition(MyBoardItemSquarePosition target) =>
        level.Blocks.GetSquareGroupBlock(target) is { Kind.LandingHeight: { } height, Middle: var (x, y) }
            ? (x, y + height)
            : target.ToVector2();

    private void AnimatePropellerTargetDestroy((double X, double Y) place, MyBoardItemSquarePosition way) =>
        level.Add(new Effect(level.GetNewId(), "FlyerHit", place) { Direction = way.Angle }, State.Idle);

    /// <summary>Shows where a flyer will come down, for as long as it is on its way.</summary>
    private Effect Glow((double X, double Y) place)
    {
        var glow = new Effect(level.GetNewId(), "PropellerLanding", place);
        level.Add(glow);
        level.Show(glow, State.Idle);
        return glow;
    }

    /// <summary>How far a flight swings off the straight line: upwards, or to a side when it goes straight up or down.</summary>
    private static (double X, double Y) GetSpline(MyBoardItemSquarePosition way)
    {
        var size = 0.6 + way.Magnitude * 0.15;
        if (way == MyBoardItemSquarePosition.Self) return (size, size);
        var swing = (way.SquareCol < 0 ? -size : size) / way.Magnitude;
        return (-way.SquareRow * swing, way.SquareCol * swing);
    }
}

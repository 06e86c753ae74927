using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PowerUps;

/// <summary>Plays the clips of special sweets. Their marks set the timing, and the callers decide what happens at each mark.</summary>
internal sealed partial class MyPowerBoostAnimHelper(Level level)
{
    /// <summary>The speed of a rainbow's threads, in squares a second.</summary>
    private const double TrailVelocity = 10;

    /// <summary>The shortest and longest delay, in seconds, before a thread leaves the rainbow.</summary>
    private const double RandomDelayMin = 0.1;
    private const double RandomDelayMax = 1;

    private const double FastTrailTime = 0.15;

    /// <summary>With dice of their own, animations don't change which sweets fall.</summary>
    private readonly Dice dice = new(seed: 1);

    /// <param name="isTNT">True for the gas bottle, false for a bomb.</param>
    public Playing AnimateBomb(MyBoardItemSquarePosition centre, bool isTNT) => Explode(isTNT ? "GasBurst" : "Bomb", centre);

    public Playing AnimateBombBomb(MyBoardItemSquarePosition centre) => Explode("BombBomb", centre);

    public Playing AnimateRocketRocket(MyBoardItemSquarePosition primary, MyBoardItemSquarePosition centre) =>
        Explode("RocketRocket", centre, (primary - centre).Angle);

    public Playing AnimateComboBombRocket(MyBoardItemSquarePosition primary, MyBoardItemSquarePosition centre) =>
        Explode("BombRocket", centre, (primary - centre).Angle);

    public Playing AnimatePropellerPropeller(MyBoardItemSquarePosition centre) => Explode("PropellerPropeller", centre);

    // Unlike Explode, this doesn't hold the board, because the caller pauses it.
    // In the clip, the moved rainbow comes from the left. The angle makes it come from the primary square.
    public Playing AnimateMultiColorBoosterMultiColorBooster(MyBoardItemSquarePosition primary, MyBoardItemSquarePosition centre) =>
        level.Add(At("MultiColorBoosterMultiColorBooster", centre), PowerUpClip.Explode, (centre - primary).Angle);

    /// <summary>Charges a rainbow until <c>Burst</c> is called.</summary>
    public (Playing Charge, Action Burst) AnimateMultiColorBooster(MyBoardItemSquarePosition pos)
    {
        var rainbow = At(nameof(DropItemType.MultiColorBooster), pos);
        var charge = level.Add(rainbow, PowerUpClip.Charge);
        return (charge, Burst);

        void Burst()
        {
            charge.Finish();
            level.Add(rainbow, PowerUpClip.DestroyByRainbow);
        }
    }

    /// <summary>Sends out one thread of a rainbow. Returns the seconds until it arrives.</summary>
    public double AnimateMultiColorBoosterTrail(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to, Action onComplete)
    {
        var delay = dice.Between(RandomDelayMin, RandomDelayMax);
        return SendThread(from, to, delay, from.EuclideanDistanceTo(to) / TrailVelocity, onComplete);
    }

    /// <summary>Sends out one thread of the glove, whose threads all arrive at the same time. Returns the seconds until then.</summary>
    public double AnimateMultiColorBoosterTrailFast(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to, Action onComplete) =>
        SendThread(from, to, delay: 0, FastTrailTime, onComplete);

    /// <summary>Flies one half of a rocket.</summary>
    /// <param name="delay">The time before it starts, in seconds.</param>
    public Effect AnimateRocket(
        string picture, DropItemType type, MyBoardItemSquarePosition origin, MyBoardItemSquarePosition end,
        double delay, double secondsPerSquare)
    {
        var offset = end - origin;
        var duration = offset.Magnitude * secondsPerSquare;
        var half = new Effect(level.GetNewId(), picture, origin.ToVector2())
        {
            Look = type,
            Direction = offset.Angle,
            Motion = new EasedMotion(level.Clock.Now + delay, duration, origin.ToVector2(), end.ToVector2(), AutoEase.Linear),
        };
        level.Add(half, PowerUpClip.Fly, offset.Angle);
        return half;
    }

    /// <summary>Stops one half of a rocket at an obstacle that it can't pass.</summary>
    public void FailRocket(Effect half, MyBoardItemSquarePosition pos)
    {
        level.Remove(half);
        level.Add(new Effect(level.GetNewId(), "RocketStop", pos.ToVector2()) { Direction = half.Direction }, State.Idle);
    }

    private Playing Explode(string picture, MyBoardItemSquarePosition centre, double turn = 0) =>
        level.Perform(At(picture, centre), PowerUpClip.Explode, turn);

    private double SendThread(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to, double delay, double time, Action onComplete)
    {
        var thread = new Effect(level.GetNewId(), MultiColorBoosterConsumer.Thread, from.ToVector2())
        {
            Direction = (to - from).Angle,
            Motion = new EasedMotion(level.Clock.Now + delay, time, from.ToVector2(), to.ToVector2(), AutoEase.Linear),
        };
        level.Add(thread, PowerUpClip.Fly);
        level.Clock.After(delay + time, onComplete, level.Life);
        return delay + time;
    }

    private Effect At(string picture, MyBoardItemSquarePosition pos) => new(level.GetNewId(), picture, pos.ToVector2());
}

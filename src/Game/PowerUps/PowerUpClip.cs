namespace Dornapel.Game.PowerUps;

/// <summary>
/// States and marks of what special sweets show. Their effects carry these names:
/// RocketFlying (one half of a rocket, on its way), CrossCutter (the same for the booster), RocketStop (where one was stopped),
/// Bomb, GasBurst and BombBomb (blasts), RocketRocket and BombRocket (two that become several rockets),
/// Propeller and Boomerang1 to 6 (flyers), PropellerPropeller (two that rise together) and FlyerHit,
/// MultiColorBooster (the rainbow at work), MultiColorBoosterTrail (one thread of it, on its way) and
/// MultiColorBoosterMultiColorBooster (two of them).
/// </summary>
internal static class PowerUpClip
{
    public const string Fly = "Fly";
    /// <summary>A flyer that starts without a burst of its own.</summary>
    public const string FlyFast = "FlyFast";
    /// <summary>On its way, after the start.</summary>
    public const string InAir = "InAir";
    public const string Explode = "Explode";
    public const string Charge = "Charge";
    public const string DestroyByRocket = "DestroyByRocket";
    public const string DestroyByBomb = "DestroyByBomb";
    public const string DestroyByPropeller = "DestroyByPropeller";
    public const string DestroyByRainbow = "DestroyByRainbow";
    /// <summary>A thread of the rainbow has reached it.</summary>
    public const string Tremble = "Tremble";
    /// <summary>Something passes or goes off beside it.</summary>
    public const string Push = "Push";

    /// <summary>A booster comes down on a square, with the marks <see cref="TriggerTouch"/> and <see cref="TriggerRelease"/>.</summary>
    public const string Use = "Use";
    /// <summary>It can't be used there.</summary>
    public const string Refuse = "Refuse";
    public const string TriggerTouch = "touch";
    public const string TriggerRelease = "release";

    /// <summary>One mark a ring, or the first two squares of a line.</summary>
    public const string DestroyPhase = "destroy";
    public const string StartWave = "wave";
    public const string TakeOff = "take off";
}

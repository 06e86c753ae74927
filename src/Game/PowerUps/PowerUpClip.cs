namespace Dornapel.Game.PowerUps;

/// <summary>
/// The states and marks in the clips of special sweets. In assets/clips/powerups.json, a clip is named after an effect and a state, as in
/// "Bomb/Explode". These are the effects:
/// RocketFlying (one half of a rocket), CrossCutter (one half of a rolling pin), RocketStop (a rocket meets an obstacle),
/// Bomb, GasBurst and BombBomb (blasts), RocketRocket and BombRocket (two sweets that become several rockets),
/// Propeller and Boomerang1 to 6 (flyers), PropellerPropeller (two that rise together), PropellerLanding (a flyer's target) and FlyerHit,
/// MultiColorBooster (the rainbow at work), MultiColorBoosterTrail (one of its threads) and
/// MultiColorBoosterMultiColorBooster (two rainbows).
/// </summary>
internal static class PowerUpClip
{
    public const string Fly = "Fly";

    /// <summary>A flyer takes off without a burst.</summary>
    public const string FlyFast = "FlyFast";

    /// <summary>A flyer is on its way, after the take-off.</summary>
    public const string InAir = "InAir";
    public const string Explode = "Explode";
    public const string Charge = "Charge";
    public const string DestroyByRocket = "DestroyByRocket";
    public const string DestroyByBomb = "DestroyByBomb";
    public const string DestroyByPropeller = "DestroyByPropeller";
    public const string DestroyByRainbow = "DestroyByRainbow";

    /// <summary>A thread of the rainbow has reached a sweet.</summary>
    public const string Tremble = "Tremble";

    /// <summary>Something passes or goes off beside an item.</summary>
    public const string Push = "Push";

    /// <summary>A booster comes down on a square, with the marks <see cref="TriggerTouch"/> and <see cref="TriggerRelease"/>.</summary>
    public const string Use = "Use";

    /// <summary>A booster can't be used on a square.</summary>
    public const string Refuse = "Refuse";

    public const string TriggerTouch = "touch";
    public const string TriggerRelease = "release";

    /// <summary>
    /// A mark for each ring of a blast, or for the first two squares of a rocket's line. The other squares follow at the same interval.
    /// </summary>
    public const string DestroyPhase = "destroy";
    public const string StartWave = "wave";
    public const string TakeOff = "take off";
}

/*
 * Defines the bursts as variations of one another, so a change to Dust also reaches Thud, and a
 * change to Sparkles reaches Petals, Bubbles and Embers, unless they set that value themselves.
 * Spots ask for the private ones by name through Named.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>The particles for changes in a room, in surface units.</summary>
public static class RoomBursts
{
    public static readonly Burst Dust = new()
    {
        Pictures = ["effects/Smoke"],
        Count = 3,
        Life = new(0.5f, 0.85f),
        Distance = new(10, 60),
        Speed = new(80, 300),
        Drag = 3.5f,
        Gravity = -140,
        Size = new(180, 310),
        Growth = new(0.45f, 1.15f),
        Turn = new(0, 360),
        Spin = new(-50, 50),
        Fade = 0.6f,
    };

    /// <summary>Dust that flies to the right when something heavy lands.</summary>
    public static readonly Burst Thud = Dust with { Count = 4, Direction = new(-8, 22), Speed = new(260, 620), Size = new(70, 130) };

    public static readonly Burst Sparkles =
        RewardBursts.SplashParticale with { Count = 3, Life = new(0.5f, 1), Size = new(44, 96), Distance = new(0, 80) };

    /// <summary>
    /// Static fields are initialized from top to bottom, so a burst has to stand below the one it
    /// is derived from.
    /// </summary>
    private static readonly Burst Petals = Sparkles with
    {
        Pictures = ["effects/Petal", "effects/PetalYellow"],
        Count = 4,
        Life = new(0.9f, 1.5f),
        Gravity = 420,
        Size = new(36, 60),
        Growth = 1,
        Turn = new(0, 360),
    };

    /// <summary>
    /// Negative gravity lets the bubbles rise, where petals fall.
    /// </summary>
    private static readonly Burst Bubbles = Petals with { Pictures = ["effects/Bubble"], Gravity = -520, Spin = 0, Turn = 0 };

    private static readonly Burst Embers = Petals with
    {
        Pictures = ["effects/GlowOrange", "effects/GlowYellow"],
        Gravity = -700,
        Size = new(40, 110),
        Growth = new(1, 0.2f),
        IsLight = true,
    };

    /// <summary>
    /// The names in the room data must equal the field names, so renaming a field changes what is
    /// accepted. Callers handle null by using sparkles or by leaving the burst out.
    /// </summary>
    public static Burst? Named(string name) => name switch
    {
        nameof(Petals) => Petals,
        nameof(Bubbles) => Bubbles,
        nameof(Embers) => Embers,
        _ => null,
    };
}

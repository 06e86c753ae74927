/*
 * Holds the fixed settings of the bursts that accompany rewards. Two of them are copies of
 * SplashParticale made with "with", so a change to it also reaches every value they don't replace.
 * Static fields are set in the order of the text, so SplashParticale has to stay above its copies,
 * or they would copy null.
 */
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>The particles around a reward.</summary>
public static class RewardBursts
{
    /// <summary>The particles around something that takes off or lands.</summary>
    public static readonly Burst SplashParticale = new()
    {
        Pictures = ["effects/Sparkle", "effects/Star"],
        Count = 7,
        Life = new(0.3f, 0.55f),
        Distance = new(24, 56),
        Speed = new(160, 460),
        Drag = 4,
        Size = new(24, 54),
        Growth = new(From: 1, To: 0.2f),
        Spin = new(-120, 120),
    };

    /// <summary>
    /// Distance and Spin aren't replaced here, so coins also start 24 to 56 away and spin by up to
    /// 120 either way.
    /// </summary>
    public static readonly Burst Coins = SplashParticale with
    {
        Pictures = ["rewards/Coin"],
        Count = 18,
        Life = new(0.7f, 1.1f),
        Speed = new(500, 1200),
        Drag = 2,
        Size = new(56, 90),
        Growth = new(From: 1, To: 0.6f),
    };

    /// <summary>The particles behind something that is flying.</summary>
    public static readonly Burst TrailParticale =
        SplashParticale with { Rate = 40, Distance = new(0, 40), Speed = new(10, 90), Size = new(18, 44) };

    /// <summary>The particles around something that waits to be taken.</summary>
    public static readonly Burst Twinkles = new()
    {
        Pictures = ["effects/Sparkle"],
        Rate = 5,
        Life = new(0.7f, 1.2f),
        Distance = new(140, 500),
        Size = new(50, 100),
        Growth = new(From: 0.1f, To: 1),
        Fade = 0.5f,
    };

    /// <summary>
    /// A single glow that grows from half its size to all of it, 410 to 820, within 0.4.
    /// </summary>
    public static readonly Burst Flash = new()
    {
        Pictures = ["effects/Glow"],
        Count = 1,
        Life = 0.4f,
        Size = 820,
        Growth = new(From: 0.5f, To: 1),
        Fade = 0.9f,
        IsLight = true,
    };

    /// <summary>
    /// The picture names are put together from the colours, such as effects/SprinklePink, so each
    /// colour in the list needs a picture of that name.
    /// </summary>
    public static readonly Burst Sprinkles = new()
    {
        Pictures =
            [.. new[] { "Pink", "Blue", "Yellow", "Green", "Purple", "Orange", "White" }.Select(colour => $"effects/Sprinkle{colour}")],
        Count = 90,
        Life = new(3, 5),
        Distance = new(20, 90),
        Speed = new(500, 2600),
        Drag = 3.2f,
        Gravity = 60,
        Size = new(28, 40),
        Turn = new(0, 360),
        Spin = new(-160, 160),
        Fade = 0.2f,
    };
}

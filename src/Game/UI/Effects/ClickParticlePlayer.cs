/*
 * Plays a burst at a given place and counts the bursts still running. Each call takes one of
 * MaxAtOnce slots, and a timer gives it back.
 */
using System.Numerics;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A few sparks where something has arrived. When many things arrive at once, only the first ones make sparks.</summary>
public sealed class ClickParticlePlayer : Node
{
    private static readonly Burst Sparks = new()
    {
        Pictures = ["effects/Sparkle", "effects/Star"],
        Count = 7,
        Life = new(0.3f, 0.5f),
        Distance = new(10, 30),
        Speed = new(250, 520),
        Drag = 4,
        Size = new(26, 48),
        Spin = new(-200, 200),
    };

    public Burst Burst { get; init; } = Sparks;

    public int MaxAtOnce { get; init; } = 3;

    private readonly Particles particleSystems;
    private int playingBursts;

    public ClickParticlePlayer(Ui ui)
    {
        Floats = true;
        Clock = ui.Stage.Clocks.Real;
        particleSystems = Add(new Particles(ui.Art, new Dice(seed: 1)));
    }

    public void PlayclickParticleSystem(Vector2 place = default)
    {
        // Calls beyond the limit are dropped, not queued. With the default of 3, a fourth call
        // during the first three bursts shows nothing.
        if (!IsVisible || playingBursts == MaxAtOnce) return;
        playingBursts++;
        particleSystems.Play(Burst, place.X, place.Y);
        // The slot is freed after the longest life of a spark, 0.5 seconds for the default burst.
        Clock.After(Burst.Life.To, () => playingBursts--, Life);
    }
}

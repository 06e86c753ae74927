/*
 * Plays smoke at a given place, with a ring on request, through a single particle node. That
 * shared node is why a new puff can wipe out the one before it.
 */
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A puff of smoke where a press had no effect. Each new puff replaces the previous one.</summary>
public sealed class ClickWrongParticle : Node
{
    private static readonly Burst WrongParticle1 = new()
    {
        Pictures = ["effects/Smoke"],
        Count = 6,
        Life = new(0.3f, 0.45f),
        Speed = new(120, 240),
        Drag = 4,
        Size = new(50, 80),
        Opacity = 0.8f,
    };

    private static readonly Burst WrongParticle2 =
        new() { Pictures = ["effects/Ring"], Count = 1, Life = 0.35f, Size = 190, Growth = new(0.3f, 1) };

    private readonly Particles particles;

    public ClickWrongParticle(Ui ui) => particles = Add(new Particles(ui.Art, new Dice(seed: 1)));

    public void PlayWrongParticleOnBlock(float x, float y, bool withRing = false)
    {
        // Must come before both bursts. Clearing between them would remove the smoke that the ring
        // is meant to accompany.
        particles.Clear();
        particles.Play(WrongParticle1, x, y);
        if (withRing) particles.Play(WrongParticle2, x, y);
    }
}

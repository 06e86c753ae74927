using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Lights up a picture five times, to draw the player's attention.</summary>
public static class BlocksGlowHintShine
{
    private const float MaxStrength = 0.3f;
    private const double StrengthPerSecond = 1.2;
    private const double SwingSeconds = MaxStrength / StrengthPerSecond;

    /// <returns>The motion. Finish it to end the shine early.</returns>
    public static Motion StartAnimation(this Sprite myBlockSpriteRenderer)
    {
        var originalTint = myBlockSpriteRenderer.Tint;
        return myBlockSpriteRenderer.Begin()
            .Change(SwingSeconds, t => Shine(t), AutoEase.Linear).Then()
            .Change(SwingSeconds, t => Shine(1 - t), AutoEase.Linear).Loop(5);

        void Shine(double shineStrength) =>
            myBlockSpriteRenderer.Tint = shineStrength > 0 ? Colour.White.Fade(MaxStrength * (float)shineStrength) : originalTint;
    }
}

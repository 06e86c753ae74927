using System.Numerics;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools;

/// <summary>Three ways to shake a node, for trying out values.</summary>
public sealed record AnimationTest
{
    public enum AnimName
    {
        Punch,
        Shake,
        Custom,
    }

    public double duration { get; init; } = 0.8;

    /// <summary>The number of swings to and fro.</summary>
    public int viberation { get; init; } = 4;

    /// <summary>How much wider and taller a punch makes the node, as shares of its size.</summary>
    public Vector2 scaleVector { get; init; } = new(0.3f);

    /// <summary>How much larger a shake makes the node in both directions, as a share of its size.</summary>
    public float strength { get; init; } = 0.3f;

    /// <summary>With 0, a shake swings evenly. With 1, every swing is random.</summary>
    public float randomness { get; init; } = 1;

    /// <summary>The rotation, in degrees.</summary>
    public float rotationVector { get; init; } = 20;

    /// <summary>How far a punch swings back, from 0 to 1.</summary>
    public float elastic { get; init; } = 1;

    public bool fadeout { get; init; } = true;

    public double CustomDuration { get; init; } = 1;

    public float maxScale { get; init; } = 1.25f;

    public float minScale { get; init; } = 0.85f;

    public int totalSteps { get; init; } = 3;

    public void PlayAnimation(AnimName kind, Node targetTransform, Dice dice)
    {
        var motion = targetTransform.Begin();
        if (kind == AnimName.Custom)
        {
            // The motion ends one step before CustomDuration.
            var stepCount = 2 * totalSteps + 1;
            var stepTime = CustomDuration / (stepCount + 1);
            for (var i = 0; i < totalSteps; i++)
                motion.ScaleTo(maxScale, minScale, stepTime, AutoEase.Linear).Then()
                    .ScaleTo(minScale, maxScale, stepTime, AutoEase.Linear).Then();
            motion.Grow(1, stepTime, AutoEase.Linear);
            return;
        }
        var halfSwings = 2 * viberation;
        var fades = kind == AnimName.Punch || fadeout;
        for (var i = 0; i <= halfSwings; i++)
        {
            var amplitude = i == halfSwings ? 0
                : fades ? 1 - (float)i / halfSwings
                : 1;
            var swing = amplitude * SwingOf(kind, isBack: i % 2 == 1, dice);
            var size = Vector2.One + (kind == AnimName.Punch ? scaleVector : new(strength)) * swing;
            var time = duration / (halfSwings + 1);
            motion.ScaleTo(size.X, size.Y, time).RotateTo(rotationVector * swing, time).Then();
        }
    }

    private float SwingOf(AnimName kind, bool isBack, Dice dice)
    {
        if (kind == AnimName.Punch) return isBack ? -elastic : 1;
        return float.Lerp(isBack ? -1 : 1, (float)dice.Between(-1, 1), randomness);
    }
}

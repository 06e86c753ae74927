using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A picture over which a band of light slides every three seconds. Transparent parts of the picture stay transparent.</summary>
public sealed class StarSlideController(Picture picture) : Sprite(picture)
{
    /// <summary>The last <see cref="ShinePoint"/> of a sweep, at which the band has left the picture.</summary>
    private const float EndPoint = -0.1f;
    private const float BandWidth = 0.16f;
    private const float WidthsPerSecond = 3;
    private const double SweepSeconds = (1 - EndPoint) / WidthsPerSecond;
    private const double SecondsPerRound = 3;

    /// <summary>The position of the band, from 1 at the right edge to 0 at the left. Null between two sweeps.</summary>
    public float? ShinePoint { get; private set => Set(ref field, value); }

    private Motion? waiting;
    private Motion? sliding;

    /// <summary>Starts the sweeps. In a row of stars, each shines half a second after the one before.</summary>
    public void SetOrder(int order)
    {
        Stop();
        waiting = Begin().Wait(order * 0.5).Then(Slide);
    }

    public void Stop()
    {
        waiting?.Stop();
        sliding?.Stop();
        ShinePoint = null;
    }

    protected override void Paint(Painter painter)
    {
        base.Paint(painter);
        if (ShinePoint is not { } point) return;
        painter.BeginClip(Width * (point - BandWidth / 2), 0, Width * BandWidth, Height);
        painter.Draw(Picture, Width / 2, Height / 2, Width, Height, tint: Colour.White.Fade(0.6f));
        painter.EndClip();
    }

    private void Slide() => sliding = Begin()
        .Change(SweepSeconds, t => ShinePoint = float.Lerp(1, EndPoint, (float)t), AutoEase.Linear)
        .Then(() => ShinePoint = null).Wait(SecondsPerRound - SweepSeconds).Loop();
}

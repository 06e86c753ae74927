using System.Numerics;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// Two streaks of light that sweep over a button or a card again and again. Add it to the button, with the same size and corner.
/// </summary>
public sealed class ImageShineController : Node
{
    private const double PauseSeconds = 2;

    public ImageShineController(Ui ui, Vector2 size, float corner, double duration = 0.55, double duration2 = 0.7)
    {
        Size = size;
        Corner = corner;
        Anchor = new(0.5f);
        Clips = true;
        Floats = true;
        Clock = ui.Stage.Clocks.Real;
        var start = -size.Y;
        var xPos = size.X + size.Y;
        var secondsPerRound = Math.Max(duration, duration2) + PauseSeconds;
        Sweep(width: 0.3f, duration);
        Sweep(width: 0.12f, duration2);

        void Sweep(float width, double seconds)
        {
            var streak = new Column(Gap.None) { Size = new(size.Y * width, size.Y * 1.5f), Fill = Colour.White.Fade(0.45f), Turn = -24 };
            Add(streak).MoveTo(start, size.Y / 2, 0)
                .Then().MoveTo(xPos, size.Y / 2, seconds, AutoEase.SineInOut).Wait(secondsPerRound - seconds).Loop();
        }
    }
}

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

    public ImageShineController(Ui ui, Vector2 size, float corner, double wideStreakSeconds = 0.55, double narrowStreakSeconds = 0.7)
    {
        Size = size;
        Corner = corner;
        Anchor = new(0.5f);
        HidesOverflow = true;
        Floats = true;
        Clock = ui.Stage.Clocks.Real;
        var startX = -size.Y;
        var endX = size.X + size.Y;
        var secondsPerRound = Math.Max(wideStreakSeconds, narrowStreakSeconds) + PauseSeconds;
        Sweep(widthPerHeight: 0.3f, wideStreakSeconds);
        Sweep(widthPerHeight: 0.12f, narrowStreakSeconds);

        void Sweep(float widthPerHeight, double seconds)
        {
            var streak = new Column(Gap.None)
            {
                Size = new(size.Y * widthPerHeight, size.Y * 1.5f),
                Fill = Colour.White.Fade(0.45f),
                Turn = -24,
            };
            Add(streak).MoveTo(startX, size.Y / 2, seconds: 0)
                .Then().MoveTo(endX, size.Y / 2, seconds, AutoEase.SineInOut).Wait(secondsPerRound - seconds).Loop();
        }
    }
}

using System.Numerics;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>A few words over the play screen, with a tail that points up at the speaker or the subject.</summary>
internal sealed class SpeechBubble : Node
{
    /// <summary>The distance that the tail keeps from the corners.</summary>
    public const float TailRoom = 80;

    private const float TailLength = 48;
    private const float UsualWidth = 480;
    private const float MaxWidth = 640;
    private const float Margin = 16;

    private static readonly Vector2 Padding = new(88, 64);

    private readonly Panel body;
    private readonly Sprite tail;

    /// <summary>The bubble's size includes the tail.</summary>
    /// <param name="isNarrow">Whether a long text gets more lines instead of a wider bubble.</param>
    public SpeechBubble(Stage stage, string text, bool isNarrow = false)
    {
        var words = new Label(stage.Lettering, text.Replace('\n', ' '), 54) { Colour = Ink.Cocoa, Anchor = new(0.5f), Y = -3 };
        if (words.Width > UsualWidth)
        {
            var widthForTwoLines = words.Width * 0.64f;
            var width = isNarrow ? UsualWidth : Math.Clamp(widthForTwoLines, UsualWidth, MaxWidth);
            words.Room = new(width, 0);
        }
        body = Add(new Panel(stage.Gallery["ui/BubbleBody"]) { Size = words.Size + Padding, Pivot = TopLeft, Y = TailLength });
        body.Add(words);
        Size = body.Size + new Vector2(0, TailLength);
        Pivot = new(0.5f, 0);
        Clock = stage.Clocks.Real;
        tail = Add(new Sprite(stage.Gallery["ui/BubbleTail"]) { Pivot = new(0.5f, 0), X = Width / 2 });
    }

    /// <summary>Moves the tail below the words, and points it down.</summary>
    public void TurnTail()
    {
        body.Y = 0;
        tail.Y = Height;
        tail.Turn = 180;
    }

    /// <summary>Pops up with the tip of the tail at this place. The whole bubble stays on the screen.</summary>
    public void HangFrom(Vector2 tip)
    {
        Place = new(Math.Clamp(tip.X, Width / 2 + Margin, Stage.Width - Width / 2 - Margin), tip.Y);
        PointTo(tip.X - X + Width / 2);
        ScaleUpBubble();
    }

    /// <param name="x">The distance from the bubble's left edge.</param>
    public void PointTo(float x) => tail.X = Math.Clamp(x, TailRoom, Width - TailRoom);

    private void ScaleUpBubble()
    {
        Stretch = new(0.5f, 0.4f);
        Begin().ScaleTo(1.02f, 1.05f, 0.25, AutoEase.QuadOut).Then().ScaleTo(0.99f, 0.98f, 0.1).Then().ScaleTo(1, 1, 0.1);
    }
}

using System.Numerics;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>A few words over the play screen, with a tail that points up at who says them or what they are about.</summary>
internal sealed class SpeechBubble : Node
{
    /// <summary>The tail keeps so far from the corners.</summary>
    public const float TailRoom = 80;

    private const float TailLength = 48;
    private const float Usual = 480;
    private const float Widest = 640;
    private const float Margin = 16;

    private static readonly Vector2 Padding = new(88, 64);

    private readonly Panel body;
    private readonly Sprite tail;

    /// <summary>Its size includes the tail.</summary>
    /// <param name="isNarrow">It has neighbours, and takes a third line before it grows wide.</param>
    public SpeechBubble(Stage stage, string text, bool isNarrow = false)
    {
        var words = new Label(stage.Lettering, text.Replace('\n', ' '), 54) { Colour = Ink.Cocoa, Anchor = new(0.5f), Y = -3 };
        if (words.Width > Usual) words.Room = new(isNarrow ? Usual : Math.Clamp(words.Width * 0.64f, Usual, Widest), 0);
        body = Add(new Panel(stage.Gallery["ui/BubbleBody"]) { Size = words.Size + Padding, Pivot = default, Y = TailLength });
        body.Add(words);
        Size = body.Size + new Vector2(0, TailLength);
        Pivot = new(0.5f, 0);
        Clock = stage.Clocks.Real;
        tail = Add(new Sprite(stage.Gallery["ui/BubbleTail"]) { Pivot = new(0.5f, 0), X = Width / 2 });
    }

    /// <summary>The tail goes under the words and points down.</summary>
    public void TurnTail()
    {
        body.Y = 0;
        tail.Y = Height;
        tail.Turn = 180;
    }

    /// <summary>Pops up with the tip of its tail at a place, and all of it on the screen.</summary>
    public void HangFrom(Vector2 tip)
    {
        Place = new(Math.Clamp(tip.X, Width / 2 + Margin, Stage.Width - Width / 2 - Margin), tip.Y);
        PointTo(tip.X - X + Width / 2);
        ScaleUpBubble();
    }

    /// <param name="x">In the bubble's own units.</param>
    public void PointTo(float x) => tail.X = Math.Clamp(x, TailRoom, Width - TailRoom);

    private void ScaleUpBubble()
    {
        Stretch = new(0.5f, 0.4f);
        Begin().ScaleTo(1.02f, 1.05f, 0.25, AutoEase.QuadOut).Then().ScaleTo(0.99f, 0.98f, 0.1).Then().ScaleTo(1, 1, 0.1);
    }
}

using System.Numerics;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>A speech bubble of the baker.</summary>
internal sealed class TutorialBubbleHandler : Control
{
    public event Action? Pressed;

    /// <summary>Whether the bubble is above the baker's head.</summary>
    public bool IsAbove { get; }

    private readonly SpeechBubble speech;

    /// <param name="continuesLesson">Whether a press on the bubble continues the lesson. A tick shows this.</param>
    public TutorialBubbleHandler(Stage stage, string text, bool continuesLesson, bool isAbove)
    {
        IsAbove = isAbove;
        speech = Add(new SpeechBubble(stage, text, isNarrow: isAbove));
        Size = speech.Size;
        Pivot = new(0.5f, 0);
        Sound = "ButtonClick";
        speech.HangFrom(new(Stage.Width / 2, 0));
        // HangFrom has centred the speech on the whole screen, but this control is only as wide as the speech.
        speech.X = Width / 2;
        if (isAbove) speech.TurnTail();
        if (continuesLesson) ActivateContinueIcon();

        void ActivateContinueIcon()
        {
            // Above the baker there is little room between the Skip button and the moves.
            var size = isAbove ? 60 : 84;
            var corner = isAbove ? new Vector2(Width - 22, 112) : new(Width - 20, Height - 16);
            var continueIcon = speech.Add(new Sprite(stage.Gallery["ui/Checkmark"]) { Size = new(size), Place = corner });
            continueIcon.Begin().Breathe(1.15f, 0.4);
        }
    }

    /// <summary>Points the tail at the speaker, wherever the bubble is.</summary>
    public void PointTo(float x) => speech.PointTo(x - X + Width / 2);

    public void ScaleUpBubble()
    {
        Stretch = new(0.5f, 0.4f);
        Begin().ScaleTo(1.02f, 1.05f, 0.25).Then().ScaleTo(0.99f, 0.98f, 0.1).Then().ScaleTo(1, 1, 0.1);
    }

    public void ScaleDownBubble() => Begin().ScaleTo(1.02f, 1.05f, 0.1).Then().ScaleTo(0.5f, 0.4f, 0.15);

    protected override void PressBegins(Touch touch) => Pressed?.Invoke();
}

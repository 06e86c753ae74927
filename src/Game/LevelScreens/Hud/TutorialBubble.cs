using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>A few words of the baker.</summary>
internal sealed class TutorialBubble : Control
{
    public event Action? Pressed;

    /// <param name="isLeft">It stands to the left of her.</param>
    /// <param name="waits">Nothing goes on before it is pressed.</param>
    public TutorialBubble(Stage stage, string text, bool isLeft, bool waits)
    {
        (Size, Sound) = (new(360, 316), "ButtonClick");
        Add(new Panel(stage.Gallery["ui/Bubble"]) { Size = Size, Anchor = new(0.5f), Stretch = new(isLeft ? -1 : 1, 1) });
        Add(new Label(stage.Lettering, text, 50) { Room = new(300, 226), Place = new(180, 134), Colour = Ink.Cocoa });
        if (waits) Add(new Sprite(stage.Gallery["ui/Checkmark"]) { Size = new(72), Place = new(304, 236) });
    }

    protected override void PressBegins(Touch touch) => Pressed?.Invoke();
}

using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>Any picture as a button, such as a chest or a thing in a room. It shrinks under the finger instead of sinking.</summary>
public partial class SpriteButton : Button
{
    private static readonly Colour Shade = Colour.Of("#00000080");

    /// <summary>The size under the finger, as a share of the size at rest.</summary>
    public float PressedScale { get; init; } = 0.9f;

    protected internal override bool SoundsWhenDone => true;

    private bool isDown;
    private bool isShaded;

    public SpriteButton(Picture picture, bool isCloseButton = false) : base(picture)
    {
        Sound = isCloseButton ? "UiClose" : "ButtonTap";
        Corner = 32;
        // The picture has no lower edge that the content must stay above.
        Content.Y = 0;
    }

    public void DisableButton(bool changesColour = true)
    {
        IsEnabled = false;
        Set(ref isShaded, changesColour);
    }

    // The button itself keeps its size, so that a finger at the edge stays on it.
    private protected override void ShowPress(bool isDown)
    {
        Set(ref this.isDown, isDown);
        Content.Scale = isDown ? PressedScale : 1;
    }

    private protected override void PaintFace(Painter painter)
    {
        var scale = isDown ? PressedScale : 1;
        painter.Draw(Face, Width / 2, Height / 2, Width, Height, scale, scale, tint: isShaded ? Shade : default);
    }
}

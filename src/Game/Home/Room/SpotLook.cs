using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>A look of a spot. It stands on its lower edge or hangs from its upper one, and can be wiped in and out.</summary>
public sealed class SpotLook : Sprite
{
    /// <summary>The part that is visible, as shares of the width.</summary>
    public (float From, float To) Across { get; set => Set(ref field, value); } = (0, 1);

    /// <summary>The part that is visible, as shares of the height from the lower edge.</summary>
    public (float From, float To) Upward { get; set => Set(ref field, value); } = (0, 1);

    /// <summary>The position at rest.</summary>
    public Vector2 RestPlace { get; }

    public SpotLook(Picture picture, Vector2 size, bool hangs) : base(picture)
    {
        Size = size;
        Pivot = new(0.5f, hangs ? 0 : 1);
        RestPlace = size * Pivot;
        Place = RestPlace;
    }

    /// <summary>Shows only a part of the look: shares of its height, counted upward, or of its width.</summary>
    public void ShowOnly(float from, float to, bool isUpward)
    {
        if (isUpward) Upward = (from, to);
        else Across = (from, to);
    }

    /// <summary>Resets everything that an animation may have changed.</summary>
    public void PutToRest(bool isVisible)
    {
        Place = RestPlace;
        Scale = 1;
        Turn = 0;
        Opacity = 1;
        Tint = Colour.None;
        Across = (0, 1);
        Upward = (0, 1);
        IsVisible = isVisible;
    }

    protected override void Paint(Painter painter)
    {
        if (Across == (0, 1) && Upward == (0, 1))
        {
            base.Paint(painter);
            return;
        }

        painter.BeginClip(
            Width * Across.From, Height * (1 - Upward.To), Width * (Across.To - Across.From), Height * (Upward.To - Upward.From));
        base.Paint(painter);
        painter.EndClip();
    }
}

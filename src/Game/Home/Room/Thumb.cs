using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>A small picture of a new look, for a bubble or a slot. A clean-up shows a broom instead.</summary>
public sealed class Thumb : Node
{
    public Thumb(Gallery art, AreaContent content, TaskData task, int choice, float side, float corner)
    {
        var spot = content.SpotOf(task);
        var pictures = spot.NewPictures(task);
        Size = new(side);
        Anchor = new(0.5f);
        if (pictures.Count == 0)
        {
            Add(new Sprite(art["story/Broom"]) { Size = Size * 0.84f, Anchor = new(0.5f) });
            return;
        }

        var crop = spot.Thumb ?? new(spot.X, spot.Y, Math.Max(spot.Width, spot.Height));
        var unit = side / crop.Side;
        IsStill = true;
        var rightOfMiddle = spot.X - crop.X;
        // In a room, y counts upward.
        var belowMiddle = crop.Y - spot.Y;
        var picture = pictures[Math.Clamp(choice, 0, pictures.Count - 1)];
        Add(new Node { Size = Size, Pivot = TopLeft, HidesOverflow = true, Corner = corner })
            .Add(new Sprite(art[content.PictureOf(picture)])
            {
                Size = new Vector2(spot.Width, spot.Height) * unit,
                Place = Size / 2 + new Vector2(rightOfMiddle, belowMiddle) * unit,
            });
    }
}

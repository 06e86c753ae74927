using System.Numerics;

namespace Dornapel.Platform.Scene;

public partial class Node
{
    /// <summary>The child that hides all children behind it in the next frame.</summary>
    private Node? cover;
    private Painter.Drawn lastDrawn;

    /// <summary>Draws this node in its own units, without its children.</summary>
    protected virtual void Paint(Painter painter)
    {
    }

    /// <summary>
    /// Whether this node will cover the whole surface with opaque pixels. Asked before each frame in which it spans the surface.
    /// </summary>
    protected virtual bool HidesAll() => false;

    internal void Draw(Painter painter)
    {
        if (!IsVisible || Opacity <= 0) return;
        var outer = painter.Enter(Matrix(), Opacity, ref lastDrawn);
        if (HidesOverflow) painter.Clip(Size, Corner);
        // A rehearsal needs the children themselves, not their cached picture.
        if (still is null || painter.IsRehearsing) DrawContents(painter);
        else painter.DrawStill(still, this);
        painter.Leave(outer);
    }

    internal void DrawContents(Painter painter)
    {
        var layers = painter.Layers;
        Paint(painter);
        var hiddenCount = cover is null ? 0 : Math.Max(0, children.IndexOf(cover));
        if (hiddenCount > 0 && painter.PreparesHiddenNodes)
        {
            // Clipped to nothing, because the hidden children only request their pictures.
            painter.BeginClip(0, 0, 0, 0);
            for (var i = 0; i < hiddenCount; i++) children[i].Draw(painter);
            painter.EndClip();
        }
        for (var i = hiddenCount; i < children.Count; i++) children[i].Draw(painter);
        // Ends the layer, if this node has opened one.
        painter.Layers = layers;
        cover = null;
    }

    /// <summary>
    /// Returns whether this node hides a rectangle, given by two corners in the parent's units. If a child of the node hides it, the next
    /// frame doesn't draw the children behind that child.
    /// </summary>
    internal bool FindCover(Vector2 from, Vector2 to)
    {
        if (!IsVisible || Opacity < 1 || Turn != 0 || Stretch != Vector2.One) return false;
        var origin = Matrix().Translation;
        from -= origin;
        to -= origin;
        if (from.X < 0 || from.Y < 0 || to.X > Width || to.Y > Height || (HidesOverflow && Corner > 0)) return false;
        // A still node draws all its children, because its picture is kept for later.
        if (still is null)
        {
            for (var i = children.Count - 1; i >= 0 && cover is null; i--)
                if (children[i].FindCover(from, to)) cover = children[i];
        }
        return cover is not null || HidesAll();
    }
}

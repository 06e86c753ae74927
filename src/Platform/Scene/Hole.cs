namespace Dornapel.Platform.Scene;

/// <summary>A rectangle with round corners that a <see cref="Dim"/> doesn't darken.</summary>
public readonly record struct Hole(float X, float Y, float Width, float Height, float Corner = 0)
{
    /// <summary>A hole over a node, with a gap around it.</summary>
    public static Hole Over(Node thing, float corner, float gap = 0)
    {
        var place = thing.ToSurface(default);
        return new(place.X - gap, place.Y - gap, thing.Width + 2 * gap, thing.Height + 2 * gap, corner);
    }
}

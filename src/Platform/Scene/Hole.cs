namespace Dornapel.Platform.Scene;

/// <summary>A rectangle with round corners that a <see cref="Dim"/> leaves bright.</summary>
public readonly record struct Hole(float X, float Y, float Width, float Height, float Corner = 0)
{
    /// <summary>Leaves a thing free, and so many units round it.</summary>
    public static Hole Over(Node thing, float corner, float gap = 0)
    {
        var place = thing.ToSurface(default);
        return new(place.X - gap, place.Y - gap, thing.Width + 2 * gap, thing.Height + 2 * gap, corner);
    }
}

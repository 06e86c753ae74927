using System.Numerics;

namespace Dornapel.Platform.Interface;

/// <summary>What is left free along four edges. A number stands for all four.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    /// <summary>Left and right together, top and bottom together.</summary>
    public Vector2 Sum => new(Left + Right, Top + Bottom);

    public Edges(float sides, float ends) : this(sides, ends, sides, ends)
    {
    }

    public static implicit operator Edges(float all) => new(all, all);
}

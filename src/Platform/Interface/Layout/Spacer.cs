using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>Empty room in a column or row.</summary>
public sealed class Spacer : Node
{
    /// <summary>Whether it takes what the others leave, and so pushes them apart.</summary>
    internal bool Pushes { get; }

    public Spacer() => Pushes = true;

    /// <summary>Of a certain size.</summary>
    public Spacer(float width, float height) => Size = new(width, height);
}

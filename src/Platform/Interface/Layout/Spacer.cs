using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>Empty room in a column or row.</summary>
public sealed class Spacer : Node
{
    /// <summary>Whether the spacer takes all the room that its neighbours leave, and so pushes them apart.</summary>
    internal bool Pushes { get; }

    public Spacer() => Pushes = true;

    /// <summary>Creates a spacer of a fixed size.</summary>
    public Spacer(float width, float height) => Size = new(width, height);
}

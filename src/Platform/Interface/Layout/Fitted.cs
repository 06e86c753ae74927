using System.Numerics;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>
/// Scales its child down as a whole if it is larger than the given room. The node itself is as large as the scaled child.
/// </summary>
public sealed class Fitted : Node
{
    public override Vector2 Size
    {
        get
        {
            // The child may have changed its size since the last reading, and is scaled anew each time.
            var size = child.Size;
            child.Scale = Math.Min(1, Math.Min(room.X / size.X, room.Y / size.Y));
            return size * child.Scale;
        }
        set => throw new InvalidOperationException($"{this} is as large as its child.");
    }

    private readonly Node child;
    private readonly Vector2 room;

    public Fitted(Node child, float width, float height)
    {
        this.child = child;
        room = new(width, height);
        TellsOfChildren = true;
        Add(child).Anchor = new(0.5f);
    }

    // The size follows from the child, so no column or row can change it.
    protected internal override void Offer(Vector2 size, float maxWidth)
    {
    }
}

using System.Numerics;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>What a long list scrolls. When a row has changed its height, it has the list laid anew before anybody looks.</summary>
internal sealed class ListSheet : Node
{
    public bool IsStale { get; set; }

    public Action? Lay { get; set; }

    public override IReadOnlyList<Node> Children
    {
        get
        {
            Settle();
            return base.Children;
        }
    }

    public override Vector2 Size
    {
        get
        {
            Settle();
            return base.Size;
        }
    }

    protected override void ChildResized() => IsStale = true;

    private void Settle()
    {
        // The list has its own size from the column in which it stands.
        _ = Parent?.Parent?.Size;
        if (IsStale) Lay?.Invoke();
    }
}

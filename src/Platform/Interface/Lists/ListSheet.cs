using System.Numerics;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>The content of a long list. When a row has changed its height, the list is laid out again before anything reads it.</summary>
internal sealed class ListSheet : Node
{
    public bool IsStale { get; set; }

    public Action? LayOut { get; set; }

    public override IReadOnlyList<Node> Children
    {
        get
        {
            UpdateLayout();
            return base.Children;
        }
    }

    public override Vector2 Size
    {
        get
        {
            UpdateLayout();
            return base.Size;
        }
    }

    protected override void ChildResized() => IsStale = true;

    private void UpdateLayout()
    {
        // Reading the size of the column around the list gives the list its own size.
        _ = Parent?.Parent?.Size;
        if (IsStale) LayOut?.Invoke();
    }
}

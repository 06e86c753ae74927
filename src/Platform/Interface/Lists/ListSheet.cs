using System.Numerics;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>What a long list scrolls. When a row has changed its height, it has the list laid anew before anybody looks.</summary>
internal sealed class ListSheet : Node
{
    public bool IsStale { get; set; }

    public Action? Lay { get; set; }

    public override Vector2 Size
    {
        get
        {
            if (IsStale) Lay?.Invoke();
            return base.Size;
        }
    }

    protected override void ChildResized() => IsStale = true;
}

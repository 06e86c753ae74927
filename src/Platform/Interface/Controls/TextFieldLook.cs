using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>What a <see cref="TextField"/> looks like.</summary>
/// <param name="Ground">The name of its picture.</param>
public sealed record TextFieldLook(string Ground, Colour Ink)
{
    /// <summary>What stays free to the left and right of the text.</summary>
    public float Edge { get; init; } = 28;

    /// <summary>The size of the type, as a share of the field's height.</summary>
    public float Letters { get; init; } = 0.46f;

    public bool IsCentred { get; init; }
}

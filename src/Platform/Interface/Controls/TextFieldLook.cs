using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>The look of a <see cref="TextField"/>.</summary>
/// <param name="Ground">The name of the picture behind the text.</param>
public sealed record TextFieldLook(string Ground, Colour Ink)
{
    /// <summary>The free width to the left and right of the text.</summary>
    public float Edge { get; init; } = 28;

    /// <summary>The type size, as a share of the field's height.</summary>
    public float FontSizeShare { get; init; } = 0.46f;

    public bool IsCentred { get; init; }
}

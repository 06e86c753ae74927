/*
 * Chooses where a label's lines start across its width.
 */
namespace Dornapel.Platform.Scene;

/// <summary>Horizontal alignment.</summary>
public enum Align
{
    /// <summary>
    /// Being zero, this applies when a label sets none.
    /// </summary>
    Middle,
    Left,
    Right,
}

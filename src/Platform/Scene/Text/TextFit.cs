using System.Numerics;

namespace Dornapel.Platform.Scene;

/// <summary>How a label's text lies in its room.</summary>
/// <param name="FontSize">After shrinking.</param>
/// <param name="Place">The upper left corner of the letters, in the label.</param>
/// <param name="IsWhole">Nothing juts out or ends in dots, and no word is broken.</param>
public readonly record struct TextFit(float FontSize, Vector2 Place, Vector2 Size, bool IsWhole);

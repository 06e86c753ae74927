using System.Numerics;

namespace Dornapel.Platform.Scene;

/// <summary>The layout of a label's text.</summary>
/// <param name="FontSize">The type size after shrinking.</param>
/// <param name="Place">The upper left corner of the letters, in the label.</param>
/// <param name="IsWhole">Whether nothing sticks out or ends in dots, and no word is broken.</param>
public readonly record struct TextFit(float FontSize, Vector2 Place, Vector2 Size, bool IsWhole);

using Dornapel.Platform.Art;

namespace Dornapel.Platform.Scene;

/// <summary>A stretch of a text in one style, or a picture among the letters.</summary>
internal readonly record struct Run(string Text, Colour? Colour = null, bool IsStressed = false, Picture? Icon = null);

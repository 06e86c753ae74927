using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>Creates a feature's part of another screen, each time that screen opens. Returns null if there is nothing to show.</summary>
/// <param name="width">The maximum width. The part chooses its own height.</param>
public delegate Node? Insert(float width);

using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>Makes a feature's piece of somebody else's screen, each time that screen opens. Null: it has nothing to show now.</summary>
/// <param name="width">How wide the piece may be. Its height is its own matter.</param>
public delegate Node? Insert(float width);

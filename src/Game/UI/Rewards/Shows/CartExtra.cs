using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Something in the cart that no stock holds: more room for lives, a frame.</summary>
/// <param name="Target">Where it flies; without one, to the lives.</param>
public sealed record CartExtra(string Picture, string Text, Func<Node?>? Target = null);

using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>An item in the cart that isn't a reward, such as room for more lives or a frame.</summary>
/// <param name="Target">Returns the node that it flies to. By default, it flies to the lives.</param>
public sealed record CartExtra(string Picture, string Text, Func<Node?>? Target = null);

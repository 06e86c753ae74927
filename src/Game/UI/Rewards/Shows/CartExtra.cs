using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A part of a purchase besides the rewards, such as a frame or a higher limit of lives. A cart brings it.</summary>
/// <param name="Target">Returns the node that it flies to. By default, it flies to the lives.</param>
public sealed record CartExtra(string Picture, string Text, Func<Node?>? Target = null);

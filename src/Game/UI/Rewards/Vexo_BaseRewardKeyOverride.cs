using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Replaces the key under which a reward is marked as taken. Add it to the view of the reward.</summary>
public abstract class Vexo_BaseRewardKeyOverride : Node
{
    public abstract string GetOverrideKey();

    /// <summary>Returns the replacement for a reward's key, or the reward's own key if its view contains no replacement.</summary>
    public static string KeyOf(Node view, string ownKey) =>
        view.Children.OfType<Vexo_BaseRewardKeyOverride>().FirstOrDefault()?.GetOverrideKey() ?? ownKey;
}

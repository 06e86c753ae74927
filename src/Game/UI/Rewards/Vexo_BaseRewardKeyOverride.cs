using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Gives a reward a key that changes from time to time. Add it to the view of the reward.</summary>
public abstract class Vexo_BaseRewardKeyOverride : Node
{
    public abstract string GetOverrideKey();

    /// <summary>The key under which a view's reward is marked as taken.</summary>
    public static string KeyOf(Node view, string ownKey) =>
        view.Children.OfType<Vexo_BaseRewardKeyOverride>().FirstOrDefault()?.GetOverrideKey() ?? ownKey;
}

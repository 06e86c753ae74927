using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Added to the view of a reward whose key changes from time to time, it says which one holds now.</summary>
public abstract class Vexo_BaseRewardKeyOverride : Node
{
    public abstract string GetOverrideKey();

    /// <summary>The key under which a view's reward is marked as taken.</summary>
    public static string KeyOf(Node view, string ownKey) =>
        view.Children.OfType<Vexo_BaseRewardKeyOverride>().FirstOrDefault()?.GetOverrideKey() ?? ownKey;
}

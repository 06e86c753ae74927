using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Pops in nodes one by one, slowly enough to look at each.</summary>
public static class Vexo_ObjectsPopInUIAnimation
{
    private const double ObjectAnimationInTime = 0.4;
    private const double DelayBetweenTwoObjects = 0.3;
    private const float MaxScale = 1.1f;

    /// <param name="owner">The callback is called if this node still lives at the end, even if the objects have gone.</param>
    public static Motion OnPlayObjectsPopInAnimation(this Node owner, IReadOnlyList<Node> objectLists, Action? callback = null)
    {
        OnResetOnlyPopInAnimation(objectLists);
        return owner.OnPlayOnlyPopInAnimation(objectLists, callback);
    }

    /// <summary>Pops in nodes like <see cref="OnPlayObjectsPopInAnimation"/>, but starts from their current sizes.</summary>
    public static Motion OnPlayOnlyPopInAnimation(this Node owner, IReadOnlyList<Node> objectLists, Action? callback = null)
    {
        var longest = 0.0;
        for (var i = 0; i < objectLists.Count; i++)
        {
            var motion = objectLists[i].Begin().Wait(i * DelayBetweenTwoObjects);
            // The length includes the wait, so the last motion is the longest.
            longest = motion.GrowThrough([(MaxScale, ObjectAnimationInTime), (1, ObjectAnimationInTime)]).Length;
        }
        return owner.Begin().Wait(longest).Then(() => callback?.Invoke());
    }

    /// <summary>Shrinks nodes to nothing, before they pop in.</summary>
    public static void OnResetOnlyPopInAnimation(IEnumerable<Node> objectLists)
    {
        // This is a motion, so that it replaces any other motion that still changes the size.
        foreach (var node in objectLists) node.Shrink(0, seconds: 0);
    }
}

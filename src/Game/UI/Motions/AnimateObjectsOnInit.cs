using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Grows the parts of a panel into view in quick succession, with a little wobble at the end.</summary>
public static class AnimateObjectsOnInit
{
    private const double NextWaitTime = 0.075;
    private static readonly (float Scale, double Seconds)[] ScaleSequence = [(1.15f, 0.3), (0.98f, 0.29), (1.02f, 0.28), (1, 0.2)];

    /// <returns>The seconds until the last part has come to rest.</returns>
    public static double AnimatePanelObjects(IEnumerable<Node> panelObjectsForAnimation, Easer? customEase = null)
    {
        var start = 0.0;
        var end = 0.0;
        foreach (var node in panelObjectsForAnimation)
        {
            node.Scale = 0;
            end = node.Begin().Wait(start).GrowThrough(ScaleSequence, customEase).Length;
            start += NextWaitTime;
        }
        return end;
    }
}

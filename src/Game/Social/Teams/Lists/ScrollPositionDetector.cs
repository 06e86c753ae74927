using Dornapel.Platform.Interface;

namespace Dornapel.Game.Social.Teams;

/// <summary>Reports once when a list is pulled past its start, and once when it is back.</summary>
public static class ScrollPositionDetector
{
    public static void Watch(
        ScrollView targetScrollRect, IScrollPositionMessagesReceiver scrollPositionMessagesReceiver, float allowedHeightOffset = 100)
    {
        var wasPast = false;
        targetScrollRect.Scrolled += () =>
        {
            var isPast = targetScrollRect.Offset < -allowedHeightOffset;
            if (isPast == wasPast) return;
            wasPast = isPast;
            if (isPast) scrollPositionMessagesReceiver.OnScrollStartPassed();
            else scrollPositionMessagesReceiver.OnScrollNormalPositionAchieved();
        };
    }
}

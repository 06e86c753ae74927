using Dornapel.Platform.Interface;

namespace Dornapel.Game.Social.Teams;

/// <summary>Tells when a list is pulled past its start, and when it is back: once each time.</summary>
public static class ScrollPositionDetector
{
    public static void Watch(
        ScrollView targetScrollRect, IScrollPositionMessagesReceiver scrollPositionMessagesReceiver, float allowedHeightOffset = 100)
    {
        var wasPast = false;
        targetScrollRect.Scrolled += () =>
        {
            if (wasPast == targetScrollRect.Offset < -allowedHeightOffset) return;
            wasPast = !wasPast;
            if (wasPast) scrollPositionMessagesReceiver.OnScrollStartPassed();
            else scrollPositionMessagesReceiver.OnScrollNormalPositionAchieved();
        };
    }
}

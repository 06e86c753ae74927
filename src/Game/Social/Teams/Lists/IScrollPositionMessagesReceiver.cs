namespace Dornapel.Game.Social.Teams;

/// <summary>The listener of a <see cref="ScrollPositionDetector"/>.</summary>
public interface IScrollPositionMessagesReceiver
{
    /// <summary>Called when the list has been pulled well past its start.</summary>
    void OnScrollStartPassed();

    void OnScrollNormalPositionAchieved();
}

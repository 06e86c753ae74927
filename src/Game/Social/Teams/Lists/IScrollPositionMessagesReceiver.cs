namespace Dornapel.Game.Social.Teams;

/// <summary>Hears from a <see cref="ScrollPositionDetector"/>.</summary>
public interface IScrollPositionMessagesReceiver
{
    /// <summary>The list has been pulled well past its start.</summary>
    void OnScrollStartPassed();

    void OnScrollNormalPositionAchieved();
}

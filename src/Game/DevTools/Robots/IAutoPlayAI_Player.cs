namespace Dornapel.Game.DevTools.Robots;

/// <summary>Plays a level in the place of a person, through the same doors.</summary>
public interface IAutoPlayAI_Player
{
    bool IsRunning { get; }

    /// <param name="onComplete">Runs when the level is over.</param>
    /// <param name="onAboutToFail">Runs when one move is left; the robot then leaves it to others.</param>
    void StartAutoPlayAIAgentModule(Action onComplete, Action? onAboutToFail = null);

    void TerminateAutoPlayAIModule();
}

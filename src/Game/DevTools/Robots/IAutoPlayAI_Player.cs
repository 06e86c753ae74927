namespace Dornapel.Game.DevTools.Robots;

/// <summary>A robot that plays a level with the same controls as a player.</summary>
public interface IAutoPlayAI_Player
{
    bool IsRunning { get; }

    /// <param name="onComplete">Called when the level is over.</param>
    /// <param name="onAboutToFail">Called when one move is left. The robot then stops.</param>
    void StartAutoPlayAIAgentModule(Action onComplete, Action? onAboutToFail = null);

    void TerminateAutoPlayAIModule();
}

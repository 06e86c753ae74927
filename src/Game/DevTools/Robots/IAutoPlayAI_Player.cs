namespace Dornapel.Game.DevTools.Robots;

/// <summary>A robot that plays a level with the same controls as a player.</summary>
public interface IAutoPlayAI_Player
{
    bool IsRunning { get; }

    /// <param name="onComplete">Called when the robot ends by itself, usually because the level is over.</param>
    /// <param name="onAboutToFail">Some robots call this when one move is left, and then end.</param>
    void StartAutoPlayAIAgentModule(Action onComplete, Action? onAboutToFail = null);

    void TerminateAutoPlayAIModule();
}

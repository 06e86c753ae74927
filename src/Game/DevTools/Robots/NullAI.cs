namespace Dornapel.Game.DevTools.Robots;

/// <summary>Does nothing, and is done at once.</summary>
public sealed class NullAI : IAutoPlayAI_Player
{
    public bool IsRunning => false;

    public void StartAutoPlayAIAgentModule(Action onComplete, Action? onAboutToFail = null) => onComplete();

    public void TerminateAutoPlayAIModule() { }
}

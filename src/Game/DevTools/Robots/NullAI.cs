namespace Dornapel.Game.DevTools.Robots;

/// <summary>A robot that does nothing and ends at once.</summary>
public sealed class NullAI : IAutoPlayAI_Player
{
    public bool IsRunning => false;

    public void StartAutoPlayAIAgentModule(Action onComplete, Action? onAboutToFail = null) => onComplete();

    public void TerminateAutoPlayAIModule() { }
}

namespace Dornapel.Game.Home;

/// <summary>A part of the rules of the rooms. The parts are started one after another.</summary>
public abstract class BaseInitializableSystem
{
    public bool IsInitialized { get; private set; }

    internal event Action? Reported;

    /// <summary>Starts the system, which reports when it is ready. That may be later.</summary>
    public abstract void Initialize();

    public virtual void Reset() => IsInitialized = false;

    protected void InitializeDone()
    {
        IsInitialized = true;
        Reported?.Invoke();
    }
}

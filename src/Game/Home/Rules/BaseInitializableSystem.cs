namespace Dornapel.Game.Home;

/// <summary>A system behind the bakery's rooms. <see cref="InitializerManager"/> starts them one after another.</summary>
public abstract class BaseInitializableSystem
{
    public bool IsInitialized { get; private set; }

    internal event Action? Initialized;

    /// <summary>Starts the system. <see cref="IsInitialized"/> may become true only later.</summary>
    public abstract void Initialize();

    public virtual void Reset() => IsInitialized = false;

    protected void InitializeDone()
    {
        IsInitialized = true;
        Initialized?.Invoke();
    }
}

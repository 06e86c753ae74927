using System.Runtime.CompilerServices;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Foundation;

/// <summary>
/// An event that other code can listen to. If a listener fails, the failure is logged and the others are still called. While the signal is
/// raised, new listeners aren't called yet, and removed ones still are.
/// </summary>
public sealed class Signal<T>(Log log, [CallerMemberName] string name = "")
{
    private Listener[] listeners = [];

    /// <summary>Calls the listener until <paramref name="life"/> ends or the returned object is disposed of.</summary>
    public IDisposable Listen(Action<T> callback, Life? life = null)
    {
        var listener = new Listener(this, callback);
        listeners = [.. listeners, listener];
        listener.Ownership = life?.Own(listener);
        return listener;
    }

    public void Raise(T value)
    {
        foreach (var listener in listeners)
        {
            try
            {
                listener.Call(value);
            }
            catch (Exception e)
            {
                log.Error($"A listener of {name} failed", e);
            }
        }
    }

    private sealed class Listener(Signal<T> signal, Action<T> callback) : IDisposable
    {
        public IDisposable? Ownership;

        public void Call(T value) => callback(value);

        public void Dispose()
        {
            signal.listeners = [.. signal.listeners.Where(listener => listener != this)];
            Ownership?.Dispose();
        }
    }
}

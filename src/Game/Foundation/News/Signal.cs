/*
 * Wraps a signal of bool and drops its value, so listener order, failures and lifetimes are
 * handled there.
 */
using System.Runtime.CompilerServices;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Foundation;

/// <summary>A <see cref="Signal{T}"/> without a value.</summary>
public sealed class Signal(Log log, [CallerMemberName] string name = "")
{
    private const bool IgnoredValue = true;

    /// <summary>
    /// The name is passed on explicitly, or failures would be logged under this field's name.
    /// </summary>
    private readonly Signal<bool> signal = new(log, name);

    public IDisposable Listen(Action callback, Life? life = null) => signal.Listen(_ => callback(), life);

    public void Raise() => signal.Raise(IgnoredValue);
}

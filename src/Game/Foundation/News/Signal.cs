using System.Runtime.CompilerServices;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Foundation;

/// <summary>A <see cref="Signal{T}"/> that says only that it happened.</summary>
public sealed class Signal(Log log, [CallerMemberName] string name = "")
{
    private readonly Signal<bool> signal = new(log, name);

    public IDisposable Listen(Action hear, Life? life = null) => signal.Listen(_ => hear(), life);

    public void Raise() => signal.Raise(true);
}

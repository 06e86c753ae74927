using System.Runtime.CompilerServices;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Foundation;

/// <summary>
/// Something that happens now and then and that others may want to hear of. A listener that fails is logged; the others still
/// hear. Who begins or stops listening while it is raised does so from the next time on.
/// </summary>
public sealed class Signal<T>(Log log, [CallerMemberName] string name = "")
{
    private Ear[] ears = [];

    /// <summary>Listens until <paramref name="life"/> ends or the answer is disposed of.</summary>
    public IDisposable Listen(Action<T> hear, Life? life = null)
    {
        var ear = new Ear(this, hear);
        ears = [.. ears, ear];
        ear.Belonging = life?.Own(ear);
        return ear;
    }

    public void Raise(T what)
    {
        foreach (var ear in ears)
        {
            try
            {
                ear.Hear(what);
            }
            catch (Exception e)
            {
                log.Error($"A listener of {name} failed", e);
            }
        }
    }

    private sealed class Ear(Signal<T> signal, Action<T> hear) : IDisposable
    {
        public IDisposable? Belonging;

        public void Hear(T what) => hear(what);

        public void Dispose()
        {
            signal.ears = [.. signal.ears.Where(ear => ear != this)];
            Belonging?.Dispose();
        }
    }
}

using Dornapel.Platform.Time;

namespace Dornapel.Platform.Clips;

/// <summary>One value over time. Before the first key it has that key's value, after the last key that one's.</summary>
public sealed class Track(IReadOnlyList<Track.Key> keys)
{
    /// <param name="Time">Seconds from the start of the clip.</param>
    /// <param name="Value">The value at that time.</param>
    /// <param name="Ease">How the value comes here from the key before.</param>
    public readonly record struct Key(double Time, double Value, Easer Ease);

    public double At(double time)
    {
        if (time <= keys[0].Time) return keys[0].Value;
        for (var i = 1; i < keys.Count; i++)
        {
            var from = keys[i - 1];
            var to = keys[i];
            if (time < to.Time) return from.Value + (to.Value - from.Value) * to.Ease((time - from.Time) / (to.Time - from.Time));
        }
        return keys[^1].Value;
    }
}

using Dornapel.Platform.Time;

namespace Dornapel.Platform.Clips;

/// <summary>A value over time. Before the first key and after the last, it has the value of that key.</summary>
public sealed class Track(IReadOnlyList<Track.Key> keys)
{
    /// <param name="Time">In seconds from the start of the clip.</param>
    /// <param name="Ease">The ease from the previous key to this one.</param>
    public readonly record struct Key(double Time, double Value, Easer Ease);

    public double At(double time)
    {
        if (time <= keys[0].Time) return keys[0].Value;
        for (var i = 1; i < keys.Count; i++)
        {
            var from = keys[i - 1];
            var to = keys[i];
            if (time < to.Time)
            {
                var progress = (time - from.Time) / (to.Time - from.Time);
                return from.Value + (to.Value - from.Value) * to.Ease(progress);
            }
        }
        return keys[^1].Value;
    }
}

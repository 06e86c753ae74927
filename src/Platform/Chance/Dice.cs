namespace Dornapel.Platform.Chance;

/// <summary>
/// A seeded random number generator: the same seed gives the same numbers on every device. Rules and pictures use separate ones, so that a
/// prettier explosion never changes which sweets fall.
/// </summary>
public sealed class Dice
{
    private ulong state;

    public Dice(ulong seed) => state = seed;

    /// <summary>Creates a generator whose numbers differ for each purpose, even with the same seed.</summary>
    public Dice(ulong seed, string purpose) : this(seed)
    {
        foreach (var letter in purpose) state = Roll() ^ letter;
    }

    /// <summary>A seed for another generator.</summary>
    public ulong NextSeed() => Roll();

    /// <summary>A whole number from 0 up to, not including, <paramref name="end"/>.</summary>
    public int Next(int end)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(end);
        return (int)(((Roll() >> 32) * (ulong)end) >> 32);
    }

    /// <summary>A whole number from <paramref name="start"/> up to, not including, <paramref name="end"/>.</summary>
    public int Next(int start, int end) => start + Next(end - start);

    /// <summary>A number from 0 up to, not including, 1.</summary>
    public double Next() => (Roll() >> 11) * (1.0 / (1UL << 53));

    public double Between(double low, double high) => low + Next() * (high - low);

    public T Pick<T>(IReadOnlyList<T> items) => items[Next(items.Count)];

    /// <summary>
    /// Returns a random index. A greater weight is likelier. Returns 0 for a single weight, and -1 if several weights are all 0.
    /// </summary>
    public int PickWeighted(IReadOnlyList<int> weights)
    {
        if (weights.Count == 1) return 0;
        var total = weights.Sum();
        if (total == 0) return -1;
        var rolled = Next(total);
        var index = 0;
        while (rolled >= weights[index])
        {
            rolled -= weights[index];
            index++;
        }
        return index;
    }

    public void Shuffle<T>(IList<T> items)
    {
        for (var last = items.Count - 1; last > 0; last--)
        {
            var other = Next(last + 1);
            (items[other], items[last]) = (items[last], items[other]);
        }
    }

    /// <summary>Creates an independent generator.</summary>
    // The fixed number makes its seed differ from those that NextSeed returns.
    public Dice Split() => new(Roll() ^ 0xD1B54A32D192ED03);

    // SplitMix64: small, fast, and random enough for a game.
    private ulong Roll()
    {
        state += 0x9E3779B97F4A7C15;
        var z = state;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
        return z ^ (z >> 31);
    }
}

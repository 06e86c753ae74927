namespace Dornapel.Platform.Interface;

/// <summary>
/// Where the lines of a long list begin. Every line counts as high as the first that was measured, until it is measured itself;
/// the differences are summed up in a binary indexed tree, so that no question takes longer in a longer list.
/// </summary>
internal sealed class LineTops(float gap)
{
    public float Gap => gap;

    /// <summary>Lines that stay keep their heights.</summary>
    public int Count
    {
        get => extras.Length;
        set
        {
            if (value == Count) return;
            var known = extras;
            extras = new float[value];
            sums = new double[value + 1];
            for (var line = 0; line < Math.Min(value, known.Length); line++) Grow(line, known[line]);
        }
    }

    public float Total => Math.Max(0, this[Count] - gap);

    public float this[int line]
    {
        get
        {
            var top = line * (double)((usual ?? FirstGuess) + gap);
            for (var i = line; i > 0; i -= i & -i) top += sums[i];
            return (float)top;
        }
    }

    private const float FirstGuess = 136;

    private float[] extras = [];
    private double[] sums = [0];
    private float? usual;

    public float HeightOf(int line) => (usual ?? FirstGuess) + extras[line];

    /// <returns>By how much the line has grown.</returns>
    public float Set(int line, float height)
    {
        usual ??= height;
        var growth = height - HeightOf(line);
        if (MathF.Abs(growth) < 0.01f) return 0;
        Grow(line, growth);
        return growth;
    }

    /// <summary>The last line that begins at or above a place.</summary>
    public int At(float y)
    {
        var low = 0;
        var high = Count - 1;
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            (low, high) = this[middle] <= y ? (middle, high) : (low, middle - 1);
        }
        return low;
    }

    private void Grow(int line, float by)
    {
        if (by == 0) return;
        extras[line] += by;
        for (var i = line + 1; i < sums.Length; i += i & -i) sums[i] += by;
    }
}

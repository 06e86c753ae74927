namespace Dornapel.Platform.Interface;

/// <summary>
/// The tops of the lines in a long list. Until a line is measured, it is assumed to be as high as the first measured one. The
/// differences from that height are in a binary indexed tree, so that a long list is hardly slower than a short one.
/// </summary>
internal sealed class LineTops(float gap)
{
    public float Gap => gap;

    /// <summary>The number of lines. When it changes, the lines that stay keep their heights.</summary>
    public int Count
    {
        get => extras.Length;
        set
        {
            if (value == Count) return;
            var oldExtras = extras;
            extras = new float[value];
            sums = new double[value + 1];
            for (var line = 0; line < Math.Min(value, oldExtras.Length); line++) Grow(line, oldExtras[line]);
        }
    }

    /// <summary>The height of the whole list: the place where a further line would begin, without the gap before it.</summary>
    public float Total => Math.Max(0, this[Count] - gap);

    /// <summary>The top of a line.</summary>
    public float this[int line]
    {
        get
        {
            var top = line * (double)(UsualHeight + gap);
            for (var i = line; i > 0; i -= i & -i) top += sums[i];
            return (float)top;
        }
    }

    /// <summary>The assumed height of all lines until one has been measured.</summary>
    private const float FirstEstimate = 136;

    private float UsualHeight => firstMeasuredHeight ?? FirstEstimate;

    /// <summary>The height of each line minus the usual height.</summary>
    private float[] extras = [];

    /// <summary>The binary indexed tree of <see cref="extras"/>.</summary>
    private double[] sums = [0];
    private float? firstMeasuredHeight;

    public float HeightOf(int line) => UsualHeight + extras[line];

    /// <summary>Stores the measured height of a line.</summary>
    /// <returns>The difference from the stored or assumed height; 0 for the first line that is measured.</returns>
    public float Set(int line, float height)
    {
        firstMeasuredHeight ??= height;
        var growth = height - HeightOf(line);
        if (MathF.Abs(growth) < 0.01f) return 0;
        Grow(line, growth);
        return growth;
    }

    /// <summary>Returns the last line that begins at or above a place.</summary>
    public int At(float y)
    {
        var low = 0;
        var high = Count - 1;
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (this[middle] <= y) low = middle;
            else high = middle - 1;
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

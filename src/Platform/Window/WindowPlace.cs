using System.Globalization;

namespace Dornapel.Platform.Window;

/// <summary>Where a window stands on the desktop, in the desktop's own units, and whether it fills the screen.</summary>
public sealed record WindowPlace(int X, int Y, int Width, int Height, bool IsFullScreen = false)
{
    /// <summary>Reads what <see cref="ToString"/> wrote.</summary>
    public static WindowPlace Parse(string text)
    {
        var words = text.Split(' ');
        var numbers = Array.ConvertAll(words[..4], word => int.Parse(word, CultureInfo.InvariantCulture));
        return new WindowPlace(numbers[0], numbers[1], numbers[2], numbers[3], words.Length > 4);
    }

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{X} {Y} {Width} {Height}{(IsFullScreen ? " full" : "")}");
}

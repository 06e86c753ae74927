using System.Drawing;
using System.Globalization;

namespace Dornapel.Platform.Window;

/// <summary>Where a window stands on the desktop, in the desktop's own units, and whether it fills the screen.</summary>
public sealed record WindowPlace(int X, int Y, int Width, int Height, bool IsFullScreen = false)
{
    /// <summary>Above the window itself.</summary>
    private const int TitleBar = 40;

    /// <summary>The place on a screen, moved so that all of it can be seen. Null when it stood elsewhere or is too large.</summary>
    /// <param name="screen">What the desktop's own bars leave free.</param>
    public WindowPlace? Within(Rectangle screen)
    {
        if (Width < 1 || Height < 1 || !screen.Contains(X + Width / 2, Y + Height / 2)) return null;
        if (screen.Contains(new Rectangle(X, Y, Width, Height))) return this;
        var right = screen.Right - Width;
        var bottom = screen.Bottom - Height;
        return right < screen.X || bottom < screen.Y + TitleBar ? null
            : this with { X = Math.Clamp(X, screen.X, right), Y = Math.Clamp(Y, screen.Y + TitleBar, bottom) };
    }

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

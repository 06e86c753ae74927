using System.Drawing;
using System.Globalization;

namespace Dornapel.Platform.Window;

/// <summary>The position and size of a window, in the desktop's units, and whether it fills the screen.</summary>
public sealed record WindowPlace(int X, int Y, int Width, int Height, bool IsFullScreen = false)
{
    /// <summary>The height of a title bar above the window.</summary>
    private const int TitleBar = 40;

    /// <summary>Moves the window completely onto a screen. Returns null if it was on another one or is too large.</summary>
    /// <param name="screen">The part of the screen that the desktop's own bars leave free.</param>
    public WindowPlace? Within(Rectangle screen)
    {
        if (Width < 1 || Height < 1 || !screen.Contains(X + Width / 2, Y + Height / 2)) return null;
        if (screen.Contains(new Rectangle(X, Y, Width, Height))) return this;
        var right = screen.Right - Width;
        var bottom = screen.Bottom - Height;
        if (right < screen.X || bottom < screen.Y + TitleBar) return null;
        return this with { X = Math.Clamp(X, screen.X, right), Y = Math.Clamp(Y, screen.Y + TitleBar, bottom) };
    }

    /// <summary>Parses the result of <see cref="ToString"/>.</summary>
    public static WindowPlace Parse(string text)
    {
        var words = text.Split(' ');
        var numbers = Array.ConvertAll(words[..4], word => int.Parse(word, CultureInfo.InvariantCulture));
        return new WindowPlace(numbers[0], numbers[1], numbers[2], numbers[3], IsFullScreen: words.Length > 4);
    }

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{X} {Y} {Width} {Height}{(IsFullScreen ? " full" : "")}");
}

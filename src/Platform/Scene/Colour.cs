/*
 * Holds a colour as four bytes, whose channels are not multiplied by the opacity, and converts it
 * from and to hex text and to Skia's form. Fade and Over return new values, and round by adding a
 * half before the cast cuts off the fraction.
 */
using System.Globalization;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>A colour with its opacity. <c>Colour.Of("#fff4e2")</c> takes the form that the pictures use.</summary>
public readonly record struct Colour(byte Red, byte Green, byte Blue, byte Alpha = 255)
{
    public static readonly Colour White = new(255, 255, 255);
    public static readonly Colour None = new(0, 0, 0, 0);

    /// <summary>Parses #rrggbb or #rrggbbaa; the # is optional.</summary>
    public static Colour Of(string hex)
    {
        var digits = hex.TrimStart('#');
        if (digits.Length is not (6 or 8)
            || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            throw new FormatException($"\"{hex}\" is no colour: write #rrggbb or #rrggbbaa.");
        // Moves six digits up to make room for full opacity: ff8000 becomes ff8000ff, so red is
        // the top byte in both forms.
        if (digits.Length == 6) value = (value << 8) | 0xff;
        return new((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
    }

    public Colour Fade(float opacity) => this with { Alpha = (byte)Math.Clamp(Alpha * opacity + 0.5f, 0, 255) };

    /// <summary>Blends this colour over another.</summary>
    public Colour Over(Colour behind)
    {
        var front = Alpha / 255f;
        var back = behind.Alpha / 255f * (1 - front);
        var whole = front + back;
        // With both colours fully transparent, Mix would divide zero by zero.
        if (whole == 0) return None;
        return new(Mix(Red, behind.Red), Mix(Green, behind.Green), Mix(Blue, behind.Blue), (byte)(whole * 255 + 0.5f));

        byte Mix(byte own, byte other) => (byte)((own * front + other * back) / whole + 0.5f);
    }

    public override string ToString() => Alpha == 255 ? $"#{Red:x2}{Green:x2}{Blue:x2}" : $"#{Red:x2}{Green:x2}{Blue:x2}{Alpha:x2}";

    internal SKColor ToSkia() => new(Red, Green, Blue, Alpha);
}

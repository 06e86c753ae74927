using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>A colour of the interface: the picture of its buttons, and the rim of the white letters on them.</summary>
public sealed record Tint(string Button, Colour Rim)
{
    /// <summary>The main action.</summary>
    public static readonly Tint Green = new("ui/ButtonGreen", Colour.Of("#175c10"));

    /// <summary>Any other action.</summary>
    public static readonly Tint Blue = new("ui/ButtonBlue", Colour.Of("#0b4083"));

    /// <summary>Leaving, or losing something.</summary>
    public static readonly Tint Red = new("ui/ButtonRed", Colour.Of("#75051f"));

    /// <summary>Something precious, or a game of chance.</summary>
    public static readonly Tint Gold = new("ui/ButtonGold", Colour.Of("#8f4a00"));

    /// <summary>A secondary action on a coloured ground.</summary>
    public static readonly Tint Cream = new("ui/ButtonCream", Colour.None) { Letters = Ink.Cocoa };

    public static readonly Tint Grey = new("ui/ButtonGrey", Colour.Of("#5f5450"));

    public Colour Letters { get; private init; } = Colour.White;
}

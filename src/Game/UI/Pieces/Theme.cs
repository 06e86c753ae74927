using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>The colour scheme of a screen: its ribbon, the background of its list, its cards, and the rim of white letters.</summary>
public sealed record Theme(string Name, Colour Rim)
{
    public static readonly Theme Pink = new("Pink", Colour.Of("#98205a")) { Ribbon = "ui/Ribbon" };
    public static readonly Theme Blue = new("Blue", Colour.Of("#0b4083"));
    public static readonly Theme Teal = new("Teal", Colour.Of("#075766"));
    public static readonly Theme Green = new("Green", Colour.Of("#175c10"));
    public static readonly Theme Orange = new("Orange", Colour.Of("#963200"));
    public static readonly Theme Red = new("Red", Colour.Of("#75051f"));
    public static readonly Theme Purple = new("Purple", Colour.Of("#420a78"));
    public static readonly Theme Gold = new("Gold", Colour.Of("#8f4a00"));

    public string Ribbon { get; init; } = $"ui/Ribbon{Name}";

    /// <summary>The panel of a dialog. Its colour is biscuit, unless the theme is <see cref="Framed"/>.</summary>
    public string Frame { get; init; } = "ui/PanelFrame";

    /// <summary>The sunken background of a list.</summary>
    public string Well { get; init; } = $"ui/Well{Name}";

    public string Card { get; init; } = $"ui/Card{Name}";

    /// <summary>The same theme, with a panel in its colour. The golden panel is dark violet inside, and needs white text.</summary>
    public Theme Framed => this with { Frame = $"ui/Panel{Name}" };
}

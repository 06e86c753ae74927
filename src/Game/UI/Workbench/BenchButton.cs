using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A button of a tool: as large as its content, silent, and highlighted under the mouse.</summary>
public sealed class BenchButton : Tile
{
    /// <summary>The name of its background picture in <c>editor/</c>, or null for none.</summary>
    public string? Look
    {
        get;
        set
        {
            field = value;
            ShowFace();
        }
    }

    /// <summary>Returns the hint that is shown while the mouse is over the button.</summary>
    public Func<Words>? Hint { get; set; }

    internal bool IsHovered
    {
        get;
        set
        {
            field = value;
            ShowFace();
        }
    }

    private readonly Bench bench;

    public BenchButton(Bench bench, string? look, Flow inside) : base(bench.Art("Button"), inside)
    {
        this.bench = bench;
        Look = look;
        Sound = "";
        Corner = 4;

        // The Tab key stops only at fields.
        TakesFocus = false;

        // Moves the content down, because these faces have a thinner lower edge than other buttons, or none.
        inside.Y = look?.StartsWith("Button", StringComparison.Ordinal) == true ? 2 : 4;
    }

    protected override void EnabledChanged()
    {
        Inside.Opacity = IsEnabled ? 1 : 0.4f;
        ShowFace();
    }

    protected override void Paint(Painter painter)
    {
        if (Look is not null) base.Paint(painter);
    }

    private void ShowFace()
    {
        // Without a Look, no face is painted, so any will do.
        var face = !IsEnabled ? "ButtonOff"
            : IsHovered && Look == "Button" ? "ButtonHover"
            : Look ?? "Tab";
        Face = bench.Art(face);
    }
}

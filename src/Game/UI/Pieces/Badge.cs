using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>The red dot on the upper right corner of whatever it is added to. Without a figure or a call it is not seen.</summary>
public sealed class Badge : Row
{
    private const int Most = 99;

    public int Count
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>Where there is no figure, it shows an exclamation mark.</summary>
    public bool Calls
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>It stands there whatever the figure.</summary>
    public string? Mark
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    private readonly Heading label;

    public Badge(Ui ui, float size = 56) : base(0)
    {
        Ground = ui.Art["ui/Badge"];
        Height = size;
        Least = new(size, 0);
        Padding = new(size * 0.22f, 0, size * 0.22f, 3);
        Floats = true;
        Anchor = new(1, 0);
        Place = new(-size * 0.3f, size * 0.3f);
        IsVisible = false;
        label = Add(ui.Heading("", size * 0.64f, Theme.Red));
    }

    private void Show()
    {
        var text = Mark ?? (Count > Most ? $"{Most}+" : Count > 0 ? $"{Count}" : Calls ? "!" : "");
        if (text == label.Text) return;
        label.Text = text;
        IsVisible = text.Length > 0;
        if (IsVisible && IsOnStage) Grow(1.3f, 0.08).Then().Shrink(1, 0.2, AutoEase.BackOut);
    }
}

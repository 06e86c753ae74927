using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A red badge in the upper right corner of the node that it is added to. Hidden while there is nothing to show.</summary>
public sealed class Badge : Row
{
    private const int MaxShownCount = 99;

    public int Count
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>Whether the badge shows an exclamation mark while the count is 0.</summary>
    public bool HasExclamationMark
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>A text that the badge shows instead of the count.</summary>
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

    public Badge(Ui ui, float size = 56) : base(Gap.None)
    {
        Ground = ui.Art["ui/Badge"];
        Height = size;
        MinSize = new(size, 0);
        Padding = new(size * 0.22f, 0, size * 0.22f, 3);
        Floats = true;
        Anchor = new(1, 0);
        Place = new(-size * 0.3f, size * 0.3f);
        IsVisible = false;
        label = Add(ui.Heading("", size * 0.64f, Theme.Red));
    }

    private void Show()
    {
        var text = Mark ?? CountText();
        if (text == label.Text) return;
        label.Text = text;
        IsVisible = text.Length > 0;
        if (IsVisible && IsOnStage) Grow(1.3f, 0.08).Then().Shrink(1, 0.2, AutoEase.BackOut);
    }

    private string CountText()
    {
        if (Count > MaxShownCount) return $"{MaxShownCount}+";
        if (Count > 0) return $"{Count}";
        return HasExclamationMark ? "!" : "";
    }
}

using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>A pill with white letters, which shrink to fit, and perhaps a picture before them.</summary>
public class TextButton : Button
{
    public string Text
    {
        get => label.Text;
        set
        {
            label.Text = value;
            Fit();
        }
    }

    public Tint Tint
    {
        get;
        set
        {
            field = value;
            Colours();
        }
    }

    private readonly Stage stage;
    private readonly Heading label;
    private readonly Sprite? icon;

    public TextButton(Stage stage, Tint tint, string text, float width, float height = 132, Picture? icon = null)
        : base(stage.Gallery[tint.Button])
    {
        this.stage = stage;
        Size = new(width, height);
        var row = Content.Add(Grid.Row(height * 0.1f));
        if (icon is not null) this.icon = row.Add(new Sprite(icon) { Size = new(height * 0.62f) });
        label = row.Add(new Heading(stage.Lettering, text, height * 0.52f, tint.Rim) { Wraps = false });
        Tint = tint;
        Fit();
    }

    protected override void EnabledChanged() => Colours();

    private void Colours()
    {
        var shown = IsEnabled ? Tint : Tint.Grey;
        Face = stage.Gallery[shown.Button];
        label.Outline = shown.Rim;
    }

    private void Fit()
    {
        label.Room = Vector2.Zero;
        var free = Width - Height * 0.5f - (icon is null ? 0 : icon.Width + Height * 0.1f);
        if (label.Width > free) label.Room = new(free, 0);
    }
}

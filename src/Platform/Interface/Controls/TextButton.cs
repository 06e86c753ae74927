using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>A pill with a text that shrinks to fit, and an optional picture before the text.</summary>
public class TextButton : Button
{
    /// <summary>The width that stays free at the round ends, as a share of the height.</summary>
    private const float FreeEnds = 0.64f;

    /// <summary>The side of the picture, as a share of the height.</summary>
    private const float IconSize = 0.62f;

    public string Text { get => label.Text; set => label.Text = value; }

    public Words Words { get => label.Words; set => label.Words = value; }

    /// <summary>The type size. By default half the height of the button.</summary>
    public float FontSize { get => label.FontSize; set => label.FontSize = value; }

    public override Vector2 Size
    {
        get => base.Size;
        set
        {
            base.Size = value;
            row?.MaxWidth = value.X - value.Y * FreeEnds;
        }
    }

    public Tint Tint
    {
        get;
        set
        {
            field = value;
            UpdateColours();
        }
    }

    private readonly Stage stage;
    private readonly Heading label;
    /// <summary>The picture and the letters. Null while the base class sets the first size.</summary>
    private readonly Row? row;

    public TextButton(Stage stage, Tint tint, Words text, float width, float height = 132, Picture? icon = null)
        : base(stage.Gallery[tint.Button])
    {
        this.stage = stage;
        row = Content.Add(new Row(spacing: height * 0.1f));
        Size = new(width, height);
        if (icon is not null) row.Add(new Sprite(icon) { Size = new(height * IconSize) });
        label = row.Add(new Heading(stage.Lettering, text, fontSize: height * 0.5f, tint.Rim) { Wraps = false });
        Tint = tint;
    }

    protected override void EnabledChanged() => UpdateColours();

    private void UpdateColours()
    {
        var shown = IsEnabled ? Tint : Tint.Grey;
        Face = stage.Gallery[shown.Button];
        label.Outline = shown.Rim;
        label.Colour = shown.Letters;
    }
}

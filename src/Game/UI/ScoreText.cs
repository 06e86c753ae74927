using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>How much the player has of something. The number counts up when more comes in.</summary>
public sealed class ScoreText : Node
{
    /// <summary>Where what is won flies to.</summary>
    public Sprite Icon { get; }

    public int Value { get; private set; }

    private readonly Label text;
    private Motion? counting;

    public ScoreText(Stage stage, Picture icon, int value)
    {
        var plate = Add(new Panel(stage.Gallery["ui/Counter"]) { Pivot = default, Width = 300 });
        Size = plate.Size;
        text = Add(new Label(stage.Lettering, "", 46) { Anchor = new(0.5f), X = 16, Colour = Ink.Cocoa });
        Icon = Add(new Sprite(icon) { Anchor = new(0, 0.5f), X = 34, Size = new(104) });
        SetValue(value);
    }

    /// <summary>Shows a number at once.</summary>
    public void SetValue(int value)
    {
        counting?.Stop();
        Value = value;
        Show(value);
    }

    public void AddValue(int value, double seconds = 1.5)
    {
        var from = Value;
        SetValue(from);
        Value += value;
        counting = Begin().Change(seconds, t => Show(from + (int)Math.Round(value * t)));
    }

    private void Show(int value) => text.Text = value.ToString();
}

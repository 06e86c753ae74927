using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A plate at the top of a screen, with a picture over its left end.</summary>
public abstract class CounterPlate : Node
{
    public const float UsualWidth = 300;

    private const float IconRoom = 84;

    /// <summary>The target of rewards that fly to the counter.</summary>
    public Sprite Icon { get; }

    protected Label Text { get; }

    private readonly Gallery art;

    protected CounterPlate(Stage stage, Picture icon, float width)
    {
        art = stage.Gallery;
        var plate = Add(new Panel(art["ui/Counter"]) { Pivot = TopLeft, Width = width });
        Size = plate.Size;
        Text = Add(new Label(stage.Lettering, "", TypeSize.Body) { Anchor = new(0.5f), Colour = Ink.Cocoa, Wraps = false });
        Icon = Add(new Sprite(icon) { Anchor = new(0, 0.5f), X = 34, Size = new(108) });
        LeaveFreeAtRight(Gap.Medium);
    }

    /// <summary>Adds a plus button at the right end, which leads to where the player can get more.</summary>
    /// <param name="name">The button's name for testers, such as "More coins".</param>
    public Button AddPlus(string name, Action pressed)
    {
        var plus = Add(new Button(art["ui/ButtonRoundGreen"]) { Name = name, Anchor = new(1, 0.5f), X = -28, Size = new(72) });
        plus.Content.Add(new Sprite(art["ui/Plus"]) { Size = new(44), Y = 2 });
        plus.Pressed += pressed;
        LeaveFreeAtRight(Gap.Huge);
        return plus;
    }

    private void LeaveFreeAtRight(float right)
    {
        Text.X = (IconRoom - right) / 2;
        Text.Room = new(Width - IconRoom - right, 0);
    }
}

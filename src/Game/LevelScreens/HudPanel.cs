using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>A card above the board with a word at its head.</summary>
public abstract class HudPanel : Panel
{
    protected static readonly Colour Cocoa = Colour.Of("#6b3416");

    protected HudPanel(Stage stage, string title) : base(stage.Gallery["ui/PanelSmall"])
    {
        Size = new(310, 300);
        Add(new Label(stage.Lettering, title, 38) { Colour = Colour.Of("#a4602a"), Place = new(155, 42) });
    }
}

using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>A card above the board with a word at its head.</summary>
public abstract class HudPanel : Panel
{
    protected HudPanel(Stage stage, Words title) : base(stage.Gallery["ui/PanelSmall"])
    {
        Size = new(310, 300);
        // English fits as it is; the longer word of another language shrinks.
        Add(new Label(stage.Lettering, title, 38) { Colour = Ink.Caramel, Place = new(155, 42), Room = new(250, 0), Wraps = false });
    }
}

using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>A card above the board with a word at its head.</summary>
public abstract class HudPanel : Panel
{
    protected HudPanel(Stage stage, string title) : base(stage.Gallery["ui/PanelSmall"])
    {
        Size = new(310, 300);
        Add(new Label(stage.Lettering, title, 38) { Colour = Ink.Caramel, Place = new(155, 42) });
    }
}

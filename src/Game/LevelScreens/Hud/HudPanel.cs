using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>A card above the board, with a title.</summary>
public abstract class HudPanel : Panel
{
    protected HudPanel(Stage stage, Words title) : base(stage.Gallery["ui/PanelSmall"])
    {
        Size = new(310, 300);
        // The English title fits. Longer titles in other languages shrink.
        Add(new Label(stage.Lettering, title, 38) { Colour = Ink.Caramel, Place = new(155, 42), SingleLineWidth = 250 });
    }
}

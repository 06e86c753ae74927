using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens;

/// <summary>Tells the player that they have won the last level there is.</summary>
public sealed class ComingSoonLevelPopup : Dialog
{
    public ComingSoonLevelPopup(Ui ui) : base(ui, ui.Texts["LastLevel/Title"])
    {
        SetFigure("characters/ChefClap", 560, hiddenHeight: 40);
        Content.Put(ui.Text(Texts["LastLevel/Text"], TypeSize.Large), ui.MainButton(Texts["Button/AllRight"], Close));
    }
}

/*
 * Builds a dialog from one item's data: the translated header becomes the title, and below it
 * stand the item's picture, the translated description and a button that closes the dialog.
 */
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens;

/// <summary>Explains a new item before the first level that has it.</summary>
public sealed class CandyInfoPopup : Dialog
{
    public TextButton m_okButton { get; }

    public CandyInfoPopup(Ui ui, CandyInfoData candyInfo) : base(ui, ui.Translate(candyInfo.headerText))
    {
        m_okButton = ui.MainButton(Texts["Button/GotIt"], Close);
        var colourDice = ui.Game.DiceFor("News");
        var candyImage = ui.Showpiece(Match3BoardItemSpriteHandler.Of(candyInfo, colourDice), 320);
        Content.Put(candyImage, ui.Text(ui.Translate(candyInfo.descText), TypeSize.Large), m_okButton);
    }
}

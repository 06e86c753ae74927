using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Presents something new before the first level that has it.</summary>
public sealed class CandyInfoPopup : Dialog
{
    public TextButton OkButton { get; }

    public CandyInfoPopup(Ui ui, CandyInfoData news) : base(ui, ui.Translate(news.headerText))
    {
        OkButton = ui.MainButton(Texts["Button/GotIt"], Close);
        var picture = ui.Showpiece(Match3BoardItemSpriteHandler.Of(news, ui.Game.DiceFor("News")), 320);
        Content.Put(picture, ui.Text(ui.Translate(news.descText), TypeSize.Large), OkButton);
    }
}

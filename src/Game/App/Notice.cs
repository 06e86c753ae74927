using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>A message that stays open until the player has read it.</summary>
public sealed class Notice : Dialog
{
    public Notice(Ui ui, Words title, Words text) : base(ui, title, hasCross: false)
    {
        SetFigure("characters/ChefWorried", 460, hiddenHeight: 40);
        Content.Put(
            new Column(Gap.None, ui.Text(text, TypeSize.Large)) { MinSize = new(0, 220) }, ui.MainButton(Texts["Button/AllRight"], Close));
    }
}

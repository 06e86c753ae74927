/*
 * Asks a second time before a deletion: the red button starts the manager's deletion and closes
 * the panel on success, while the main button closes it without deleting anything.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.App;

/// <summary>The last question before the player's data is deleted. Enter keeps the data.</summary>
public sealed class DataDeleteConfirmPanel : Dialog
{
    public DataDeleteConfirmPanel(GameApp app, CommonSigninManager signin) : base(app.Ui, app.Ui.Texts["Account/SureTitle"], Theme.Red)
    {
        SetFigure("characters/ChefWorried", 460, hiddenHeight: 40);
        var delete = Ui.Button(Ui.Texts["Account/DeleteForGood"], () => signin.DeleteDataClick().ThenWith(Life, app.Game.Log, isDeleted =>
        {
            // A deletion that reports false leaves the panel open, so the player can press either
            // button again.
            if (isDeleted) Close();
        }), Tint.Red, 520);
        delete.IsCostly = true;
        Content.Put(
            Ui.Text(Ui.Texts["Account/Sure", ("level", app.Game.MyDB.CurrentLevel)]),
            DataDeletePopup.CommunityButton(app),
            delete,
            Ui.MainButton(Ui.Texts["Account/KeepIt"], Close));
    }
}

using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.App;

/// <summary>Explains what deleting the data means, before the player is asked to confirm.</summary>
public sealed class DataDeletePopup : Dialog
{
    public DataDeletePopup(GameApp app, CommonSigninManager signin) : base(app.Ui, app.Ui.Texts["Account/Delete"])
    {
        Content.Put(
            Ui.Showpiece("people/AccountDelete", 260),
            Ui.Text(Ui.Texts["Account/DeleteText"]),
            CommunityButton(app),
            Ui.Button(Ui.Texts["Account/Delete"], () =>
            {
                Close();
                Ui.Open(new DataDeleteConfirmPanel(app, signin));
            }, Tint.Red, 520));
    }

    /// <summary>Leads to the community, for players who would rather ask for help first. Null if the game has no such page.</summary>
    internal static TextButton? CommunityButton(GameApp app) => app.Links.Read("CommunityLink") is { } page
        ? app.Ui.Button(app.Ui.Texts["Account/Community"], () => app.Links.Open(page), Tint.Blue, 520) : null;
}

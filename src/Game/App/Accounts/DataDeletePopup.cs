using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.App;

/// <summary>Says what deleting one's data means, before the question is put.</summary>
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

    /// <summary>For whoever would rather ask for help first. Null while the game has no such place.</summary>
    internal static TextButton? CommunityButton(GameApp app) => app.Links.Read("CommunityLink") is { } page
        ? app.Ui.Button(app.Ui.Texts["Account/Community"], () => app.Links.Open(page), Tint.Blue, 520) : null;
}

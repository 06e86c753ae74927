using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>Under the level's panel: reminds a player whose progress is only on this device.</summary>
public sealed class SignInLevelPanel : Row
{
    public SignInLevelPanel(GameApp app, float width) : base(Gap.Medium)
    {
        var ui = app.Ui;
        (Ground, Width, Padding) = (ui.Art["ui/Row"], width, new(Gap.Large, Gap.Small, Gap.Large, Gap.Medium));
        var words = ui.Text(ui.Texts["Account/Keep"], TypeSize.Small, Align.Left);
        words.FillsWidth = true;
        Put(ui.Picture("people/AccountCard", 100), words, ui.SmallButton(ui.Texts["Account/SignIn"], () =>
        {
            ui.Panels[^1].Close();
            app.Doors.Open(Door.SignIn);
        }, Tint.Blue, 250));
    }

    public static bool CanOpenPopUp(GameRoot game) => !game.GameUtilities.IsLoggedIn && !game.InternetConnection.IsInternetOff;
}

using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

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
            var leadsHome = app.Scene.Kind == SceneKind.Play;
            ui.Panels[^1].Close();
            if (leadsHome) SignInAtHome(app);
            else app.Doors.Open(Door.SignIn);
        }, Tint.Blue, 250));
        Anchor = new(0, 1);
        app.Game.Clocks.Real.Change(0.4, t => Anchor = new(0, (float)((1 - t) * (1 - t))), life: Life);
    }

    public static bool CanOpenPopUp(GameRoot game) => !game.GameUtilities.IsLoggedIn && !game.InternetConnection.IsInternetOff;

    // The change of scene would take the panel away with the level.
    private static void SignInAtHome(GameApp app)
    {
        var once = new Life(app.Life);
        app.SceneController.Arrived.Listen(_ =>
        {
            once.Dispose();
            app.Doors.Open(Door.SignIn);
        }, once);
    }
}

using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>A strip below the level's panel. It reminds players that their progress is only on this device.</summary>
public sealed class SignInLevelPanel : Column
{
    public SignInLevelPanel(GameApp app, float width) : base(Gap.None)
    {
        var ui = app.Ui;
        var strip = Add(new Row(Gap.Medium) { Ground = ui.Art["ui/Row"], Width = width });
        strip.Padding = new(Gap.Large, Gap.Small, Gap.Large, Gap.Medium);
        var words = ui.Text(ui.Texts["Account/Keep"], TypeSize.Small, Align.Left);
        words.FillsWidth = true;
        strip.Put(ui.Picture("people/AccountCard", 100), words, ui.SmallButton(ui.Texts["Account/SignIn"], () =>
        {
            var isLeavingLevel = app.Scene.Kind == MyScenes.Match3Scene;
            var levelPanel = ui.Panels[^1];
            levelPanel.Close();
            if (isLeavingLevel) SignInAtHome(app);
            else app.Doors.Open(Door.SignIn);
        }, Tint.Blue, 250));
        app.Game.Clocks.Real.Change(0.4, t => Lower(strip.Height * (float)(1 - t)), life: Life);

        // The strip always takes the same space, so that the panel above it doesn't move.
        void Lower(float by) => Padding = new(0, by, 0, -by);
    }

    public static bool CanOpenPopUp(GameRoot game) => !game.GameUtilities.IsLoggedIn && !game.InternetConnection.IsInternetOff;

    // Waits for the home screen, because a panel that opens in the level closes with it.
    private static void SignInAtHome(GameApp app)
    {
        var untilHome = new Life(app.Life);
        app.SceneController.Arrived.Listen(_ =>
        {
            untilHome.Dispose();
            app.Doors.Open(Door.SignIn);
        }, untilHome);
    }
}

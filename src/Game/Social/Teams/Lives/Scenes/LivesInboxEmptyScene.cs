using Dornapel.Game.App;

namespace Dornapel.Game.Social.Teams.Scenes;

public sealed class LivesInboxEmptyScene : ChatScene
{
    protected override void Build()
    {
        EnterWithChat(isMember: false);
        App.Doors.Open(Door.LivesInbox);

        Step("wait", () => { });
        Expect("it leads to a team", () => Says("Find a team"));
        Step("pull the plug", () => Game.InternetConnection.IsInternetOff = true);
        Expect("it says so", () => Says(Ui.Texts["State/Offline"]));
        Step("sign out", Game.GameUtilities.SetLogout);
        Expect("it leads to signing in", () => Says("Sign in"));
    }
}

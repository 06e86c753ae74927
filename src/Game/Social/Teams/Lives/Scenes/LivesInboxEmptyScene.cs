/*
 * Takes the empty lives inbox of a signed-in player without a team through four states, changing
 * one condition before each new check of its text.
 */
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Social.Teams.Scenes;

public sealed class LivesInboxEmptyScene : ChatScene
{
    protected override void Build()
    {
        EnterWithChat(isMember: false);
        App.Doors.Open(Door.LivesInbox);

        LetTimePass("wait");
        Expect("it leads to a team", () => Says("Find a team"));
        // Enter starts the player at level 198, so 12 drops below the 19 in the expected text.
        Step("go back to level 12", () => Game.SPrefs.SetInt(DBKeys.Level, 12));
        Expect("friends can send lives, and later a team too", () => Says("Friends can send you lives. From level 19 on, a team can too."));
        Step("lose the connection", () => Game.InternetConnection.IsInternetOff = true);
        Expect("it says so", () => Says(Ui.Texts["State/Offline"]));
        // No step restores the connection, so the words about signing in must show even while
        // offline.
        Step("sign out", Game.GameUtilities.SetLogout);
        Expect("it leads to signing in", () => Says("Sign in"));
    }
}

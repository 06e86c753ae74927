/*
 * Starts with a level that is too low, no connection and nobody signed in, then lifts one obstacle
 * per step and checks that the page reports the next one.
 */
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Social.Teams.Scenes;

/// <summary>The reasons why a player can't use teams yet, in the order in which the page reports them.</summary>
public sealed class TeamsGateScene : PeopleScene
{
    protected override void Build()
    {
        // Plugs the features in.
        _ = Community;
        Game.SPrefs.SetInt(DBKeys.Level, 18);
        // The connection is off from the start, yet the first check expects the level lock, which
        // shows that the level is reported before the connection.
        Game.InternetConnection.IsInternetOff = true;
        OpenHome(HomePage.Team);

        Expect("it is locked", () => Says("Opens at level 19"));
        Step("come again at the next level", () =>
        {
            Game.SPrefs.SetInt(DBKeys.Level, 19);
            // Goes by way of the home page, so that the team page is opened again after the level
            // has changed.
            App.Home.OpenPage(HomePage.Home);
            App.Home.OpenPage(HomePage.Team);
        });
        Expect("there is no connection", () => Says("No connection"));
        Step("get a connection", () => Game.InternetConnection.IsInternetOff = false);
        Expect("the player is asked to sign in", () => Says("Sign in"));
        Step("sign in, and look while the teams are fetched", () =>
        {
            // The id is stored and the login set before the event is raised, so its listeners find
            // both in place.
            Game.SPrefs.SetString(DBKeys.UserUniqueIDForDataSave, Await(Game.Cloud.SignIn()).Value!.PlayerId);
            Game.GameUtilities.SetLogin();
            Game.Vexo_GameDelegates.onLogin.Raise();
        });
        Expect("the player can create a team", () => Says("Create"));
    }
}

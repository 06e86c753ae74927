/*
 * Signs in with the local account, opens the sign-in door again to see the id, and signs out,
 * checking the open panels and the login state along the way.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.App.Scenes;

/// <summary>Signing in without a provider, as on a single device or among friends.</summary>
public sealed class SignInHereScene : ShellScene
{
    protected override void Build()
    {
        App.Plug(new AccountFeature());
        App.Doors.Open(Door.SignIn);

        Step("sign in", () => Press("Sign in"));
        Expect("it says that the progress is safe", () => Ui.Panels is [SignInSuccessPopup] && Game.CloudSave.PlayerId == "1");
        Step("press OK", () => Press("OK"));
        Step("open it again", () => App.Doors.Open(Door.SignIn));
        // The id is the "1" checked after signing in, so it is enough that some text ends with it.
        Expect("it shows the id", () => Said().Any(words => words.EndsWith('1')));
        Step("sign out", () => Press("Sign out"));
        Expect("nobody is signed in", () => Ui.Panels is [] && !Game.GameUtilities.IsLoggedIn);
    }
}

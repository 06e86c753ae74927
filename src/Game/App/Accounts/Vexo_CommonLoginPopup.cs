/*
 * Runs the sign-in dialog through SetView, which rebuilds the content from the fields and the
 * login state. The constructor takes the local account if the cloud isn't remote, and otherwise
 * asks for the providers, or for those that a signed-in player can still add; each answer calls
 * SetView again. A provider button leads to SignIn, which switches to the browser view and, when
 * the work ends, leaves it with a possible fault. The login and logout events close the dialog,
 * and closing it cancels a sign-in.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Online;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Shows a button for each way to sign in, or the id of a player who is signed in.</summary>
public sealed class Vexo_CommonLoginPopup : Dialog
{
    private const float ButtonWidth = 760;
    private const float ButtonHeight = 150;

    private GameRoot Game => Ui.Game;

    private readonly CommonSigninManager signin;
    /// <summary>
    /// Null while no answer has come, which shows the waiting view. Empty means that no provider
    /// came back, which shows the offline view with a retry.
    /// </summary>
    private IReadOnlyList<string>? platforms;
    private IReadOnlyList<string> platformsToAdd = [];
    private Words? fault;
    private bool isInBrowser;

    public Vexo_CommonLoginPopup(Ui ui, CommonSigninManager signin) : base(ui, ui.Texts["Account/Title"])
    {
        this.signin = signin;
        Name = "SignIn";
        // The book floats up and down inside the figure. The figure itself is moved by the panel when it opens.
        var book = ui.Picture("people/SignInBook", 900);
        var figure = SetFigure(new Node { Size = book.Size, Pivot = book.Pivot }, hiddenHeight: 0);
        figure.Add(book).Anchor = new(0.5f);
        book.Begin().MoveTo(0, -8, 1.5, AutoEase.SineInOut).Then().MoveTo(0, 0, 1.5, AutoEase.SineInOut).Loop();
        Game.Vexo_GameDelegates.onLogin.Listen(Close, Life);
        Game.Vexo_GameDelegates.onLogout.Listen(Close, Life);
        // The page may become known only after the browser view is drawn. Drawing again then adds
        // the copy button.
        signin.PageOpened.Listen(SetView, Life);
        Closed += Game.Cloud.CancelSignIn;
        // Without a server, players can have only a local account.
        if (!Game.Cloud.IsRemote) platforms = [Account.Local];
        else if (Game.GameUtilities.IsLoggedIn) signin.PlatformsToAdd().ThenWith(Life, Game.Log, ShowPlatformsToAdd);
        else AskForPlatforms();
        // Draws a first view right away, because the answers asked for above may come later.
        SetView();
    }

    private void AskForPlatforms() => Game.Cloud.Platforms().ThenWith(Life, Game.Log, offered =>
    {
        // An answer without a value becomes an empty list, so the view offers a retry instead of
        // waiting on.
        platforms = offered.Value ?? [];
        SetView();
    });

    private void ShowPlatformsToAdd(IReadOnlyList<string> found)
    {
        platformsToAdd = found;
        SetView();
    }

    /// <summary>
    /// The order of the cases matters: the browser step hides the others, a signed-in player sees
    /// the id even though platforms may still be null, and null has to be ruled out before the
    /// count is read.
    /// </summary>
    private void SetView()
    {
        var isSignedIn = Game.GameUtilities.IsLoggedIn;
        var explanation = isInBrowser ? Ui.Texts["Account/InBrowser"]
            : fault ?? Ui.Texts[isSignedIn ? "Account/SafeText" : "Account/KeepText"];
        Content.Refill(new Column(Gap.Tiny,
            Ui.Text(Ui.Texts[isSignedIn ? "Account/Safe" : "Account/Keep"], TypeSize.Large),
            Ui.Caption(explanation, TypeSize.Small))
        {
            FillsWidth = true,
            Padding = new(Gap.Medium, 0, Gap.Medium, Gap.Small),
        });

        if (isInBrowser)
        {
            // The browser may not have opened, or it may be the wrong one.
            var copy = signin.Page is { } page ? Ui.Button(Ui.Texts["Account/CopyPage"], () => Copy(page), Tint.Blue) : null;
            Content.Put(StateView.Waiting(Ui), copy, Ui.Button(Ui.Texts["Account/Cancel"], Game.Cloud.CancelSignIn, Tint.Blue));
        }
        else if (isSignedIn)
        {
            Content.Put(IdRow(), Ui.Button(Ui.Texts["Account/SignOut"], () => signin.SignOut().Forget(Game.Log), Tint.Blue));
            if (platformsToAdd.Count > 0)
                Content.Put(platformsToAdd.Select(SignInButton).Prepend<Node>(Ui.Caption(Ui.Texts["Account/Add"])));
        }
        else if (platforms is null) Content.Put(StateView.Waiting(Ui));
        else if (platforms.Count == 0) Content.Put(StateView.Offline(Ui, AskForPlatforms));
        else Content.Put(platforms.Select(SignInButton));
    }

    private Row IdRow()
    {
        var isApple = Game.SPrefs.GetString(TeamChatModuleCommonStringKeys.WihchLoginType) == TeamChatModuleCommonStringKeys.AppleLogin;
        var id = Ui.Texts["Settings/Id", ("id", Game.SPrefs.GetString(DBKeys.UserUniqueIDForDataSave))];
        return Ui.Inset(Ui.Picture(isApple ? "people/AccountKey" : "people/AccountCard", 100), Ui.Text(id, TypeSize.Large));
    }

    private Button SignInButton(string platform)
    {
        // A server can offer a provider that has no case of its own here. Its button then carries
        // the provider's name in the text.
        var (tint, icon, text) = platform switch
        {
            CommonSigninManager.Google => (Tint.Green, "people/AccountCard", Ui.Texts["Sign In with Google"]),
            CommonSigninManager.Apple => (Tint.Blue, "people/AccountKey", Ui.Texts["Sign In with Apple ID"]),
            Account.Local => (Tint.Green, "people/AccountCard", Ui.Texts["Account/SignIn"]),
            _ => (Tint.Blue, "people/AccountKey", Ui.Texts["Account/SignInWith", ("platform", platform)]),
        };
        var disc = new Row(Gap.None, Ui.Picture(icon, 80)) { Padding = 13, Corner = 53, Fill = Colour.Of("#fff6e8"), Border = tint.Rim };
        var label = new Heading(Stage.Lettering, text, TypeSize.Large, tint.Rim) { Wraps = false, FillsWidth = true };
        var button = new Button(Ui.Art[tint.Button]) { Size = new(ButtonWidth, ButtonHeight) };
        button.Content.Add(new Row(Gap.Small, disc, label) { Width = ButtonWidth, Padding = new(26, 0, 44, 10), Anchor = new(0.5f) });
        button.Pressed += () => SignIn(platform);
        return button;
    }

    private void SignIn(string platform)
    {
        if (Game.InternetConnection.IsInternetOff)
        {
            Ui.Toast(ToastMessage.Offline);
            return;
        }
        if (signin.IsBusy) return;
        // Read before the call, since a successful sign-in changes the login state and the
        // callback needs the earlier one.
        var addsAccount = Game.GameUtilities.IsLoggedIn;
        // Set before the call: a sign-in that fails at once runs the callback right here.
        isInBrowser = platform != Account.Local;
        var work = addsAccount ? signin.AddAccount(platform) : signin.SignIn(platform);
        work.ThenWith(Life, Game.Log, isDone =>
        {
            isInBrowser = false;
            // Cleared when the cloud reports no fault, so an old message doesn't outlive a new
            // attempt.
            fault = Game.Cloud.LastFault is { } why ? Ui.Texts[$"Account/Fault{why}"] : null;
            // Takes the platform just added off the list: if Google and Apple were open, adding
            // Google leaves Apple. In a first sign-in the list is empty anyway.
            if (isDone) platformsToAdd = [.. platformsToAdd.Where(other => other != platform)];
            // After a successful sign-in, the panel is already closing.
            if (addsAccount || !isDone) SetView();
        });
        // Shows the browser view while the work runs. If the callback has already run, isInBrowser
        // is false again and this only redraws the result.
        SetView();
    }

    private void Copy(Uri page)
    {
        Ui.CopyToClipboard(page.AbsoluteUri);
        Ui.Toast("Settings/AddressCopied");
    }
}

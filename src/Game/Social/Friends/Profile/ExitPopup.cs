/*
 * Asks for a confirmation and then signs the player out. The yes button closes the dialog and
 * hands the LogOut task to Social.Run, so the rest happens after the dialog has closed.
 */
using Dornapel.Game.App;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Social.Friends;

/// <summary>Asks whether the player wants to sign out. Their name, picture and progress stay on this device.</summary>
public sealed class ExitPopup : Dialog
{
    private readonly Community community;

    public ExitPopup(Community community) : base(community.Ui, community.Ui.Texts["Are you sure?"], Theme.Orange)
    {
        this.community = community;
        Content.Put(
            Ui.Showpiece("people/AccountKey", 260),
            Ui.Text(Texts["Profile/SignOutText"]),
            new Row(Gap.Medium, Ui.Button(Texts["Button/No"], Close, Tint.Blue, 340),
                Ui.Button(Texts["Button/Yes"], LogOutClick, Tint.Red, 340)));
    }

    private void LogOutClick()
    {
        // LogOut doesn't use the dialog's content, so it needn't stay open.
        Close();
        community.Social.Run(LogOut());
    }

    private async Task LogOut()
    {
        community.Game.Log.Debug($"LogOut: {community.Social.PlayerId}");
        // Awaited before the sign-out. If it throws, SignOut isn't reached.
        await community.Social.APIHandler.SetCurrentDeviceIDNull();
        // Without the account feature the task ends here, with no toast.
        if (community.App.Find<AccountFeature>() is not { } account) return;
        var isSignedOut = await account.Signin.SignOut();
        if (isSignedOut) Ui.Toast("Logout Successfully");
    }
}

/*
 * Builds an invitation from two translated lines and the store link, and copies it. One method
 * also confirms this with a toast, the other only copies.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>Copies an invitation for friends to the clipboard.</summary>
public static class InviteFriendsNativeShare
{
    private const string Share_Subject = "Play Dornapel : Match3 Games !";
    private const string Share_Subject_Text = "Play Dornapel : Match3 Games with Me !";

    public static void InviteFriendsThroughNativeShare(this Ui ui)
    {
        ui.CopyInvitation();
        ui.Toast("Settings/InvitationCopied");
    }

    public static void CopyInvitation(this Ui ui)
    {
        var Share_Subject_URL = new SettingPanelLinks(ui).StoreLink?.OriginalString;
        // Without a store link the last line is empty, and TrimEnd removes the line break before
        // it.
        ui.CopyToClipboard($"{ui.Texts[Share_Subject]}\n{ui.Texts[Share_Subject_Text]}\n{Share_Subject_URL}".TrimEnd());
    }
}

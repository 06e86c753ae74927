using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>An invitation for somebody who doesn't play yet, by way of the clipboard.</summary>
public static class InviteFriendsNativeShare
{
    public static void InviteFriendsThroughNativeShare(this Ui ui)
    {
        ui.CopyInvitation();
        ui.Toast("Settings/InvitationCopied");
    }

    public static void CopyInvitation(this Ui ui)
    {
        var link = ui.Game.GameConfigManager.GetStringConfiguration(nameof(SettingPanelLinks.StoreLink), "");
        ui.CopyToClipboard($"{ui.Texts["Play Dornapel !"]}\n{ui.Texts["Play Dornapel with Me !"]}\n{link}".TrimEnd());
    }
}

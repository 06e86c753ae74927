using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Friends;

/// <summary>The chat with one friend. It closes when that friendship ends.</summary>
public sealed class GameFriendChatPopUpController : Dialog
{
    public LBUserDetail gameFriendUser { get; }

    public GameFriendChatPopUpController(Playmates playmates, LBUserDetail friend)
        : base(playmates.Ui, Words.Plain(friend.DisplayName), Theme.Orange, width: 1000)
    {
        gameFriendUser = friend;
        Content.Height = 1660;
        Content.Padding = new(44, 100, 44, 60);
        Content.Put(new ChatPanel(playmates.Community, new PrivateChat(playmates, friend.ID, Life), Theme.Orange, width: 912));
        playmates.Manager.Chats.onGameFriendshipDataRemoved.Listen(id =>
        {
            if (id != friend.ID) return;
            // There is no toast after signing out. A player who ends the friendship does so on the profile, and sees another toast there.
            if (IsOpen && playmates.Social.PlayerId is not null && Ui.Panels[^1] is not Vexo_ProfilePanelController)
                Ui.Toast(Texts["Friends/NoLongerFriends", ("name", friend.DisplayName)]);
            Ui.PopupManager.WhichPopupOff(SelectPopup.ChooseStickerPopup);
            Close();
        }, Life);
    }
}

using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Social.Friends;

/// <summary>Shows a new friend request. Without an answer, the request stays in the player's list.</summary>
public sealed class PlaymateFriendsNotificationPopUp : Dialog
{
    public PlaymateFriendsNotificationPopUp(Playmates playmates, LBUserDetail sender)
        : base(playmates.Ui, playmates.Ui.Texts["Friends/Request"], Theme.Orange)
    {
        SetFigure("characters/DogHappy", 420, hiddenHeight: 0);
        Content.Put(
            new ProfilePictureController(playmates.Community, sender, 260),
            playmates.Community.NameLine(sender, TypeSize.Large),
            Ui.Text(Texts["Friends/WantsToBe"]),
            new Row(Gap.Medium,
                Ui.Button(Texts["Friends/Refuse"], OnButtonClick_Reject, Tint.Red, 360),
                Ui.Button(Texts["Friends/Accept"], OnButtonClick_Accept, Tint.Green, 360)));

        // The request may be answered here or on the profile, or be taken back.
        playmates.Manager.onGameFriendsDataChanged.Listen(() =>
        {
            if (!playmates.Manager.IsHaveRequestFrom(sender.ID)) Close();
        }, Life);

        void OnButtonClick_Accept() => playmates.Accept(sender, "Friend Request Accepted!");

        void OnButtonClick_Reject() => playmates.Refuse(sender, "Friend Request Rejected!");
    }
}

/*
 * Refuses Kenji's request in its notification, then checks the relation as well as the panel,
 * because a closed panel alone would not prove the request gone.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>A new friend request.</summary>
public sealed class FriendRequestScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        var popup = Ui.Open(new PlaymateFriendsNotificationPopUp(Playmates, User("Kenji")));

        Step("refuse", () => Tap("Refuse"));
        Expect("the request and its panel are gone", () => !popup.IsOpen
            && Playmates.GetFriendRequestType("Kenji") == FriendRequestType.Add);
    }
}

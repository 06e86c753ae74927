namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>The profile of Nonno. The player ends the friendship, and then sends a friend request.</summary>
public sealed class ProfileOtherScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        // The name is long in some languages.
        User("Nonno").Country = "United Kingdom";
        OpenProfile(User("Nonno"));

        Step("remove the friend", () => Tap("Remove"));
        Step("say yes", () => Tap("Yes"));
        Step("send a friend request", () => Tap("Add friend"));
        Expect("the request is sent, and the visit is stored", () =>
            Playmates.Manager.IsSentRequest("Nonno") && User("Nonno").ViewedUsers == Me.ID);

        Step("take the request back", () => Tap("Take back"));
        Expect("a new request can be sent", () => Says("Add friend"));
    }
}

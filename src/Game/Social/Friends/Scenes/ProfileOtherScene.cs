namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>The profile of a friend, whom the player removes and asks again.</summary>
public sealed class ProfileOtherScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        OpenProfile(User("Nonno"));

        Step("remove him", () => Tap("Remove"));
        Step("say yes", () => Tap("Yes"));
        Step("ask him again", () => Tap("Add friend"));
        Expect("he is asked, and knows of the visit", () => Playmates.Manager.IsSentRequest("Nonno") && User("Nonno").ViewedUsers == Me.ID);

        Step("take it back", () => Tap("Take back"));
        Expect("he can be asked again", () => Says("Add friend"));
    }
}

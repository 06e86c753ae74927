namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>The playmates in the player's own profile.</summary>
public sealed class FriendsScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        OpenProfile(Me).Page.Tabs![1].Press();

        Step("accept Kenji", () => Tap("Accept Kenji"));
        Expect("he is the fifth friend, and no request is left", () => Says("5/100") && !Says("Friend requests"));
    }
}

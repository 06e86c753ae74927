/*
 * Opens the player's profile at its second tab, accepts Kenji's request there, and checks the
 * friend count and the missing request heading.
 */
namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>The playmates in the player's own profile.</summary>
public sealed class FriendsScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        const int playmatesTab = 1;
        OpenProfile(Me).Page.Tabs![playmatesTab].Press();

        Step("accept Kenji", () => Tap("Accept Kenji"));
        Expect("he is the fifth friend, and no request is left", () => Says("5/100") && !Says("Friend requests"));
    }
}

/*
 * Checks that the short profile masks the player id: Marcus appears as its first five letters and
 * seven asterisks.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>A player's short profile.</summary>
public sealed class UserInfoScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        Ui.Open(new AboutUserPopup(Community, User("Marcus")));
        Expect("only five letters of the id are shown", () => Says("Player ID: Marcu*******"));
    }
}

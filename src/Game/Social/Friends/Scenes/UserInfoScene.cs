using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>A player's short profile.</summary>
public sealed class UserInfoScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        Ui.Open(new AboutUserPopup(Community, User("Marcus")));
        Expect("a long id is cut", () => Says("Player ID: Marcu*******"));
    }
}

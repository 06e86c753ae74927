/*
 * Checks that answering No closes the sign-out question and leaves the player signed in, with a
 * player id still set.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>The question before signing out.</summary>
public sealed class SignOutScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        var popup = Ui.Open(new ExitPopup(Community));

        Step("say no", () => Tap("No"));
        Expect("the player stays signed in", () => !popup.IsOpen && Social.PlayerId is not null);
    }
}

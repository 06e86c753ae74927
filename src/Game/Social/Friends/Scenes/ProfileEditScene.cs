/*
 * Checks that a locked avatar is refused with a toast, and that saving then stores the one chosen
 * before it.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>Choosing a name and a face.</summary>
public sealed class ProfileEditScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        // Below the 50 that Avatar 10 needs, so that the tap on it is refused.
        Game.SPrefs.SetInt(DBKeys.Level, 47);
        Ui.Open(new EditProfilePopup(Community));

        Step("choose another avatar", () => Tap("Avatar 9"));
        Step("try a locked one", () => Tap("Avatar 10"));
        Expect("a toast names the level that unlocks it", () => Says("It will be unlocked at level 50"));

        Step("save", () => Tap("Save"));
        Expect("the player's record has the other avatar", () => Me.AvtarPic == 9);
    }
}

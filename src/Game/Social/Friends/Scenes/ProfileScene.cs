using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>The player's own profile.</summary>
public sealed class ProfileScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        // The visitors, from the earliest to the latest. Greta's second visit, the empty entry and the player's own visit don't count.
        Me.ViewedUsers = $"Greta,Nonno,,Greta,{Me.ID},Priya";
        OpenProfile(Me);

        Step("look who was here", () => Tap("Visitors"));
        Expect("each once, the latest first", () =>
            Ui.Bubble.Tree().OfType<ProfilePictureController>().Select(picture => picture.userDetail!.ID)
                .SequenceEqual(["Priya", "Nonno", "Greta"]));
        Step("wait", () => AdvanceTime(2));
        Expect("the bubble has gone by itself", () => !Ui.Bubble.IsShown);
    }
}

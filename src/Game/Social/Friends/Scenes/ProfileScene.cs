using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>The player's own profile.</summary>
public sealed class ProfileScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        // The earliest visit comes first. Greta came twice, and only her first visit counts.
        Me.ViewedUsers = $"Greta,Nonno,,Greta,{Me.ID},Priya";
        OpenProfile(Me);

        Step("look who was here", () => Tap("Visitors"));
        Expect("each once, the latest first", () =>
            Ui.Bubble.Tree().OfType<ProfilePictureController>().Select(picture => picture.userDetail!.ID)
                .SequenceEqual(["Priya", "Nonno", "Greta"]));
        Step("wait", () => PassTime(2));
        Expect("the bubble has gone by itself", () => !Ui.Bubble.IsShown);
    }
}

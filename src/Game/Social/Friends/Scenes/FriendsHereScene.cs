using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>The friends at a level and at a room.</summary>
public sealed class FriendsHereScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends("Olga", "Tom", "Ines", "Bo");
        // With these four, the player has eight friends. Only Priya is at level 287.
        // Friends are shown only at the last room that they have finished. For all eight, that is the second.
        Ui.Open(new Dialog(Ui, Ui.Texts["Friends/Playmates"])).Content.Put(
            UserDisplayer.ShowFriendsOnLevels(Playmates, level: 287),
            UserDisplayer.ShowFriendsOnTrucks(Playmates, index: 0),
            UserDisplayer.ShowFriendsOnTrucks(Playmates, index: 1));

        Step("show all friends at the room", () => Tap("More friends"));
        Expect("one friend at the level and eight at the room are shown", () => Seen().OfType<ProfilePictureController>().Count() == 9);
        Step("drag their pictures along", () => Drag(Strip(), -600, 0));
        Expect("the last picture is reached", () => Strip() is { End: > 0 } strip && strip.Offset >= strip.End);
        Step("press beside the pictures", () => Click(Seen().OfType<Ribbon>().Single()));
        Expect("they fold up", () => Seen().OfType<ProfilePictureController>().Count() == 2);
        Step("press the first friend at the room", () => Click(Seen().OfType<ProfilePictureController>().Last()));
        Expect("all are shown again", () => Seen().OfType<ProfilePictureController>().Count() == 9);

        ScrollView Strip() => Seen().OfType<ScrollView>().Single();
    }
}

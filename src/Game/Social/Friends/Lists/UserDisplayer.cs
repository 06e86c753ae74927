using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Friends;

/// <summary>The friends who are at a level or a room: the first one's picture, and the others behind a button.</summary>
public sealed class UserDisplayer : Row
{
    private const int Slots = 5;
    private const float PictureSize = 92;

    private readonly List<ProfilePictureController> usersObjects;
    private readonly Button expandButton;
    private readonly Button closeButton;

    private UserDisplayer(Community community, List<LBUserDetail> friends, Words? caption) : base(Gap.Tiny)
    {
        var ui = community.Ui;
        (Fill, Border, Corner, Padding, Clock) = (Colour.Of("#fbe6c8"), Colour.Of("#e6bd86"), 32, new(10, Gap.Tiny), ui.Stage.Clocks.Real);
        usersObjects = [.. friends.Take(Slots).Select((friend, slot) =>
            new ProfilePictureController(community, friend, PictureSize) { Name = friend.DisplayName, IsVisible = slot == 0 })];
        expandButton = new(ui.Art["ui/ButtonRound"]) { Name = "More friends", Size = new(76), IsVisible = friends.Count > 1 };
        expandButton.Content.Add(ui.Heading($"+{usersObjects.Count - 1}", TypeSize.Small, Theme.Blue));
        expandButton.Pressed += () => Expand(true);
        closeButton = ui.RoundButton("Fewer friends", "people/Cross", () => Expand(false), Tint.Red, 76);
        closeButton.IsVisible = false;
        Put([caption is null ? null : new Row(0, ui.OneLine(caption, TypeSize.Tiny + 2, Ink.Caramel)) { Padding = new(Gap.Small, 0) },
            .. usersObjects, expandButton, closeButton]);
    }

    /// <summary>Null when there are none.</summary>
    public static UserDisplayer? ShowFriendsOnLevels(Playmates playmates, int level) =>
        Of(playmates, friend => friend.ReachLevel == level, playmates.Ui.Texts["Friends/AlsoHere"]);

    /// <summary>Those who have got as far as finishing this room. Null when there are none.</summary>
    /// <param name="index">From 0.</param>
    public static UserDisplayer? ShowFriendsOnTrucks(Playmates playmates, int index) =>
        Of(playmates, friend => friend.AreaCompleted == index + 1, null);

    private static UserDisplayer? Of(Playmates playmates, Predicate<LBUserDetail> isHere, Words? caption) =>
        playmates.Manager.GetMyFriends.FindAll(isHere) is [_, ..] friends ? new(playmates.Community, friends, caption) : null;

    private void Expand(bool isOpen)
    {
        (expandButton.IsVisible, closeButton.IsVisible) = (!isOpen, isOpen);
        foreach (var (number, picture) in usersObjects.Skip(1).Index())
        {
            if (isOpen) (picture.IsVisible, picture.Scale) = (true, 0);
            picture.Begin().Wait(0.1 * number).Then().Grow(isOpen ? 1 : 0, 0.2, AutoEase.QuadOut)
                .Then(() => picture.IsVisible = closeButton.IsVisible);
        }
    }
}

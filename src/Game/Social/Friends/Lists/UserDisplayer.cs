using System.Numerics;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Friends;

/// <summary>
/// The friends at a level or a room: the picture of the first, and a button that shows the others. Hidden if there are none.
/// </summary>
public sealed class UserDisplayer : Row
{
    private const int MaxVisiblePictures = 5;
    private const float PictureSize = 92;

    private List<ProfilePictureController> usersObjects = [];
    private ScrollView others = null!;
    private Button expandButton = null!;
    private Button closeButton = null!;
    private Button firstPictureButton = null!;

    private UserDisplayer(Playmates playmates, Predicate<LBUserDetail> isHere, Words? caption) : base(Gap.Tiny)
    {
        Fill = Colour.Of("#fbe6c8");
        Border = Colour.Of("#e6bd86");
        Corner = 32;
        Padding = new(10, Gap.Tiny);
        Clock = playmates.Ui.Stage.Clocks.Real;
        playmates.Follow(this, () => playmates.StateOf(Here()), () => SetUserDetails(playmates.Community, Here(), caption));
        playmates.Ui.Input.Touched += ClickedOnOutSideExpand;
        Life.AtEnd(() => playmates.Ui.Input.Touched -= ClickedOnOutSideExpand);

        List<LBUserDetail> Here() => playmates.Manager.GetMyFriends.FindAll(isHere);
    }

    public static UserDisplayer ShowFriendsOnLevels(Playmates playmates, int level) =>
        new(playmates, friend => friend.ReachLevel == level, playmates.Ui.Texts["Friends/AlsoHere"]);

    /// <summary>Shows the friends whose last finished room is this one.</summary>
    /// <param name="index">The number of the room, from 0.</param>
    public static UserDisplayer ShowFriendsOnTrucks(Playmates playmates, int index) =>
        new(playmates, friend => friend.AreaCompleted == index + 1, caption: null);

    private void SetUserDetails(Community community, List<LBUserDetail> userDetailList, Words? caption)
    {
        IsVisible = userDetailList.Count > 0;
        if (userDetailList.Count == 0) return;
        var ui = community.Ui;
        usersObjects = [.. userDetailList.Select(friend =>
            new ProfilePictureController(community, friend, PictureSize) { Name = friend.DisplayName })];

        var row = new Row(Gap.Tiny, [.. usersObjects.Skip(1)]);
        var maxWidth = (MaxVisiblePictures - 1) * (PictureSize + Gap.Tiny);
        others = new(row)
        {
            IsHorizontal = true,
            IsVisible = false,
            // The last picture is cut off, which shows that there are more friends.
            Size = new(row.Width > maxWidth ? maxWidth - PictureSize / 2 : row.Width, PictureSize),
        };

        expandButton = new(ui.Art["ui/ButtonRound"]) { Name = "More friends", Size = new(76), IsVisible = usersObjects.Count > 1 };
        expandButton.Content.Add(ui.Heading($"+{usersObjects.Count - 1}", TypeSize.Small, Theme.Blue));
        expandButton.Pressed += () => SetExpanded(true);
        // While the row is folded, a press on the first picture shows the other friends instead of a profile.
        firstPictureButton =
            usersObjects[0].Add(new BareButton(ui.Art) { Name = "Friends here", Size = new(PictureSize), Pivot = TopLeft });
        firstPictureButton.IsVisible = usersObjects.Count > 1;
        firstPictureButton.Pressed += () => SetExpanded(true);

        closeButton = ui.RoundButton("Fewer friends", "people/Cross", () => SetExpanded(false), Tint.Red, 76);
        closeButton.IsVisible = false;
        var captionLine =
            caption is null ? null : new Row(Gap.None, ui.OneLine(caption, TypeSize.Tiny + 2, Ink.Caramel)) { Padding = new(Gap.Small, 0) };
        Refill([captionLine, usersObjects[0], others, expandButton, closeButton]);
    }

    private void ClickedOnOutSideExpand(Vector2 place)
    {
        if (closeButton is { IsVisible: true } && !Covers(place)) SetExpanded(false);
    }

    private void SetExpanded(bool isExpanded)
    {
        expandButton.IsVisible = !isExpanded;
        firstPictureButton.IsVisible = !isExpanded;
        closeButton.IsVisible = isExpanded;
        if (isExpanded)
        {
            others.IsVisible = true;
            others.Offset = 0;
        }
        foreach (var (number, picture) in usersObjects.Skip(1).Index())
        {
            if (isExpanded) picture.Scale = 0;
            var delay = isExpanded ? 0.1 * Math.Min(number, MaxVisiblePictures) : 0;
            // By the end of the motion, the row may have been folded or unfolded again. Only an unfolded row shows the close button.
            picture.Begin().Wait(delay).Then().Grow(isExpanded ? 1 : 0, 0.2, AutoEase.QuadOut)
                .Then(() => others.IsVisible = closeButton.IsVisible);
        }
    }
}

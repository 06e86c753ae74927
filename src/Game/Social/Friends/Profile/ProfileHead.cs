/*
 * Builds the top of a profile panel: a photo that stays for the life of the node, and lines of
 * text that are rebuilt when the player's data change. Playmates.Follow rebuilds the lines after
 * comparing a text of what they show. The comparison of ids in the constructor decides whether the
 * edit button and the visitors appear. Pressing the photo or the edit button leads to
 * OnPhotoEditButtonClick, and pressing the visitors loads their records before ViewsClick shows
 * them in a bubble.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Friends;

/// <summary>
/// The head of a profile: picture, name, level and id. The player's own profile also has an edit button and the visitors.
/// </summary>
public sealed class ProfileHead : Node
{
    /// <summary>
    /// Limits the pictures in the bubble. The button still shows the full count.
    /// </summary>
    private const int MaxVisitorsShown = 8;

    private Ui Ui => community.Ui;

    private readonly Community community;
    private readonly LBUserDetail user;

    public ProfileHead(Playmates playmates, LBUserDetail user)
    {
        community = playmates.Community;
        this.user = user;
        Pivot = TopLeft;
        Clock = playmates.Ui.Stage.Clocks.Real;
        var isMe = user.ID == playmates.Social.PlayerId;
        var photo = Add(new BareButton(Ui.Art) { Name = "Photo", Size = new(310), Place = new(228, 296) });
        photo.Pressed += OnPhotoEditButtonClick;
        var picture = photo.Content.Add(isMe ? new ProfilePictureController(community, 310) : new(community, user, 310));
        picture.IsSolid = false;
        // The start of the growth on the next line, which ends at the full scale of 1.
        picture.Scale = 0.6f;
        picture.Begin().Wait(0.08).Then().Grow(1, 0.35, AutoEase.BackOut);
        if (isMe) Add(Ui.RoundButton("Edit profile", "people/Edit", OnPhotoEditButtonClick, Tint.Green, 104)).Place = new(346, 420);

        var lines = Add(new Column(Gap.Tiny) { Align = Align.Left, Pivot = new(0, 0.5f), Place = new(410, 304), MaxWidth = 640 });
        // StateOf doesn't cover the visitors, so ViewedUsers is added; otherwise a new visit
        // wouldn't update the count. Follow calls "show" at once, so the picture and the lines
        // must exist by now.
        playmates.Follow(this, state: () => playmates.StateOf([user]) + user.ViewedUsers, show: () =>
        {
            // The player's own picture updates itself.
            if (!isMe) picture.SetData(user);
            var playerNameTxt = new UserNameTextUI(community, user, TypeSize.Title, new(Colour.White, Ink.Cocoa))
            { MinFontScale = 0.5f };
            var userIDTxt = Ui.Heading(Ui.Texts["Profile/Id", ("id", user.ID)], TypeSize.Small);
            var levelNumberTxt = new Chip(Ui, "people/Level", Ui.Texts["Level/Number", user.ReachLevel], ChipLook.Sunken, 290);
            // Null leaves the place out of the row, as it does for the visitors on another
            // player's profile.
            var vipObj = user.IsVIP ? Ui.Picture("people/Vip", 120) : null;
            var GenderIconNearName = Ui.GenderMark(user, 64);
            lines.Refill(
                new Row(Gap.Small, playerNameTxt, GenderIconNearName) { Height = 100 },
                new Row(Gap.Small, levelNumberTxt, vipObj, isMe ? UpdateProfileViewUI() : null) { Height = 100 },
                new Row(Gap.Large, userIDTxt, Ui.RoundButton("Copy ID", "people/Copy", CopyIDToClipBoard, size: 96)));
        });
    }

    /// <summary>
    /// Shared by the photo and the edit button. Another player's profile has the photo but no edit
    /// button, so a press there ends in the toast. The open profiles are copied to a list first,
    /// because closing one can change the panels being looped over.
    /// </summary>
    private void OnPhotoEditButtonClick()
    {
        if (user.ID != community.Social.PlayerId)
        {
            Ui.Toast("You Can't Edit Someone else Profile!");
            return;
        }

        // Several profiles may be open, one over another.
        foreach (var profile in Ui.Panels.OfType<Vexo_ProfilePanelController>().ToList()) profile.Close();
        Ui.PopupManager.WhichPopupOn(SelectPopup.EditProfilePopup, isOffOtherPopup: true);
    }

    private void CopyIDToClipBoard()
    {
        Ui.CopyToClipboard(user.ID);
        Ui.Toast("User ID copied");
    }

    /// <summary>A button with the number of visitors. Pressing it shows the latest of them.</summary>
    private BareButton UpdateProfileViewUI()
    {
        // A count of zero is shown as "-".
        var count = ProfileVisits.GetViewsUserList(user).Count;
        var ViewsText = new BareButton(Ui.Art) { Name = "Visitors", Size = new(196, 88) };
        ViewsText.Content.Add(new Chip(Ui, "people/Visitors", count == 0 ? "-" : $"{count}", ChipLook.Sunken));
        ViewsText.Pressed += () => ViewsClick(ViewsText);
        return ViewsText;
    }

    private void ViewsClick(Node ViewsText)
    {
        if (!community.CanActOnline()) return;
        // Takes the end of the list and turns it round: of ten visitors, the tenth comes first and
        // the third last. The list is fixed here, so the loading and the bubble use the same ids.
        var ViewedUserList = ProfileVisits.GetViewsUserList(user).TakeLast(MaxVisitorsShown).Reverse().ToList();
        // The records are loaded first, because OpenViewPopup looks them up in AllUsers. The wait
        // is tied to the button's Life, and a rebuild of the lines replaces that button. The
        // result passed on is ignored.
        community.Social.LoadTeamUsers.LoadUsersData(ViewedUserList).ThenWith(ViewsText.Life, Ui.Game.Log, _ => OpenViewPopup());

        void OpenViewPopup()
        {
            // OfType drops visitors without a record, and deleted players are left out too. The
            // bubble may therefore show fewer pictures than the button's count suggests, or just
            // the message that there are no visitors.
            var visitorProfilePic = ViewedUserList.Select(community.Social.AllUsers.GetUserDetail).OfType<LBUserDetail>()
                .Where(visitor => !visitor.IsDeleted)
                .Select(visitor => new ProfilePictureController(community, visitor, 130) { Name = visitor.DisplayName }).ToList();
            // Hides the bubble when a visitor's picture is pressed.
            foreach (var picture in visitorProfilePic) picture.Pressed += Ui.Bubble.HidePopUp;
            if (visitorProfilePic.Count == 0) Ui.Bubble.ShowMessageAt(Ui.Texts["Profile/NoVisitors"], ViewsText);
            else Ui.Bubble.Show(new Row(Gap.Small, visitorProfilePic) { MaxPerLine = 4 }, ViewsText, entrance: BubbleEntrance.Glance);
        }
    }
}

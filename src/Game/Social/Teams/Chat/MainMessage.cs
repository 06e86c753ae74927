/*
 * Builds the nodes of one chat row and keeps them current. UpdateData stores the message, finds
 * its sender and calls SetMessage only if the look has changed; SetMessage empties the row's state
 * and lets one block method build the nodes for the message's type. While building, the blocks
 * leave two delegates behind: update, which refreshes times, counts and buttons in place, and
 * appear, which plays the entrance. UpdateMessage and Appear only run these delegates, so they do
 * nothing until a message has been shown.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>A row of a chat, reused for one message after another. The player's own messages are on the right.</summary>
public sealed partial class MainMessage : Row
{
    private const float PictureSize = 112;
    private const float NameSize = 36;
    private const float WordSize = 42;
    private const string StartNewColor = "#a05c00", ModifyColor = "#1560b0", JoinColor = "#2f7d18", LeftColor = "#b0263c";

    public MessageTypesClass Message { get; private set; } = new();

    /// <summary>The button Help, Inbox, Yes, Claim or View Team, if the message has one.</summary>
    public TextButton? Btn { get; private set; }

    /// <summary>
    /// Set only for a request to join the team, and null for other messages.
    /// </summary>
    public TextButton? NoBtn { get; private set; }

    private Ui Ui => panel.Ui;

    private Texts Texts => Ui.Texts;

    private SocialData Social => panel.Social;

    private bool IsRightSide => Message.UserID == Social.CurrentUser.User.ID;

    private readonly ChatPanel panel;
    /// <summary>
    /// The sender of Message. UpdateData sets it before the blocks read it for names, pictures,
    /// badges and themes.
    /// </summary>
    private LBUserDetail msgUser = new();

    /// <summary>Everything that the current nodes were created for. If any of it changes, they are created again.</summary>
    private object? shownLook;

    /// <summary>
    /// The blocks and WithTime add to this with +=. SetMessage must clear it before building, or it
    /// would go on changing nodes of the previous message.
    /// </summary>
    private Action? update;
    private Action? appear;

    internal MainMessage(ChatPanel panel) : base(Gap.None)
    {
        this.panel = panel;
        Gravity = Gravity.Top;
    }

    /// <summary>Returns how long ago something happened, such as "1d 1h ago". Below a minute, it says "1s ago" to "59s ago".</summary>
    public static Words GetPassedTime(Texts texts, TimeSpan time)
    {
        // A time of 0 seconds gives "1s", and 59 seconds would give 60 but is clamped to "59s". A
        // negative time, from a message dated later than this device's clock, gives "1s".
        var isUnderOneMinute = time.TotalMinutes < 1;
        var text = isUnderOneMinute
            ? $"{Math.Clamp(time.Seconds + 1, 1, 59)}s"
            : time.GetRemainingTimeString(TimerTextStringType.ShowIndicators);
        return texts["Chat/Ago", ("time", texts.OfTime(text))];
    }

    /// <summary>Shows a message. If it is already shown, its nodes are kept, with everything that moves or is pressed in them.</summary>
    public void UpdateData(MessageTypesClass message)
    {
        // Message must be set first, because CanDeleteMessage and the blocks read it. A sender who
        // isn't in AllUsers gets a simple record made from the id and name in the message.
        Message = message;
        msgUser = Social.AllUsers.GetUserDetail(message.UserID)
            ?? new() { ID = message.UserID, DisplayName = message.Username, AvtarPic = 1 };
        // Helpers and claimers are added to these texts while the row is shown. Leaving the text
        // out of the look means that a request going from one helper to two keeps its meter, and
        // update reads the new text.
        var hasChangingText = message.Messagetype is MessageType.RequestingHeartType or MessageType.RiveZuraType;
        // Tuples compare by value, and shownLook starts as null, so the first message is always
        // built. Whatever a block reads only while building belongs in here, or a change of it
        // won't be seen.
        var look = (message.UserID, message.Messagetime, message.Messagetype, hasChangingText ? "" : message.Message, CanDeleteMessage,
            (msgUser.DisplayName, msgUser.IsVIP, msgUser.IsPurchasedRiveZura, msgUser.AvtarPic, msgUser.AvtarFrame));
        if (!look.Equals(shownLook)) SetMessage();
        shownLook = look;
        // This must follow SetMessage: new time labels start empty, and new buttons get their
        // words and state only from update.
        UpdateMessage();
    }

    /// <summary>Updates the message's time, count and button.</summary>
    public void UpdateMessage() => update?.Invoke();

    /// <summary>Plays the entrance of a new message.</summary>
    public void Appear() => appear?.Invoke();

    private void SetMessage()
    {
        update = null;
        appear = null;
        Btn = null;
        NoBtn = null;
        // SetMsgBox changes both values for bubbles, so they are set back here for the notices and
        // cards, which stay in the middle.
        Align = Align.Middle;
        Padding = new(0, 10);
        Refill();
        // A type without a case leaves the row without a block. So does a gift when the panel has
        // no team, since its block needs the TeamChat to claim from.
        switch (Message.Messagetype)
        {
            case MessageType.StartNewTeamType: StartNewTeamBlock("has started a new Team", isBlue: false); break;
            case MessageType.PromoteType: StartNewTeamBlock("has been promoted by the Leader", isBlue: false); break;
            case MessageType.ModifyTeamType: StartNewTeamBlock("has modified the Team", isBlue: true); break;
            case MessageType.DemoteType: StartNewTeamBlock("has been demoted by the Leader", isBlue: true); break;
            case MessageType.JoinedTeamType: JoinedTeamBlock(hasJoined: true); break;
            case MessageType.LeaveType: JoinedTeamBlock(hasJoined: false); break;
            case MessageType.ChatType: ChatTypeBlock(Words.Plain(Message.Message)); break;
            case MessageType.EmojiType: EmojiTypeBlock(); break;
            case MessageType.RequestingHeartType: RequestingHeartTypeBlock(); break;
            case MessageType.RequestToJoinTeamType: RequestToJoinedTeamBlock(); break;
            case MessageType.RiveZuraType when panel.Team is { } team: RiveZuraTypeBlock(team); break;
            case MessageType.RequestInviteToJoinTeam: RequestInviteToTeamBlock(); break;
        }
    }

    /// <summary>Adds a notice about a new team, its settings, or a member's role.</summary>
    private void StartNewTeamBlock(string what, bool isBlue)
    {
        if (isBlue) AddNotice(what, "Change", ModifyColor);
        else AddNotice(what, "Start", StartNewColor);
    }

    /// <summary>Adds a notice about a player who has joined or left the team.</summary>
    private void JoinedTeamBlock(bool hasJoined)
    {
        if (hasJoined) AddNotice("has joined the Team", "Join", JoinColor);
        else AddNotice("left the Team", "Leave", LeftColor);
    }

    /// <summary>
    /// The look completes the name of the picture, so "Join" gives "people/NoticeJoin". The words
    /// are looked up in Texts, but the player's name is used as it is.
    /// </summary>
    private void AddNotice(string what, string look, string ink)
    {
        var name = Ui.Text(Words.Plain(msgUser.DisplayName), NameSize);
        name.Wraps = false;
        name.MinFontScale = 0.8f;

        var words = Ui.Text(Texts[what], NameSize);
        words.Wraps = false;
        words.Colour = Colour.Of(ink);
        AddPlate(new Row(Gap.Tiny, name, words) { Ground = Ui.Art[$"people/Notice{look}"], Height = 64, Padding = new(50, 0, 50, 2) });
    }

    /// <summary>
    /// Returns the bubble so that an invitation can add its team and button below the words.
    /// </summary>
    private MsgBlockAnim ChatTypeBlock(Words words)
    {
        var msgBlock = SetMsgBox(IsRightSide ? "Own" : "Other");
        var timeTextbox = msgBlock.Add(WithTime(Ui.Caption("", TypeSize.Tiny + 1)));
        timeTextbox.Floats = true;
        timeTextbox.Anchor = new(1, 0);
        timeTextbox.Pivot = new(1, 0);
        // The label is held by its top right corner. The padding is wider on the side of the tail,
        // so the offset is -70 in the player's own bubble (60 + 10) and -54 in others (44 + 10).
        timeTextbox.Place = new(-msgBlock.Padding.Right - 10, 28);
        // The space that the time may need is kept free, so that the bubble keeps its size while the time changes.
        msgBlock.Put(SenderLine(IsRightSide ? "#2f7d18" : "#12808f", roomBeside: 230), Ui.Text(words, WordSize, Align.Left));
        return msgBlock;
    }

    private void EmojiTypeBlock()
    {
        // An emoji message carries the emoji's number as its text.
        var emojiImg = Ui.Picture(Social.teamModuleScriptable.Emoji(Message.Message.ParseOrDefault()), 200);
        var name = SenderName(NameSize - 2, Colour.White, panel.Theme.Rim);
        var about = new Column(Gap.None, new Row(Gap.Tiny, name, VipBadge()), WithTime(Ui.Heading("", TypeSize.Tiny, panel.Theme)))
        {
            Align = IsRightSide ? Align.Right : Align.Left,
            Padding = new(0, Gap.Small),
            MinSize = new(220, 0),
            MaxWidth = 420,
        };
        // The order is mirrored so that the emoji is next to the sender's picture on either side.
        SetMsgBox(look: null).Add(new Row(Gap.Medium, IsRightSide ? [about, emojiImg] : [emojiImg, about])
        {
            Gravity = Gravity.Top,
            Padding = new(30, 4),
        });
        // This replaces the entrance that SetMsgBox has just set, so it must come after that call.
        // The growth takes 0.4 seconds and the wobble 0.46, and they end at scale 1 and turn 0.
        appear = () =>
        {
            emojiImg.Scale = 0;
            emojiImg.Turn = 14;
            emojiImg.Begin().GrowThrough([(1.25f, 0.16), (0.94f, 0.12), (1, 0.12)]);
            emojiImg.RotateTo(-10, 0.18).Then().RotateTo(6, 0.14).Then().RotateTo(0, 0.14);
        };
    }

    private void RequestingHeartTypeBlock()
    {
        var msgBlock = SetMsgBox(IsRightSide ? "LifeOwn" : "Life");
        var width = msgBlock.MaxWidth - 20;
        msgBlock.Width = width;
        const float heartAndButtonWidth = 410;
        // The button floats and so takes no space in the column. The bar therefore leaves it room:
        // with a width of 900 it gets 900 - 60 - 44 - 410 = 386.
        var meter = new HeartMeter(Ui, barWidth: width - MsgBlockAnim.TailSide - MsgBlockAnim.FarSide - heartAndButtonWidth);
        var button = IsRightSide
            ? Ui.SmallButton(Texts["Lives/Inbox"], InboxBtnClick, Tint.Blue, 246)
            : Ui.SmallButton(Texts["Help"], () => HelpBtnClick(meter), width: 246);

        button.Floats = true;
        button.Height = 106;
        button.Anchor = new(1, 0.5f);
        button.X = -msgBlock.Padding.Right - 118;
        msgBlock.Put(SenderLine("#b02566", roomBeside: 270), meter, button);
        Btn = button;

        // The first update shows the count without animation, as does an update while the row is
        // off the stage. Later ones let the meter move.
        var isFirst = true;
        update += () =>
        {
            var request = ChatHandler.GetHeartCountFromStringFormat(Message.Message);
            meter.Show(request, isAtOnce: isFirst || !IsOnStage);
            isFirst = false;
            // The player's own request has the Inbox button, whose words and state don't depend on
            // the helpers.
            if (IsRightSide) return;
            // A help that is still being sent counts as sent, so the button can't be pressed
            // twice. "Full" comes before "Sent": at 5 of 5 it says "Full" even to someone who has
            // helped today.
            var isSent = request.HasHelpedToday(Social.CurrentUser.User.ID, Ui.Game.Calendar.Now) || panel.IsBusyWith(Message);
            button.Words = Texts[request.IsFull ? "Full" : isSent ? "Sent" : "Help"];
            button.IsEnabled = !request.IsFull && !isSent;
        };
    }

    private void RequestToJoinedTeamBlock()
    {
        NoBtn = Ui.SmallButton(Texts["Button/No"], RequestToJoinNoClick, Tint.Red, 176);
        Btn = Ui.SmallButton(Texts["Button/Yes"], RequestToJoinYesClick, width: 176);
        AddCard(new ProfilePictureController(panel.Community, msgUser, 96), Texts["wants to joined the Team"], NoBtn, Btn);
        // Both buttons are disabled while either answer is on its way, so that a request can't be
        // accepted and refused at once. SetMessage clears the two properties together with update,
        // so they aren't null here.
        update += () =>
        {
            var isBusy = panel.IsBusyWith(Message);
            NoBtn.IsEnabled = !isBusy;
            Btn.IsEnabled = !isBusy;
        };
    }

    private void RiveZuraTypeBlock(TeamChat team)
    {
        var ClaimBtn = Ui.SmallButton(Texts["Claim"], () => ClaimRiveZuraClick(team), width: 246);
        Btn = ClaimBtn;
        // AmountOf limits the coins to 1 up to the team's GiftCoins, so a text that names 5000
        // shows 100 if GiftCoins is 100.
        AddCard(new RewardCell(Ui, new(RewardTypes.Coin, team.AmountOf(Message)), 104), Texts["Chat/Gift"], ClaimBtn);
        update += () =>
        {
            // A running claim already shows as "Claimed". If it fails, the next update brings
            // "Claim" back.
            var isClaimed = team.IsClaimed(Message) || panel.IsBusyWith(Message);
            ClaimBtn.Words = Texts[isClaimed ? "Claimed" : "Claim"];
            ClaimBtn.IsEnabled = !isClaimed;
        };
    }

    private void RequestInviteToTeamBlock()
    {
        // The message's text is the id of the inviting team. ChatMessageContentSetter lets an
        // invitation through only once that team is loaded.
        if (Social.AllTeams.GetTeamDetail(Message.Message) is not { } team) return;
        var msgBlock = ChatTypeBlock(Texts["Team {0} is looking for members.", ("0", team.TeamName)]);
        var promise = Ui.Text(Texts["Get free Life here."], TypeSize.Small, Align.Left);
        promise.FillsWidth = true;
        Btn = Ui.SmallButton(Texts["Chat/ViewTeam"], OnButtonClick_ViewTeam, Tint.Blue, 280);
        msgBlock.Add(new Row(Gap.Small, panel.Community.Badge(team, 112), promise, Btn)
        {
            FillsWidth = true,
            Padding = new(0, Gap.Small, 0, 0),
        });
    }

    /// <summary>Adds the bubble and the sender's picture.</summary>
    /// <param name="look">Null for a sticker, which has no bubble.</param>
    private MsgBlockAnim SetMsgBox(string? look)
    {
        if (look is not null) look = Vexo_ChatThemeAssigner.ApplyTheme(msgUser, look, IsRightSide);
        // The picture stands beside the bubble, so its width is taken off the widest bubble.
        var msgBlock = new MsgBlockAnim(Ui.Art, look, IsRightSide) { MaxWidth = panel.RowWidth - PictureSize };
        var pictureController = new ProfilePictureController(panel.Community, msgUser, PictureSize);
        var picture = new Column(Gap.None, pictureController) { Padding = new(0, 10) };

        Align = IsRightSide ? Align.Right : Align.Left;
        Padding = 0;
        appear = msgBlock.Appear;
        Put(IsRightSide ? [msgBlock, picture] : [picture, msgBlock]);
        // The delete offer is attached only while building, which is why CanDeleteMessage is part
        // of the look.
        if (CanDeleteMessage) OfferDeleting(msgBlock);
        return msgBlock;
    }

    /// <summary>
    /// The room is padding on the right of the name, where the floating time or button lies.
    /// </summary>
    private Row SenderLine(string ink, float roomBeside) =>
        new(Gap.Tiny, SenderName(NameSize, Colour.Of(ink)), VipBadge()) { Padding = new(0, 0, roomBeside, 4) };

    private UserNameTextUI SenderName(float size, Colour ink, Colour? rim = null)
    {
        var playernameTextbox = new UserNameTextUI(panel.Community, msgUser, size, rim is null ? new(ink) : new(ink, rim.Value));
        // The name is replaced after construction, and the id stays the player's own.
        if (IsRightSide) playernameTextbox.SetUserName(Texts["You"], msgUser.ID);
        return playernameTextbox;
    }

    private Sprite? VipBadge() => Vexo_ChatThemeAssigner.Badge(Ui, msgUser);

    /// <summary>Makes a label show how long ago the message was sent.</summary>
    private Label WithTime(Label label)
    {
        label.Wraps = false;
        // The label is empty until the first update. Each update subtracts the message's time,
        // stored in seconds, from the calendar's current time.
        update += () => label.Words = GetPassedTime(Texts, Ui.Game.Calendar.Now - TimeUtils.SecondsToDateTime(Message.Messagetime));
        return label;
    }

    private void AddCard(Node picture, Words what, params IEnumerable<Node> buttons)
    {
        // The sentence starts with the name, so even the player's own card shows their name instead of "You".
        var name = new UserNameTextUI(panel.Community, msgUser, WordSize + 2, new(Ink.Cocoa));
        var words = new Column(Gap.None, name, Ui.Caption(what, NameSize - 2, Align.Left))
        {
            Align = Align.Left,
            FillsWidth = true,
        };
        var card = Ui.Card([picture, words, .. buttons]);
        card.Ground = Ui.Art["ui/RowGold"];
        card.Spacing = Gap.Small;
        AddPlate(card);
    }

    /// <summary>Adds the row's only node, and sets its entrance.</summary>
    private void AddPlate(Node plate)
    {
        Add(plate);
        // The plate is made small and transparent only when Appear is called, so a row that is
        // shown without an entrance is complete from the start.
        appear = () =>
        {
            plate.Scale = 0.7f;
            plate.Opacity = 0;
            plate.Grow(1, 0.25, AutoEase.BackOut).FadeIn(0.1);
        };
    }
}

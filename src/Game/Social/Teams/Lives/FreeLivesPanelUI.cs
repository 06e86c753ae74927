/*
 * Shows the waiting lives as rows, and a view that depends on the player's situation when there
 * are none. SetMails is the single point of refresh: it updates the counter, then the rows, then
 * lets DecideView choose the empty view. Collecting a life starts DestroyMail, which animates the
 * row away. While any row is leaving, leavingRows holds back changes to the list, and the end of
 * the last animation runs SetMails again to catch up.
 */
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>The inbox with the lives that wait for the player. While the inbox is empty, it shows how to get lives.</summary>
public sealed class FreeLivesPanelUI : Dialog
{
    private const double SecondsToLeave = 0.4;

    public Vexo_VerticleRecyclableScrollView<Column, ReceivedLife> List { get; }

    private readonly Community community;
    private readonly LifeSendGetManager inbox;
    private readonly Chip TotalMailText;
    /// <summary>
    /// The key of the empty view now in place. It starts as "", which matches no case, so the first
    /// DecideView always makes a view.
    /// </summary>
    private string state = "";
    /// <summary>
    /// The number of rows still being animated away. It is a count and not a flag because a second
    /// life can be collected before the first row is gone.
    /// </summary>
    private int leavingRows;

    public FreeLivesPanelUI(Community community, LifeSendGetManager inbox)
        : base(community.Ui, community.Ui.Texts["FreeLives/Title"], width: 950)
    {
        this.community = community;
        this.inbox = inbox;
        SetFigure("people/LivesBasket", hiddenHeight: -10);
        TotalMailText = new(Ui, "rewards/Life", "", ChipLook.Sunken);
        List = Ui.List<ReceivedLife>(SetMail);

        var well = Ui.Well(Theme, List);
        well.Height = 886;
        Content.Spacing = Gap.Tiny;
        Content.Padding = new(48, 84, 48, 58);
        Content.Put(
            new Row(Gap.Small, Ui.Caption(Texts["FreeLives/Waiting"], TypeSize.Body - 2), new Spacer(), TotalMailText)
            {
                FillsWidth = true,
                Padding = new(Gap.Small, 0),
            },
            well);

        inbox.UpdateLives();
        Ui.Follow(this, SetMails);
    }

    private void SetMails()
    {
        var lifeCanCollect = inbox.Lives;
        SetLivesRequestCounter(lifeCanCollect.Count);
        // The counter above is already right, but the list still holds the leaving rows. Replacing
        // its items now would disturb their animation, so this waits until the count is back at 0.
        if (leavingRows > 0) return;
        // Items are assigned only when the lives or their order differ, so a refresh without news
        // leaves the rows alone.
        if (!lifeCanCollect.SequenceEqual(List.Items)) List.Items = lifeCanCollect;
        DecideView();
    }

    private void DecideView()
    {
        var social = community.Social;
        var previous = state;
        var level = SceneController.teamModuleUnlockLevel;
        // The first match wins, so the order matters. A player in a team gets "Ask" whatever their
        // level; the level only separates "Early" from "NoTeam" for those without a team.
        // "Waiting" needs both unloaded mails and a reachable service, otherwise the later cases
        // apply.
        state = social.APIHandler.IsCommingSoon ? "Soon"
            : social.PlayerId is null ? "SignIn"
            : Ui.Game.InternetConnection.IsInternetOff ? "Offline"
            : !social.LifeReqSendGetFunctionality.IsMailsLoaded && social.IsInReach ? "Waiting"
            : social.CurrentUser.User.TeamID != "" ? "Ask"
            : Ui.Game.MyDB.CurrentLevel < level ? "Early"
            : "NoTeam";
        if (state == previous) return;

        // The field must already hold the new state here, since EmptyWithButton builds its text
        // keys from it, such as "FreeLives/NoTeam/Go". "Ask" has no case of its own and takes the
        // last one, which leads to the chat.
        List.Empty = state switch
        {
            "Soon" => StateView.Empty(Ui, Texts["Home/Soon"], Texts["Home/SoonText"]),
            "Early" => StateView.Empty(Ui, Texts["FreeLives/Empty"], Texts["FreeLives/Early", ("level", level)]),
            "SignIn" => EmptyWithButton("people/SignInBook", () => community.App.Enter(Door.SignIn)),
            "Offline" => StateView.Offline(Ui),
            "Waiting" => StateView.Waiting(Ui),
            "NoTeam" => EmptyWithButton("people/TeamCooks", () => ToTeams(SelectPopup.CreateTeamPopup)),
            _ => EmptyWithButton("people/TeamCooks", () => ToTeams(SelectPopup.ChatPopup)),
        };

        StateView EmptyWithButton(string picture, Action press)
        {
            // A picture more than twice as wide as high gets 620 instead of 340: one of 500 by 200
            // is wide, one of 400 by 200 is not.
            var isWide = Ui.Art[picture].Width > 2 * Ui.Art[picture].Height;
            return new(
                Ui, Ui.Picture(picture, isWide ? 620 : 340),
                Texts["FreeLives/Empty"], Texts[$"FreeLives/{state}"], Ui.Button(Texts[$"FreeLives/{state}/Go"], press, Tint.Green, 500));
        }
    }

    // The inbox can also be opened from a level's lives panel, but the teams only at home.
    private void ToTeams(SelectPopup popup)
    {
        var isAtHome = community.App.Scene.Kind == MyScenes.LevelScene;
        if (!isAtHome) Ui.Toast("FreeLives/AtHome");
        else Ui.PopupManager.WhichPopupOn(popup, isOffOtherPopup: true);
    }

    private CollectableLifeMessage SetMail(ReceivedLife life)
    {
        var userNameText = inbox.NameOf(life) is { } known ? Words.Plain(known)
            : Texts[life.Source == HeartHelpSourceChat.GLOBAL_CHAT ? "Global Friend" : "PlayMate"];
        // A time ahead of the present is cut to now, so the row never shows a future date.
        var day = TimeUtils.SecondsToLocalDateTime(Math.Min(life.Time, community.Social.Now));
        var DateTimeText = Texts["FreeLives/Date", ("day", $"{day.Day:00}"), ("month", $"{day.Month:00}"), ("year", day.Year)];
        // The row gets functions instead of values, so whether the life is still waiting is looked
        // up in the inbox at the moment of asking.
        var row = new CollectableLifeMessage(
            Ui, userNameText, DateTimeText,
            isWaiting: () => inbox.Lives.Contains(life), removeFromInbox: () => inbox.RemoveLifeRequest(life));
        row.Collected += () => DestroyMail(row);
        return row;
    }

    /// <summary>Slides the row out, and then closes the gap.</summary>
    private void DestroyMail(CollectableLifeMessage row)
    {
        // Must come before SetMails, which then only lowers the counter and leaves this row in the
        // list.
        leavingRows++;
        SetMails();

        // Setting the sizes to their current values fixes them: from now on, they don't follow the content.
        var card = row.Children[0];
        var height = row.Height;
        row.Height = height;
        // The card is taken out of the layout so that the row can shrink without squeezing it.
        card.Floats = true;
        card.Width = card.Width;
        row.HidesOverflow = true;

        // The card slides from 0.12 to 0.4 seconds. The row starts to close at 0.3, slightly
        // before the card is gone, and is done at 0.5, when the callback below refreshes the list.
        // Changing SecondsToLeave shifts all three together.
        card.Begin().Wait(0.12).Then().MoveBy(row.Width, 0, SecondsToLeave - 0.12, AutoEase.BackIn).FadeOut(SecondsToLeave - 0.12);
        // The height shrinks in step with t but stops at 1, so it never reaches zero.
        row.Begin().Wait(SecondsToLeave - 0.1).Then().Change(0.2, t => row.Height = Math.Max(1, height * (1 - (float)t)));
        Clock.After(SecondsToLeave + 0.1, () =>
        {
            leavingRows--;
            SetMails();
        }, Life);
    }

    private void SetLivesRequestCounter(int count) => TotalMailText.Words = $"{count}";
}

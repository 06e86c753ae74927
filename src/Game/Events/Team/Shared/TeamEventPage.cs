using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Team;

/// <summary>
/// The page of a team event, for one period. It updates itself, and closes when the record is gone or belongs to another team.
/// </summary>
public abstract class TeamEventPage : FullPage
{
    private const float BoardTop = 566;

    protected TeamEventStartCheck StartCheck { get; }

    protected Community Community => StartCheck.Community;

    /// <summary>Whether the event still has the record for which the page was opened.</summary>
    protected bool IsCurrent => StartCheck.Rules.Record is { } record && (record.StartDate, record.TeamId) == openedRecord;

    private readonly (long StartDate, string TeamId) openedRecord;

    protected TeamEventPage(TeamEventStartCheck start) : base(start.Community.Ui, start.Shown.Title, start.Look.Theme, start.Look.Header)
    {
        StartCheck = start;
        openedRecord = (start.Rules.Record!.StartDate, start.Rules.Record.TeamId);
        AddHelp(() => start.Shown.OpenHelp());
        start.Rules.Changed.Listen(() =>
        {
            if (!IsCurrent) Close();
            else if (IsOpen) SetUI();
        }, Life);
    }

    /// <summary>Shows the current standings.</summary>
    protected abstract void SetUI();

    protected override void Opened() => StartCheck.Rules.Refresh().Forget(Ui.Game.Log);

    protected override void InAnimation()
    {
        base.InAnimation();
        Page.SettleHead(0.5);
        var sparks = Page.Head.Add(new Particles(Ui.Art, Ui.Game.DiceFor("team event sparkles")));
        Life.Own(sparks.Start(RewardBursts.Twinkles with { Rate = 2, Distance = new(110, 220), Size = new(30, 60) }, Stage.Width / 2, 310));
    }

    protected CountdownChip Countdown() => new(Ui, () => StartCheck.Rules.IsOver ? EndTime.NotRunning : StartCheck.Rules.EndsAt)
    {
        Form = StartCheck.Shown.Face.TimerForm,
    };

    /// <summary>Adds a board below the head's picture, with the countdown on its upper edge, and leaves room for the tabs.</summary>
    protected void SetBoard(string colour, float height, params IEnumerable<Node?> content)
    {
        const float tabsHeight = 136;
        Page.Head.Height = BoardTop + height + tabsHeight;
        var background = new Row(Gap.None) { Size = Page.Head.Size, Pivot = TopLeft, Fill = Colour.Of(colour), Order = -1 };
        Page.Head.Add(background);
        Page.Head.Add(new Row(Gap.Small, content)
        {
            Ground = Ui.Art["ui/PanelSmall"],
            Size = new(Stage.Width - 2 * Gap.Small, height),
            Padding = new(Gap.Medium, Gap.Tiny, Gap.Medium, Gap.Tiny),
            Pivot = TopLeft,
            Place = new(Gap.Small, BoardTop),
        });
        Page.Head.Add(Countdown()).Place = new(Stage.Width / 2, BoardTop);
    }

    /// <param name="prize">Returns a member's prize, by the current standings.</param>
    /// <param name="needsPointsForMedal">Whether members without points get a number instead of a medal, at any rank.</param>
    protected RankedList<TeamTournamentUser> MemberList(Func<TeamTournamentUser, RewardList> prize, bool needsPointsForMedal = false) =>
        new(Ui, Page.Theme, (row, member) =>
        {
            var user = member.UserIn(Community.Social);
            row.HasNoMedal = needsPointsForMedal && member.Gain == 0;
            row.ShowCells(
                new ProfilePictureController(Community, user, PlayerPieces.PictureSize) { IsSolid = false },
                new Column(Gap.None, new UserNameTextUI(Community, user)) { FillsWidth = true, Align = Align.Left },
                Ui.SmallPrize(prize(member)), Points(member.Gain));
        })
        {
            Chosen = member => AboutClick(member.UserIn(Community.Social)),
        };

    protected virtual void AboutClick(LBUserDetail member) => Community.OpenProfile(member);

    /// <summary>Shows the members, with a red line above the first one who has too few points for a reward.</summary>
    protected static void ShowMembers(
        RankedList<TeamTournamentUser> list, TeamRecord record, int requiredPoints, Words notGetingRewardStrip)
    {
        var members = record.GetSortedParticipantUsers();
        list.Show(members, member => member.UserID == record.CurrentUserID,
            (members.FindIndex(member => member.Gain < requiredPoints), notGetingRewardStrip));
    }

    protected static void ShowFromTheTop<T>(RankedList<T> ranking)
    {
        ranking.List.Offset = 0;
        ranking.List.RiseIn();
    }

    protected Chip Points(int count) => new(Ui, StartCheck.Look.Token, Ui.Texts.ToFormat(count), ChipLook.Sunken);

    protected void ShowPayment(Granted? granted) => Ui.Rewards.PlayRewardChestAnimation(granted, isVisibleWatchAd: true);
}

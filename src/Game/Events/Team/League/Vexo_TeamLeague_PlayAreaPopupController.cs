/*
 * Builds the league's page once in the constructor and fills it in SetUI, which reads the league's
 * record again and derives the rank, the reward, both ranked lists and the claim button from it.
 * Opened then plays the entrance, in which the shown rank counts from the last place to the team's
 * real one. SetUI and that count both write through SetRank, so SetUI stops the count first.
 * Claiming has a single path: the button presses the page's cross, and the cross's handler pays if
 * the league is final.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Friends;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Team;

/// <summary>
/// The league's page: the teams, the members of the player's team and, once the league is over, a button to claim the player's share.
/// </summary>
public sealed class Vexo_TeamLeague_PlayAreaPopupController : TeamEventPage
{
    /// <summary>
    /// The same limit that ShareOf checks, so the note in the lists agrees with what is paid.
    /// </summary>
    private const int RequiredPoints = Vexo_TeamLeagueManager.RequiredScore;
    private const string CoinPicture = "rewards/CoinBunch";

    private readonly Vexo_TeamLeagueManager league;
    private readonly RankedList<TeamTournamentTeam> TeamScrollView;
    private readonly RankedList<TeamTournamentUser> MemberScrollView;
    private readonly Sprite TrophyImg;
    private readonly Label trophyRank;
    private readonly Label TeamRankText;
    private readonly Label RewardAmountText;
    private readonly Sprite RewardAmountImg;
    private readonly TextButton ClaimButton;
    private TeamTournamentUsersClass record;
    private Motion? counting;

    public Vexo_TeamLeague_PlayAreaPopupController(TeamEventStartCheck start, Vexo_TeamLeagueManager league) : base(start)
    {
        this.league = league;
        // The league must already have a record when this page is built, because SetUI below reads
        // the rank and the teams from it.
        record = league.Record!;
        Name = "TeamLeague";

        TrophyImg = Ui.Picture("teamevents/LeagueTrophy", 160);
        trophyRank = TrophyImg.Add(Ui.Heading("", TypeSize.Small + 2));
        trophyRank.Anchor = new(0.5f, 0.45f);
        TeamRankText = Ui.Text("", TypeSize.Large);
        RewardAmountText = Ui.Text("", TypeSize.Large);
        RewardAmountImg = Ui.Picture(CoinPicture, 140);

        var divider = new Row(Gap.None) { Size = new(4, 100), Fill = Colour.Of("#e6bd86") };
        SetBoard("#0c2470", height: 214, Fact(TrophyImg, "TeamLeague/YourTeam", TeamRankText), divider,
            Fact(RewardAmountImg, "TeamLeague/Reward", RewardAmountText));

        TeamScrollView = new(Ui, Page.Theme, ShowTeam) { Chosen = RewardImgClick };
        // The lambda reads the field at each call, so rows drawn after SetUI has replaced the
        // record use the new one.
        MemberScrollView = MemberList(member => league.ShareOf(record, member.Gain));
        Page.SetTabs((Texts["Team/Teams"], () => TeamScrollView), (Texts["TeamEvent/MyTeam"], () => MemberScrollView));
        Page.TabOpened += tab =>
        {
            // Tab numbers follow the order given to SetTabs: 0 is the teams, 1 the members.
            if (tab == 0) TournamentButtonClick();
            else MyTeanButtonClick();
        };

        ClaimButton = Body.Add(Ui.MainButton("", Cross.Press));
        ClaimButton.Place = new(Stage.Width / 2, Stage.Height - 110);
        // At the end of the league, closing this page also claims the share.
        Cross.Pressed += () =>
        {
            if (IsCurrent && record.IsFinal) ShowPayment(league.ClaimAll());
        };
        SetUI();
    }

    /// <summary>
    /// Without a connection the player is told so. With one, a tap on a member who has no user
    /// record here does nothing.
    /// </summary>
    protected override void AboutClick(LBUserDetail member)
    {
        if (!Community.Social.IsInReach) Ui.ShowNoInternet();
        else if (Community.Social.AllUsers.GetUserDetail(member.ID) is { } user) Ui.Open(new AboutUserPopup(Community, user));
    }

    protected override void SetUI()
    {
        record = league.Record!;
        var rank = record.GetMyTeamRank();
        // A count from Opened may still be running. Its next step would overwrite the new rank
        // with a number from the old range.
        counting?.Stop();
        SetRank(rank);

        // Shows the first reward of the prize. An empty prize gives null, which becomes dashes
        // beside the coin picture.
        RewardDataType? reward = league.Data.PrizeOf(rank) is [var first, ..] ? first : null;
        RewardAmountText.Text = reward is null ? "----" : RewardCell.TextOf(Texts, reward.Value);
        RewardAmountImg.Picture = reward is null || reward.Value.SelectRewardType == RewardTypes.Coin
            ? Ui.Art[CoinPicture]
            : Ui.Art.GetRewardSprite(reward.Value.SelectRewardType);

        var teams = record.GetSortedParticipantTeams();
        var pointsNeeded = Texts["TeamLeague/PointsNeeded", ("count", RequiredPoints)];
        // With gains of 9, 5 and 3 and 5 points needed, the index is 2, so the note belongs to the
        // third row. It is -1 if no team falls short.
        var firstWithoutShare = teams.FindIndex(team => team.Gain < RequiredPoints);
        TeamScrollView.Show(teams, team => team.TeamID == record.TeamId, (firstWithoutShare, pointsNeeded));
        ShowMembers(MemberScrollView, record, RequiredPoints, pointsNeeded);

        ClaimButton.IsVisible = record.IsFinal;
        Page.Foot = record.IsFinal ? 190 : 0;
        // ShareOf is empty below the required points and for a rank without a prize. The button
        // then says Continue, but pressing it takes the same path.
        ClaimButton.Words = Texts[league.ShareOf(record, record.OwnPoints).Count > 0 ? "Claim" : "Button/Continue"];
    }

    protected override void Opened()
    {
        base.Opened();
        var rank = record.GetMyTeamRank();
        var lastRank = record.eventGrpTeams.Count;
        TrophyImg.Scale = 0;
        TrophyImg.Begin().Wait(0.15).Then().Grow(1, 0.35, AutoEase.BackOut);
        // Counts from the number of teams, which is the last rank, to the real rank. With 20 teams
        // and rank 4, an eased t of 0.5 shows 12, and 1 shows 4.
        counting = Begin().Change(0.6, t => SetRank((int)Math.Round(double.Lerp(lastRank, rank, t))), AutoEase.QuadOut);
        ClaimButton.Begin().Breathe(1.05f, 0.6);
        TeamScrollView.List.RiseIn();
    }

    private Row Fact(Node picture, string caption, Label words) =>
        new(Gap.Small, picture, new Column(Gap.None, Ui.Caption(Texts[caption], TypeSize.Tiny + 2), words) { Align = Align.Left })
        {
            Width = 460,
            Align = Align.Left,
        };

    private void SetRank(int rank)
    {
        trophyRank.Text = $"{rank}";
        TeamRankText.Words = Texts["TeamLeague/Rank", ("rank", rank)];
    }

    /// <summary>
    /// The prize comes from the row's rank and not from team.Rank, which counts from 0 while
    /// PrizeOf expects ranks from 1.
    /// </summary>
    private void ShowTeam(RankRow row, TeamTournamentTeam team) => row.Show(
        Community.Badge(new() { TeamIcon = team.TeamBadge }, PlayerPieces.PictureSize), Words.Plain(team.TeamName), below: null,
        Ui.SmallPrize(league.Data.PrizeOf(row.Rank)), Points(team.Gain));

    /// <summary>
    /// Explains that a prize is divided among the members. A tap on a team whose rank has no prize
    /// shows nothing.
    /// </summary>
    private void RewardImgClick(TeamTournamentTeam team)
    {
        // A team's stored rank counts from 0.
        if (league.Data.PrizeOf(team.Rank + 1).Count > 0)
            Ui.Toast(Texts["TeamLeague/Divided", ("count", Vexo_TeamLeagueManager.Parts)]);
    }

    private void TournamentButtonClick() => ShowFromTheTop(TeamScrollView);

    private void MyTeanButtonClick() => ShowFromTheTop(MemberScrollView);
}

/*
 * Shows one treasure record and lets the player claim from it. SetUI reads the record again and
 * refills the head, the bar, the member list and the button from it. Rewards are paid in two ways:
 * OpenBox claims a single jar that was pressed, and the handler of the cross claims everything
 * still due in one payment. In both, the controller grants first and the page only shows the
 * result.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Team;

/// <summary>
/// The page of the team treasure: the jars, and the members with their gems. Closing it pays every reward that is still waiting.
/// </summary>
public sealed class Vexo_TeamFortuneMainPopUp : TeamEventPage
{
    public ChestBar RewardFiller { get; }

    private TeamTreasureData Data => treasure.Data;

    private readonly Vexo_TeamFortuneController treasure;
    private readonly RankedList<TeamTournamentUser> MemberScrollView;
    private readonly Row head = new(Gap.Small) { FillsWidth = true, Padding = new(Gap.Small, 0) };
    private readonly TextButton claimButton;
    /// <summary>
    /// Replaced by each SetUI, since the controller can move on to another period. The callbacks
    /// made in the constructor read this field when they run, so they follow the change.
    /// </summary>
    private TeamTreasureUsersClass record;
    /// <summary>
    /// Keeps the bar from being gilded twice. It is never reset, so it holds for the life of the
    /// page.
    /// </summary>
    private bool isGilded;

    public Vexo_TeamFortuneMainPopUp(TeamEventStartCheck start, Vexo_TeamFortuneController treasure) : base(start)
    {
        this.treasure = treasure;
        record = treasure.Record!;
        Name = "TeamTreasure";
        Page.Head.Height = 580;
        Page.PutOnSeam(Countdown());

        RewardFiller = new(Ui, [.. Data.TeamTreasureGiftBoxesAr.Select(StopOf)], 1000, fill: ProgressFill.Pink)
        {
            Filling = Data.FillOf,
            IsHeldBack = _ => !treasure.CanUserClaimReward(record, record.CurrentUserID),
        };
        RewardFiller.ClaimPressed += OpenBox;

        MemberScrollView = MemberList(member => Data.PrizeOf(record.GetRank(member.UserID)));
        // Presses the cross instead of claiming by itself, so both ways out run the same payment
        // handler.
        claimButton = Ui.MainButton("", Cross.Press);
        Content.Put(head, RewardFiller, MemberScrollView, claimButton);
        Cross.Pressed += () =>
        {
            if (IsCurrent && treasure.HasClaimAvailable) ShowPayment(treasure.ClaimAll());
        };
        SetUI();
    }

    protected override void SetUI()
    {
        record = treasure.Record!;
        var team = Community.Social.AllTeams.GetTeamDetail(record.TeamId);
        // Capped at the goal: with a goal of 300, a team with 320 gems shows 300/300.
        var score = treasure.GetTeamScore(record);
        var teamNameText = Ui.OneLine(Words.Plain(team?.TeamName ?? ""), TypeSize.Large - 4);
        var teamTrmScoreText = new Chip(Ui, Vexo_TeamFortuneController.Gem, $"{score}/{Data.Goal}", ChipLook.Sunken, 300);
        head.Refill(
            Community.Badge(team, PlayerPieces.PictureSize),
            new Column(0, teamNameText) { FillsWidth = true, Align = Align.Left },
            teamTrmScoreText);

        SetFiller(score);
        var requiredGems = Data.MinRequiredLevelForGettingReward;
        ShowMembers(MemberScrollView, record, requiredGems, Texts["TeamTreasure/GemsNeeded", ("count", requiredGems)]);
        treasure.SetCurrentMember(record);
        claimButton.IsVisible = record.IsFinal;
        claimButton.Words = Texts[treasure.PendingRewards.Count > 0 ? "Claim" : "Button/Continue"];
    }

    protected override void Opened()
    {
        SetUI();
        base.Opened();
        MemberScrollView.List.RiseIn();
    }

    /// <summary>
    /// The stop shows the whole team's rewards, but OpenBox pays one member's part, so the note
    /// names the number of parts.
    /// </summary>
    private ChestStop StopOf(TeamTreasureGiftBox jar) => new(jar.GoalScore, jar.ContainsRewards)
    {
        Place = jar.FillerAmount,
        Jar = jar.Picture,
        Spills = [Vexo_TeamFortuneController.Gem],
        Note = Texts["TeamTreasure/JarNote", Vexo_TeamFortuneController.Parts],
    };

    // The reward is already paid, so the animation plays even if the page has closed in the meantime.
    private IEnumerable<Wait> ShowOnceJarIsOpen(Granted granted)
    {
        // Held until the routine ends, so it covers the wait and the start of the payment.
        using var block = Ui.Block("a jar opens", Community.App.Life);
        yield return Wait.Seconds(ChestBar.JarOpening);
        ShowPayment(granted);
    }

    /// <summary>
    /// A null grant means that the jar isn't waiting. Only a player with too few gems of their own
    /// gets a message. For a jar that is already open, or whose goal the team hasn't reached,
    /// nothing happens.
    /// </summary>
    private void OpenBox(int jar)
    {
        if (!StartCheck.CanClaim()) return;
        var granted = treasure.OpenBox(jar);
        if (granted is not null) Ui.Stage.Clocks.Real.Run(ShowOnceJarIsOpen(granted), Community.App.Life);
        else if (!treasure.CanUserClaimReward(record, record.CurrentUserID))
            Ui.Toast(Texts["TeamTreasure/GatherMore", ("count", Data.MinRequiredLevelForGettingReward)]);
    }

    private void SetFiller(int score)
    {
        // Passes 0 until the page is open, so the bar starts empty and fills when SetUI runs on
        // the open page.
        RewardFiller.Show(IsOpen ? score : 0, record.IsClaimed, seconds: 0.5);
        // The player may have opened all jars with another team, while this team has yet to reach the goal.
        if (isGilded || score < Data.Goal) return;
        var areAllOpen = Data.TeamTreasureGiftBoxesAr.Index().All(jar => record.IsClaimed(jar.Index));
        if (!areAllOpen) return;

        isGilded = true;
        RewardFiller.Gild();
    }
}

/*
 * Shows the team quest's cards and star bar, and runs the claims made from both. The constructor
 * builds the controls, and SetUI fills them from the event's record. Opened picks at most one card
 * to animate; its progress animation ends either in UpdateView or in a star flight, which claims
 * the quest and calls UpdateView when the star lands. Both animations set isPlaying at their start
 * and only UpdateView clears it, so SetUI and presses on cards have no effect in between.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Team;

/// <summary>The page of the team quest: the team's stars and chests, the quests to choose from, and the ranking of the members.</summary>
public sealed class Vexo_TeamQuestMainPopUp : TeamEventPage
{
    /// <summary>The key of a text that promises each member 1/{2} of the rewards.</summary>
    private const string StarMessage = "Collect At {0} {1} Rewards will be divided among Team Members!";
    /// <summary>
    /// Used for the rows, the scroll position and the entrance delays, which have to agree.
    /// </summary>
    private const int CardsPerRow = 3;

    public ChestBar Bar { get; }

    public IReadOnlyList<Vexo_SingleTeamQuestInfoUI> generatedTeamQuestInfoObjects { get; }

    private Vexo_TeamQuestData Data => quest.teamQuestData;

    private readonly Vexo_TeamQuestEvent quest;
    private readonly ScrollView tasksScrollView;
    private readonly RankedList<TeamTournamentUser> teamMembersScrollView;

    /// <summary>Whether a card is showing its progress. Updates wait until it has finished.</summary>
    private bool isPlaying;

    public Vexo_TeamQuestMainPopUp(TeamEventStartCheck start, Vexo_TeamQuestEvent quest) : base(start)
    {
        // Has to be set before the bar and the cards are built, because Data reads it.
        this.quest = quest;
        Name = "TeamQuest";

        // Whether a chest can be claimed depends on the list of pending rewards, not on the stars.
        // Recount also lists a chest that a teammate's record names, even if the team has since
        // dropped below its goal, so claims below the goal are allowed.
        Bar = new(Ui, [.. Data.TeamQuestCheckPointRewardDatas.Select(StopOf)], width: 970, Ui.Art[TeamQuestFeature.Star], ProgressFill.Gold)
        {
            IsHeldBack = chest => !quest.IsRewardCollectionPending(ChestId(chest)),
            CanClaimBelowGoal = true,
        };
        Bar.ClaimPressed += OnClaimRewardBox;
        var stars = Bar.Icon!.Add(new BareButton(Ui.Art) { Name = "Team stars", Size = Bar.Icon.Size, Anchor = new(0.5f) });
        stars.Pressed += OnButtonClick_CurrentStars;
        SetBoard("#15601f", height: 276, Bar);

        generatedTeamQuestInfoObjects = [.. Data.TeamSingleQuestDatas.Select((task, i) => new Vexo_SingleTeamQuestInfoUI(Ui, task, i + 1))];
        foreach (var card in generatedTeamQuestInfoObjects) card.Pressed += () => OnButtonClick_ShowQuest(card);
        // Seven quests would give rows of 3, 3 and 1.
        tasksScrollView = Ui.Scroll(generatedTeamQuestInfoObjects.Chunk(CardsPerRow).Select(cards => new Row(Gap.Tiny / 2, cards)));
        // Members get no prize for their rank.
        teamMembersScrollView = MemberList(prize: _ => [], needsPointsForMedal: true);

        Page.SetTabs((Texts["TeamQuest/Quests"], () => Ui.Well(Page.Theme, tasksScrollView)),
            (Texts["TeamEvent/MyTeam"], () => teamMembersScrollView));
        Page.TabOpened += tab =>
        {
            // Tab 0 is the quests, following the order given to SetTabs.
            if (tab == 0) EnableTasksScrollView();
            else EnableTeamMembersScrollView();
        };

        Cross.Pressed += OnCloseButtonClicked;
        Closed += quest.OnCheckForEventOver;
        SetUI();
    }

    protected override void SetUI()
    {
        // During an animation the old figures have to stay, or the bar would count a star before
        // it lands.
        if (isPlaying || quest.Record is not { } record) return;
        var team = quest.InitializeTeamQuestEventCalculationData();
        Bar.Show(team.totalStarsCollected, chest => quest.IsRewardCollected(ChestId(chest)), seconds: IsOpen ? 0.5 : 0);
        // GetTaskScore gives 0 for each quest but the active one.
        foreach (var card in generatedTeamQuestInfoObjects)
            card.SetUIData(team.GetQuestCalculationDataOf(card.teamSingleQuestData),
                quest.GetTaskScore(Data.GetQuestIDOf(card.teamSingleQuestData)));
        var noRewardNote = Texts["TeamQuest/Cut"];
        ShowMembers(teamMembersScrollView, record, requiredPoints: 1, noRewardNote);
    }

    protected override void Opened()
    {
        EnableTasksScrollView();
        // Read before the next call clears it. The local reference keeps the progress available to
        // the animation.
        var gained = quest.TeamQuestProgressAnimationData;
        quest.OnProgressAnimationFetched();

        // A quest that was completed earlier may still wait to be collected, without new progress.
        var toAnimate = generatedTeamQuestInfoObjects.FirstOrDefault(card => IsWaiting(card) || (!quest.IsOver && HasGained(card)));
        // A waiting card that comes first in the list wins over the quest with new progress, and
        // then gets no progress data. Once the event is over, new progress alone starts no
        // animation.
        if (toAnimate is not null) Clock.Run(OnPlayProgressAnimation(toAnimate, HasGained(toAnimate) ? gained : null), Life);
        base.Opened();

        bool HasGained(Vexo_SingleTeamQuestInfoUI card) => IdOf(card) == gained?.taskID;
    }

    private string ChestId(int index) => Data.GetChestRewardIDOf(Data.TeamQuestCheckPointRewardDatas[index]);

    private string IdOf(Vexo_SingleTeamQuestInfoUI card) => Data.GetQuestIDOf(card.teamSingleQuestData);

    private bool IsWaiting(Vexo_SingleTeamQuestInfoUI card) => quest.IsRewardCollectionPending(IdOf(card));

    private ChestStop StopOf(Vexo_TeamQuestCheckPointRewardData chest) => new(
        chest.GoalToReach, chest.RewardsOfChest, chest.RewardChestType)
    {
        Place = chest.TargetFillAmount,
        Note = Texts[StarMessage, ("0", chest.GoalToReach), ("1", Words.Icon(Ui.Art[TeamQuestFeature.Star])),
            ("2", Vexo_TeamQuestCheckPointRewardData.Parts)],
    };

    /// <summary>Lets the cards bounce one after another.</summary>
    private void OnEachSingleQuestUIRefresh()
    {
        // The fifth card, at index 4, starts after 0.2 seconds.
        foreach (var (i, card) in generatedTeamQuestInfoObjects.Index()) Clock.After(0.05 * i, () => card.DoClickAnimation(), Life);
    }

    private void EnableTasksScrollView()
    {
        tasksScrollView.Offset = 0;
        // The delay stops growing at index 6, so the seventh card and all after it start at 0.3
        // seconds, however long the list is.
        foreach (var (i, card) in generatedTeamQuestInfoObjects.Index()) card.SwingIn(0.05 * Math.Min(i, 2 * CardsPerRow));
    }

    private void OnButtonClick_CurrentStars() => Ui.Rewards.OnShowPopUpInformation([], Bar.Icon!, Texts[
        "TeamQuest/Collected", ("count", quest.Record?.GetTeamScore() ?? 0), ("star", Words.Icon(Bar.Icon!.Picture))]);

    private void OnClaimRewardBox(int index)
    {
        if (!StartCheck.CanClaim()) return;
        // Null here means that the chest isn't pending. Only a player without a finished quest is
        // then told why; others get no message.
        var granted = quest.OnQuestEventDataClaim(ChestId(index));
        if (granted is not null) ShowPayment(granted);
        else if (quest.TeamQuestPlayerPrefs.myDoneTasks.Count == 0)
            Ui.Toast("You Must Contribute to the Tournament to claim this Reward !");
    }

    /// <summary>
    /// Drops presses during an animation, because a second star flight would overlap the first and
    /// share its isPlaying flag. Otherwise a waiting card is claimed, and any other card opens its
    /// details.
    /// </summary>
    private void OnButtonClick_ShowQuest(Vexo_SingleTeamQuestInfoUI card)
    {
        if (isPlaying) return;
        if (!IsWaiting(card)) ShowQuest(card.teamSingleQuestData);
        else if (StartCheck.CanClaim()) Clock.Run(OnPlayStarCollectAnimation(card), Life);
    }

    private void ShowQuest(Vexo_TeamSingleQuestData shown)
    {
        // Remembered before the popup opens, so that closing it shows whether the player's quest
        // changed meanwhile.
        var activeBefore = quest.GetActiveTask();
        Ui.Open(new Vexo_TeamQuestEventQuestInfoPopUp(Community, quest, shown), Life).Closed += () =>
        {
            if (IsOpen && quest.GetActiveTask() != activeBefore) OnEachSingleQuestUIRefresh();
        };
    }

    internal IEnumerable<Wait> OnPlayProgressAnimation(Vexo_SingleTeamQuestInfoUI card, TeamQuestProgressAnimationData? gained)
    {
        // Stays in force across the waits, until the iterator ends or is disposed.
        using var block = Ui.Block("a quest shows its progress", Life);
        isPlaying = true;

        // Opened passes no progress only for a waiting card, so that card is shown at its full
        // target.
        var from = gained?.previousScoreValue ?? card.teamSingleQuestData.TotalTarget;
        card.ShowProgress(from);
        yield return Wait.Seconds(0.35);

        PlayScrollAnimation(card);
        yield return Wait.Seconds(0.35);

        if (gained is not null)
        {
            // With a previous score of 12 and 5 added, the card counts from 12 to 17.
            card.OnPlayProgressAnimation(from, from + gained.totalAddedProgress);
            yield return Wait.Seconds(0.7);
        }

        OnProgressAnimationOver(card, gained);
    }

    private void OnProgressAnimationOver(Vexo_SingleTeamQuestInfoUI card, TeamQuestProgressAnimationData? gained)
    {
        // The star flight keeps isPlaying set until the star lands. Without a completed quest,
        // UpdateView ends the animation at once.
        if (IsWaiting(card) || gained is { isTaskCompleted: true }) Clock.Run(OnPlayStarCollectAnimation(card), Life);
        else UpdateView();
    }

    /// <summary>Scrolls to a card. The row above it comes to the top, if the end of the list allows that.</summary>
    internal void PlayScrollAnimation(Vexo_SingleTeamQuestInfoUI card)
    {
        // The distance from one row to the next. It has to match the spacing of the list, or the
        // scroll stops at the wrong place.
        const float rowHeight = Vexo_SingleTeamQuestInfoUI.CardHeight + Gap.Small;
        // The number of cards before this one is its index, and the integer division gives its
        // row. Index 7 is in row 2, so the list scrolls to row 1.
        var row = generatedTeamQuestInfoObjects.TakeWhile(other => other != card).Count() / CardsPerRow;
        tasksScrollView.ScrollTo(Math.Clamp(Math.Max(row - 1, 0) * rowHeight, 0, tasksScrollView.End));
    }

    /// <summary>Claims the quest as its star takes off. The team's bar counts the star when it lands.</summary>
    internal IEnumerable<Wait> OnPlayStarCollectAnimation(Vexo_SingleTeamQuestInfoUI card)
    {
        using var block = Ui.Block("a quest is completed", Life);
        isPlaying = true;
        Attempt(1, card.OnPlayTaskCompleteAnimation);
        yield return Wait.Seconds(0.55);
        Attempt(2, () => SendStar(card));

        // A separate function because C# allows no yield inside a try block with a catch. An error
        // in step 1 is logged, and the claim in step 2 still follows.
        void Attempt(int step, Action play)
        {
            try
            {
                play();
            }
            catch (Exception e)
            {
                Ui.Game.Log.Error($"Team Quest Progress Animation Over Error {step}", e);
            }
        }
    }

    private void SendStar(Vexo_SingleTeamQuestInfoUI card)
    {
        card.Star.IsVisible = false;
        Ui.ItemMover.MoveItem(card.Star.Picture, card.Star.ToSurface(card.Star.Size / 2), Bar.Icon!, () =>
        {
            // The page may have closed during the flight. The claim below doesn't wait for the
            // landing, so it isn't affected.
            if (!IsOpen) return;
            Bar.DoClickAnimation();
            Ui.EnableStarParticles(Bar.Icon!);
            UpdateView();
        }, sound: "StarAdd");
        // isPlaying is still set, so an update caused by this claim leaves the bar's old count in
        // place until the star lands. The result is null for a quest that earns only stars.
        var granted = quest.OnQuestEventDataClaim(IdOf(card));
        Ui.Rewards.FlyToCounters(granted, card);
    }

    private void UpdateView()
    {
        // Cleared before SetUI, which would otherwise return at once, and before the check, so
        // that an early return doesn't leave the page locked.
        isPlaying = false;
        if (!IsCurrent) return;
        SetUI();
        OnEachSingleQuestUIRefresh();
    }

    private void OnCloseButtonClicked()
    {
        if (!IsCurrent || !quest.IsOver) return;
        ShowPayment(quest.ClaimAll());
        // Has to follow the claim, because it stores nothing while a result is still waiting.
        quest.OnCheckForEventOver();
    }

    private void EnableTeamMembersScrollView() => ShowFromTheTop(teamMembersScrollView);
}

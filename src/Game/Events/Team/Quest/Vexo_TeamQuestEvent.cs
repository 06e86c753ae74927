using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>Each member holds one quest at a time. A completed one earns stars, and those open chests for all who helped.</summary>
public sealed class Vexo_TeamQuestEvent(Vexo_EventsStarterController events, SocialData social, Vexo_TeamQuestData data)
    : TeamEvent<TeamQuestRecord>(events, social, EventKeys.TeamQuest)
{
    /// <summary>A star is further than any progress towards the next.</summary>
    private const int MostProgress = 100_000;

    private const string LastPopUpShowdEventTimeKey = "TeamQuestEventShowedTime";

    public Vexo_TeamQuestData teamQuestData => data;

    public override int TeamMemeberRequired => data.TeamMemberRequired;

    public override int ListenerOrder => LevelListenerOrder.TeamQuest;

    /// <summary>The player's part of <see cref="Vexo_BaseTeamEvent.Record"/>; an empty one without that.</summary>
    public Vexo_TeamQuestPlayerPrefs TeamQuestPlayerPrefs => Record?.Quests ?? new();

    public TeamQuestEventState currentTeamQuestEventState => IsOver ? TeamQuestEventState.QUEST_RESULT
        : Running is not null ? TeamQuestEventState.ACTIVE_AND_RUNNING
        : Sent is { EventFinishedDate: not 0 } ? TeamQuestEventState.EVENT_FINISHED : TeamQuestEventState.NOT_ACTIVE;

    /// <summary>Null when the player has seen it all.</summary>
    public TeamQuestProgressAnimationData? TeamQuestProgressAnimationData { get; private set; }

    /// <summary>Only a look as a member counts: who was told to sign in or to find a team still gets it explained.</summary>
    public override bool CanShowPanel => LastPopUpShowdEventTime == "" || (IsRunning
        && long.TryParse(LastPopUpShowdEventTime, out var shown) && !GameUtilities.IsEqual(shown, TeamQuestPlayerPrefs.EventStartDate));

    /// <summary>Not once he has done every quest that has a place for him.</summary>
    protected override bool IsInviting => base.IsInviting && !(Running is { } record
        && new TeamQuestEventCalculationData(data, record, Social) is var places
        && data.TeamSingleQuestDatas.All(quest => places.GetQuestCalculationDataOf(quest).isQuestCompleted));

    private bool IsRunning => currentTeamQuestEventState == TeamQuestEventState.ACTIVE_AND_RUNNING;

    /// <summary>The start of the period in which it was last explained, in ticks.</summary>
    private string LastPopUpShowdEventTime
    {
        get => Game.SPrefs.GetString(LastPopUpShowdEventTimeKey);
        set => Game.SPrefs.SetString(LastPopUpShowdEventTimeKey, value);
    }

    /// <summary>The player's quests as the cloud has last told them, whatever is still to be sent.</summary>
    private string? InCloud => Me.Known(nameof(Me.TeamQuestPrefsDatastring)) as string;

    private Vexo_TeamQuestPlayerPrefs? Sent => Vexo_TeamQuestPlayerPrefs.ConvertPrefs(Me.TeamQuestPrefsDatastring);

    private readonly Dictionary<EventGoalTarget, int> gathered = [];

    /// <summary>What the cloud said of the player's quests when this device told it something else. Null once it says that.</summary>
    private string? answered;

    public override EventsNames? GetMyName() => EventsNames.Vexo_TeamQuestEvent;

    public TeamQuestEventCalculationData InitializeTeamQuestEventCalculationData() => new(data, Record ?? new(), Social);

    public bool DoIHaveAnyActiveTask => GetActiveTask() is not null;

    public Vexo_TeamSingleQuestData? GetActiveTask() => data.GetQuestOf(TeamQuestPlayerPrefs.myActiveTask);

    public int GetTaskScore(string id) => TeamQuestPlayerPrefs is var own && own.myActiveTask == id ? ScoreOf(own) : 0;

    public bool IsRewardCollectionPending(string id) => TeamQuestPlayerPrefs.myRewardsToCollectIds.Contains(id);

    /// <summary>In this period, with this team or another.</summary>
    public bool IsRewardCollected(string id) =>
        Record is { } record && (record.PaidBefore.Contains(id) || record.Quests.myRewardCollectedIds.Contains(id));

    /// <summary>The key of what is said of a quest that the player can't finish any more, for want of levels or of tasks at home.</summary>
    public string? WhyOutOfReach(Vexo_TeamSingleQuestData quest)
    {
        var goals = quest.TaskSingleQuestGoalDatas;
        if (!Events.App.Levels.IsAnyLeft && goals.Any(goal => TeamQuest.IsMetInLevels(goal.TaskTarget))) return "LastLevel/Text";
        var done = GetActiveTask() == quest ? TeamQuestPlayerPrefs : null;
        var tasks = goals.Index().Where(goal => goal.Item.TaskTarget == EventGoalTarget.TaskComplete)
            .Sum(goal => goal.Item.RequiredAmount - (done?.ProgressOf(goal.Index) ?? 0));
        return tasks > Events.App.Find<RoomsFeature>()?.Areas.TaskManager.RemainingTasks ? "TeamQuest/NoTasks" : null;
    }

    public bool CanChoose(Vexo_TeamSingleQuestData quest) => IsRunning && WhyOutOfReach(quest) is null
        && InitializeTeamQuestEventCalculationData()
            .GetQuestCalculationDataOf(quest) is { CanTakeQuest: true, IsQuestCompletedByMe: false, IsQuestRunningByMe: false };

    /// <summary>
    /// Chooses a quest once its place is certain: the members' records are read and the own is written in one change, so of two who
    /// reach for the last place only one gets it. False when there is none for him; null when that can't be found out.
    /// </summary>
    public async Task<bool?> TakePlace(Vexo_TeamSingleQuestData quest)
    {
        if (!IsLoaded || !CanChoose(quest) || Running is not { } record) return false;
        var id = data.GetQuestIDOf(quest);
        var own = record.Quests;
        var hasPlace = false;
        Hold(own, id, quest.TaskSingleQuestGoalDatas.Count);
        var isAnswered = await Social.Change(async change =>
        {
            var ids = (Social.AllTeams.GetTeamDetail(record.TeamId)?.MemberIds ?? []).Union([record.CurrentUserID]);
            var members = (await Task.WhenAll(ids.Select(member => UserManager.Read(change, member)))).OfType<LBUserDetail>().ToList();
            hasPlace = quest.TotalNumberOfTasks > members.Where(user => user.ID != record.CurrentUserID)
                .Select(user => Vexo_TeamQuestPlayerPrefs.Of(user, own.EventStartDate, record.TeamId))
                .Count(prefs => prefs is not null && (prefs.myActiveTask == id || prefs.myDoneTasks.Contains(id)));
            if (!hasPlace || members.Find(user => user.ID == record.CurrentUserID) is not { } me) return;
            me.TeamQuestPrefsDatastring = own.ToText();
            Social.UserManager.Write(change, me);
        });
        if (!isAnswered) return null;
        if (!hasPlace || IsOver || Running?.StartDate != record.StartDate) return false;
        OnChooseQuest(quest);
        return true;
    }

    /// <summary>Asks nobody. The progress of the quest that he held is lost, unless that was complete.</summary>
    public void OnChooseQuest(Vexo_TeamSingleQuestData quest) =>
        Save(record => Hold(record.Quests, data.GetQuestIDOf(quest), quest.TaskSingleQuestGoalDatas.Count));

    public void OnLeaveQuest(Vexo_TeamSingleQuestData quest)
    {
        if (!IsOver && GetActiveTask() == quest) Save(record => Hold(record.Quests, "", 0));
    }

    /// <summary>
    /// Pays the completed quest or the reached chest of this id. Null unless it waits, and for a quest that earns only its stars.
    /// </summary>
    public Granted? OnQuestEventDataClaim(string id) => Claim(
        record => record.Quests.myRewardsToCollectIds.Contains(id) ? RewardOf(record, id) : null, record => Collect(record.Quests, id));

    /// <summary>Once nothing waits of a period that is over, the player's record says that he is done with it.</summary>
    public void OnCheckForEventOver()
    {
        if (IsOffered || IsOver || !IsLoaded || Sent is not { EventFinishedDate: 0 } last) return;
        last.EventFinishedDate = Timer.GetTimeNow.Ticks;
        Me.TeamQuestPrefsDatastring = last.ToText();
        SaveAPIData();
    }

    public override void OnPanelShown()
    {
        if (IsRunning) LastPopUpShowdEventTime = $"{TeamQuestPlayerPrefs.EventStartDate}";
    }

    /// <summary>For testers: it is explained again.</summary>
    public void ClearKey() => LastPopUpShowdEventTime = "";

    public void OnProgressAnimationFetched() => TeamQuestProgressAnimationData = null;

    public override void OnPeriodBegan(EventPeriod period)
    {
        base.OnPeriodBegan(period);
        OnProgressAnimationFetched();
    }

    public override void DropDestroyed(DropItemType drop) => Gather(TeamQuest.GoalOf(drop));

    public override void SwapMade(SwapType swap)
    {
        foreach (var goal in TeamQuest.GoalsOf(swap)) Gather(goal);
    }

    public override void BoosterUsed(Match3BoosterType booster) => Gather(TeamQuest.GoalOf(booster));

    public override void OnGameEventTarget(EventGoalTarget goal, int amount)
    {
        if (TeamQuest.CanBeMet(goal) && Advance(new() { [goal] = amount })) SaveAPIData();
    }

    public override void OnLevelWin(LevelOutcome outcome) => SaveData();

    public override void OnLevelLose(LevelOutcome outcome) => SaveData();

    /// <summary>Tells the team how far the player is.</summary>
    public void SaveData() => Game.SPrefs.InOneWrite(() =>
    {
        TakeFromOtherDevices();
        StoreGathered();
        SaveAPIData();
    });

    /// <summary>For testers.</summary>
    public void ForceAddProgress(int amount)
    {
        Advance(Enum.GetValues<EventGoalTarget>().ToDictionary(kind => kind, _ => amount));
        SaveData();
    }

    /// <summary>For testers: it counts as done, and pays nothing.</summary>
    public void ForceCompleteQuestWithID(int index) =>
        Save(record => Collect(record.Quests, data.GetQuestIDOf(data.TeamSingleQuestDatas[index])));

    /// <summary>For testers: the chest waits, also if it was opened before.</summary>
    public void SetRewardChestIDToCollect(int index) => Save(record =>
    {
        var id = data.GetChestRewardIDOf(data.TeamQuestCheckPointRewardDatas[index]);
        record.Quests.myRewardCollectedIds.Remove(id);
        record.PaidBefore.Remove(id);
        record.Quests.AddRewardToClaim(id);
    });

    protected override RewardList DueOf(TeamQuestRecord record) =>
        RewardList.Of([.. record.Quests.myRewardsToCollectIds.SelectMany(id => RewardOf(record, id))]).Summed();

    protected override void MarkPaid(TeamQuestRecord record)
    {
        foreach (var id in record.Quests.myRewardsToCollectIds.ToList()) Collect(record.Quests, id);
    }

    protected override void RememberPaid(TeamQuestRecord record, TeamQuestRecord earlier) =>
        record.PaidBefore = [.. earlier.PaidBefore.Union(earlier.Quests.myRewardCollectedIds)];

    protected override int HowFar(TeamQuestRecord record) =>
        record.OwnPoints * MostProgress + Math.Min(ScoreOf(record.Quests), MostProgress - 1);

    protected override bool HasTakenPart(TeamQuestRecord record) => base.HasTakenPart(record) || record.Quests.myActiveTask != "";

    protected override bool HasBegun(LBUserDetail mate, EventPeriod period, string teamId) =>
        base.HasBegun(mate, period, teamId) || Vexo_TeamQuestPlayerPrefs.Of(mate, period.Id, teamId) is { myActiveTask: not "" };

    protected override int? LatestPointsOf(LBUserDetail user, EventPeriod period) =>
        Vexo_TeamQuestPlayerPrefs.Of(user, period.Id, user.TeamID) is { } prefs ? data.GetTotalStarsEarnedBy(prefs) : null;

    protected override void Publish(TeamQuestRecord? running)
    {
        if (!IsLoaded || !IsOffered || (running is null && Me.TeamQuestPrefsDatastring == "")) return;
        var text = (running?.Quests ?? new() { EventStartDate = Timer.GetEventStartDateTime.Ticks }).ToText();
        if (text == Me.TeamQuestPrefsDatastring) return;
        answered = InCloud;
        Me.TeamQuestPrefsDatastring = text;
    }

    protected override void TakeFromCloud(TeamQuestRecord record, EventPeriod period)
    {
        // Until the cloud says something new, its quest is only the one that the player has just left here.
        if (InCloud == answered) return;
        answered = null;
        if (Vexo_TeamQuestPlayerPrefs.ConvertPrefs(InCloud) is not { } sent
            || (sent.EventStartDate, sent.currentTeamID) != (period.Id, record.TeamId)) return;
        var own = record.Quests;
        if (own.myActiveTask == sent.myActiveTask)
            own.myActiveTaskProgress = [.. own.myActiveTaskProgress.Select((count, goal) => Math.Max(count, sent.ProgressOf(goal)))];
        else if (!own.myDoneTasks.Contains(sent.myActiveTask))
        {
            Hold(own, sent.myActiveTask, 0);
            own.myActiveTaskProgress = sent.myActiveTaskProgress;
        }
        sent.myDoneTasks.ForEach(own.MarkDone);
        // What is collected the save says: of two devices that have each collected something, it may have taken one's back.
        foreach (var id in sent.myRewardsToCollectIds.Union(sent.myDoneTasks)) own.AddRewardToClaim(id);
    }

    protected override void Recount(TeamQuestRecord record, EventPeriod period)
    {
        var own = record.Quests;
        own.EventStartDate = period.Id;
        own.currentTeamID = record.TeamId;
        UpdateEventRewardsState(record);
        record.OwnPoints = data.GetTotalStarsEarnedBy(own);
        UpdateChestRewardState(record);
        // A quest that is done again still waits to hand over its stars. The team reads of a chest that it has reached, also if the
        // player has had it elsewhere.
        foreach (var id in own.myRewardsToCollectIds.Intersect(record.PaidBefore).Where(id => id != own.myActiveTask).ToList())
            own.OnRewardCollected(id);
    }

    private RewardList RewardOf(TeamQuestRecord record, string id) => record.PaidBefore.Contains(id) ? [] : data.RewardOf(id);

    private bool IsCurrentActiveQuestCompleted(Vexo_TeamQuestPlayerPrefs own) => data.GetQuestOf(own.myActiveTask) is { } quest
        && quest.TaskSingleQuestGoalDatas.Index().All(goal => own.ProgressOf(goal.Index) >= goal.Item.RequiredAmount);

    private void UpdateEventRewardsState(TeamQuestRecord record)
    {
        var own = record.Quests;
        if (!IsCurrentActiveQuestCompleted(own)) return;
        own.AddRewardToClaim(own.myActiveTask);
        if (record.IsFinal) own.MarkDone(own.myActiveTask);
    }

    private void UpdateChestRewardState(TeamQuestRecord record)
    {
        var own = record.Quests;
        var stars = record.GetTeamScore();
        if (own.myDoneTasks.Count == 0) return;
        foreach (var chest in data.TeamQuestCheckPointRewardDatas)
            if (data.GetChestRewardIDOf(chest) is var id && (stars >= chest.GoalToReach || HasReached(record, id)))
                own.AddRewardToClaim(id);
    }

    /// <summary>Who leaves the team takes his stars along. What the others have reached with them stays reached for all.</summary>
    private bool HasReached(TeamQuestRecord record, string chest) => record.eventGrpUsers.Exists(row =>
        Social.AllUsers.GetUserDetail(row.UserID) is { } mate && mate.TeamQuestPrefsDatastring.Contains($"\"{chest}\"")
        && Vexo_TeamQuestPlayerPrefs.Of(mate, record.Quests.EventStartDate, record.TeamId) is not null);

    private static int ScoreOf(Vexo_TeamQuestPlayerPrefs own) => own.myActiveTaskProgress.Sum(count => Math.Max(0, count));

    private void Collect(Vexo_TeamQuestPlayerPrefs own, string id)
    {
        own.OnRewardCollected(id);
        if (data.GetQuestOf(id) is not null) own.MarkDone(id);
        if (TeamQuestProgressAnimationData?.taskID == id) OnProgressAnimationFetched();
    }

    private void Hold(Vexo_TeamQuestPlayerPrefs own, string id, int goals)
    {
        if (own.myRewardsToCollectIds.Contains(own.myActiveTask)) own.MarkDone(own.myActiveTask);
        own.myActiveTask = id;
        own.myActiveTaskProgress = [.. new int[goals]];
        OnProgressAnimationFetched();
    }

    // All that goes in one moment is one write.
    private void Gather(EventGoalTarget? goal)
    {
        if (goal is not { } kind) return;
        if (gathered.Count == 0) Game.Clocks.Real.After(0, StoreGathered, Social.Life);
        gathered[kind] = gathered.GetValueOrDefault(kind) + 1;
    }

    private void StoreGathered()
    {
        Advance(gathered);
        gathered.Clear();
    }

    /// <summary>False when it has brought the player's quest nothing.</summary>
    private bool Advance(Dictionary<EventGoalTarget, int> amounts)
    {
        if (Running?.Quests is not { } own || data.GetQuestOf(own.myActiveTask) is not { } quest) return false;
        List<int> progress =
        [
            .. quest.TaskSingleQuestGoalDatas.Select((goal, i) =>
                (int)Math.Clamp((long)own.ProgressOf(i) + amounts.GetValueOrDefault(goal.TaskTarget), 0, goal.RequiredAmount)),
        ];
        if (progress.Sum() <= ScoreOf(own)) return false;
        ChangeRunning(record => record.Quests.myActiveTaskProgress = progress);
        var seen = TeamQuestProgressAnimationData is { } last && last.taskID == own.myActiveTask ? last.previousScoreValue : ScoreOf(own);
        TeamQuestProgressAnimationData = new(own.myActiveTask, seen, progress.Sum() - seen, progress.Sum() >= quest.TotalTarget);
        return true;
    }
}

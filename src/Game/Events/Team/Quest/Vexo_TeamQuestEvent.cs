using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>
/// Each member holds one quest at a time. Completed quests earn stars, and stars open chests for all members who have helped.
/// </summary>
public sealed class Vexo_TeamQuestEvent(Vexo_EventsStarterController events, SocialData social, Vexo_TeamQuestData data)
    : TeamEvent<TeamQuestRecord>(events, social, EventKeys.TeamQuest)
{
    /// <summary>The weight of a star when two devices compare their progress. It exceeds any progress towards the next star.</summary>
    private const int ProgressPerStar = 100_000;

    private const string LastPopUpShowdEventTimeKey = "TeamQuestEventShowedTime";

    public Vexo_TeamQuestData teamQuestData => data;

    public override int TeamMemeberRequired => data.TeamMemberRequired;

    public override int ListenerOrder => LevelListenerOrder.TeamQuest;

    /// <summary>The player's part of <see cref="Vexo_BaseTeamEvent.Record"/>, or an empty one if there is no record.</summary>
    public Vexo_TeamQuestPlayerPrefs TeamQuestPlayerPrefs => Record?.Quests ?? new();

    public TeamQuestEventState currentTeamQuestEventState => IsOver ? TeamQuestEventState.QUEST_RESULT
        : Running is not null ? TeamQuestEventState.ACTIVE_AND_RUNNING
        : PublishedQuests is { EventFinishedDate: not 0 } ? TeamQuestEventState.EVENT_FINISHED
        : TeamQuestEventState.NOT_ACTIVE;

    /// <summary>The progress that the player hasn't seen yet. Null when they have seen all of it.</summary>
    public TeamQuestProgressAnimationData? TeamQuestProgressAnimationData { get; private set; }

    /// <summary>
    /// Whether the explanation has to come before the event's page: it has never been shown, or not yet in the running period.
    /// </summary>
    public override bool CanShowPanel => LastPopUpShowdEventTime == "" || (IsRunning
        && long.TryParse(LastPopUpShowdEventTime, out var shown) && !GameUtilities.IsEqual(shown, TeamQuestPlayerPrefs.EventStartDate));

    /// <summary>
    /// Whether the event invites the player. False once each quest is completed by them, or fully taken by teammates.
    /// </summary>
    protected override bool IsInviting => base.IsInviting && !HasNoQuestLeft;

    private bool HasNoQuestLeft
    {
        get
        {
            if (Running is not { } record) return false;
            var team = new TeamQuestEventCalculationData(data, record, Social);
            return data.TeamSingleQuestDatas.All(quest => team.GetQuestCalculationDataOf(quest).isQuestCompleted);
        }
    }

    private bool IsRunning => currentTeamQuestEventState == TeamQuestEventState.ACTIVE_AND_RUNNING;

    /// <summary>The start of the period in which the event was last explained, in ticks.</summary>
    private string LastPopUpShowdEventTime
    {
        get => Game.SPrefs.GetString(LastPopUpShowdEventTimeKey);
        set => Game.SPrefs.SetString(LastPopUpShowdEventTimeKey, value);
    }

    /// <summary>The player's quests as last received from the cloud, without changes that are still to be sent.</summary>
    private string? QuestsInCloud => Me.Known(nameof(Me.TeamQuestPrefsDatastring)) as string;

    /// <summary>The player's quests as last published for the team, even if they are still to be sent.</summary>
    private Vexo_TeamQuestPlayerPrefs? PublishedQuests => Vexo_TeamQuestPlayerPrefs.ConvertPrefs(Me.TeamQuestPrefsDatastring);

    /// <summary>The progress that isn't stored yet.</summary>
    private readonly Dictionary<EventGoalTarget, int> gathered = [];

    /// <summary>The text in the cloud that a change on this device has made outdated. It isn't taken over.</summary>
    private string? outdatedInCloud;

    public override EventsNames? GetMyName() => EventsNames.Vexo_TeamQuestEvent;

    public TeamQuestEventCalculationData InitializeTeamQuestEventCalculationData() => new(data, Record ?? new(), Social);

    public bool DoIHaveAnyActiveTask => GetActiveTask() is not null;

    public Vexo_TeamSingleQuestData? GetActiveTask() => data.GetQuestOf(TeamQuestPlayerPrefs.myActiveTask);

    public int GetTaskScore(string id)
    {
        var own = TeamQuestPlayerPrefs;
        return own.myActiveTask == id ? ScoreOf(own) : 0;
    }

    public bool IsRewardCollectionPending(string id) => TeamQuestPlayerPrefs.myRewardsToCollectIds.Contains(id);

    /// <summary>Whether the reward was collected in this period, with this team or another.</summary>
    public bool IsRewardCollected(string id) =>
        Record is { } record && (record.PaidBefore.Contains(id) || record.Quests.myRewardCollectedIds.Contains(id));

    /// <summary>
    /// Returns the key of the reason why the player can't finish a quest any more: too few levels or tasks at home are left. Null if they
    /// still can.
    /// </summary>
    public string? WhyOutOfReach(Vexo_TeamSingleQuestData quest)
    {
        var goals = quest.TaskSingleQuestGoalDatas;
        if (!Events.App.Levels.IsAnyLeft && goals.Any(goal => TeamQuest.IsMetInLevels(goal.TaskTarget))) return "LastLevel/Text";

        var progress = GetActiveTask() == quest ? TeamQuestPlayerPrefs : null;
        var missingTasks = goals.Index().Where(goal => goal.Item.TaskTarget == EventGoalTarget.TaskComplete)
            .Sum(goal => goal.Item.RequiredAmount - (progress?.ProgressOf(goal.Index) ?? 0));
        var remainingTasks = Events.App.Find<RoomsFeature>()?.Areas.TaskManager.RemainingTasks;
        return missingTasks > remainingTasks ? "TeamQuest/NoTasks" : null;
    }

    public bool CanChoose(Vexo_TeamSingleQuestData quest)
    {
        if (!IsRunning || WhyOutOfReach(quest) is not null) return false;
        var state = InitializeTeamQuestEventCalculationData().GetQuestCalculationDataOf(quest);
        return state.CanTakeQuest && !state.IsQuestCompletedByMe && !state.IsQuestRunningByMe;
    }

    /// <summary>
    /// Chooses a quest once a place in it is certain. The members' records are read and the player's own is written in one transaction, so
    /// only one of two players gets the last place. Returns false if there is no place, and null if that can't be found out.
    /// </summary>
    public async Task<bool?> TakePlace(Vexo_TeamSingleQuestData quest)
    {
        if (!IsLoaded || !CanChoose(quest) || Running is not { } record) return false;

        // This changes only a copy of the record. The stored one follows once the place is certain.
        var id = data.GetQuestIDOf(quest);
        var own = record.Quests;
        SetCurrentQuest(own, id, quest.TaskSingleQuestGoalDatas.Count);

        var hasPlace = false;
        var isAnswered = await Social.Change(async change =>
        {
            var ids = (Social.AllTeams.GetTeamDetail(record.TeamId)?.MemberIds ?? []).Union([record.CurrentUserID]);
            var members = (await Task.WhenAll(ids.Select(member => UserManager.Read(change, member)))).OfType<LBUserDetail>().ToList();
            var taken = members.Where(user => user.ID != record.CurrentUserID)
                .Select(user => Vexo_TeamQuestPlayerPrefs.Of(user, own.EventStartDate, record.TeamId))
                .Count(prefs => prefs is not null && (prefs.myActiveTask == id || prefs.myDoneTasks.Contains(id)));
            var places = quest.TotalNumberOfTasks;
            hasPlace = taken < places;
            if (!hasPlace || members.Find(user => user.ID == record.CurrentUserID) is not { } me) return;
            me.TeamQuestPrefsDatastring = own.ToText();
            Social.UserManager.Write(change, me);
        });

        if (!isAnswered) return null;
        if (!hasPlace || IsOver || Running?.StartDate != record.StartDate) return false;
        OnChooseQuest(quest);
        return true;
    }

    /// <summary>Chooses a quest without checking for a place. The progress of the previous quest is lost, unless it was complete.</summary>
    public void OnChooseQuest(Vexo_TeamSingleQuestData quest) =>
        Save(record => SetCurrentQuest(record.Quests, data.GetQuestIDOf(quest), quest.TaskSingleQuestGoalDatas.Count));

    public void OnLeaveQuest(Vexo_TeamSingleQuestData quest)
    {
        if (!IsOver && GetActiveTask() == quest) Save(record => SetCurrentQuest(record.Quests, id: "", goalCount: 0));
    }

    /// <summary>
    /// Pays the completed quest or reached chest with this id. Returns null if it isn't waiting, and for a quest that earns only stars.
    /// </summary>
    public Granted? OnQuestEventDataClaim(string id) => Claim(
        due: record => record.Quests.myRewardsToCollectIds.Contains(id) ? RewardOf(record, id) : null,
        mark: record => Collect(record.Quests, id));

    /// <summary>After a period's end, stores the time at which nothing is left to claim.</summary>
    public void OnCheckForEventOver()
    {
        // While IsOver is true, a result is still waiting.
        if (IsOffered || IsOver || !IsLoaded || PublishedQuests is not { EventFinishedDate: 0 } last) return;
        last.EventFinishedDate = Timer.GetTimeNow.Ticks;
        Me.TeamQuestPrefsDatastring = last.ToText();
        SaveAPIData();
    }

    public override void OnPanelShown()
    {
        // An explanation to a player without a team doesn't count.
        if (IsRunning) LastPopUpShowdEventTime = $"{TeamQuestPlayerPrefs.EventStartDate}";
    }

    /// <summary>For testers: the event is explained again.</summary>
    public void ClearKey() => LastPopUpShowdEventTime = "";

    /// <summary>Marks the progress as seen.</summary>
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
        if (!TeamQuest.CanBeMet(goal)) return;
        var hasCounted = Advance(new() { [goal] = amount });
        if (hasCounted) SaveAPIData();
    }

    public override void OnLevelWin(LevelOutcome outcome) => SaveData();

    public override void OnLevelLose(LevelOutcome outcome) => SaveData();

    /// <summary>Sends the player's progress to the team.</summary>
    public void SaveData() => Game.SPrefs.InOneWrite(() =>
    {
        TakeFromOtherDevices();
        StoreGathered();
        SaveAPIData();
    });

    /// <summary>For testers: adds progress to the player's quest.</summary>
    public void ForceAddProgress(int amount)
    {
        Advance(Enum.GetValues<EventGoalTarget>().ToDictionary(kind => kind, _ => amount));
        SaveData();
    }

    /// <summary>For testers: marks a quest as done, and pays nothing.</summary>
    public void ForceCompleteQuestWithID(int index) =>
        Save(record => Collect(record.Quests, data.GetQuestIDOf(data.TeamSingleQuestDatas[index])));

    /// <summary>For testers: makes a chest ready to open, even if it was opened before.</summary>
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

    protected override int TotalProgress(TeamQuestRecord record) =>
        record.OwnPoints * ProgressPerStar + Math.Min(ScoreOf(record.Quests), ProgressPerStar - 1);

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
        outdatedInCloud = QuestsInCloud;
        Me.TeamQuestPrefsDatastring = text;
    }

    protected override void TakeFromCloud(TeamQuestRecord record, EventPeriod period)
    {
        // Until the cloud has this device's change, it may still hold a quest that the player has just left.
        if (QuestsInCloud == outdatedInCloud) return;
        outdatedInCloud = null;
        if (Vexo_TeamQuestPlayerPrefs.ConvertPrefs(QuestsInCloud) is not { } sent
            || (sent.EventStartDate, sent.currentTeamID) != (period.Id, record.TeamId)) return;

        var own = record.Quests;
        if (own.myActiveTask == sent.myActiveTask)
            own.myActiveTaskProgress = [.. own.myActiveTaskProgress.Select((count, goal) => Math.Max(count, sent.ProgressOf(goal)))];
        else if (!own.myDoneTasks.Contains(sent.myActiveTask))
        {
            SetCurrentQuest(own, sent.myActiveTask, goalCount: 0);
            own.myActiveTaskProgress = sent.myActiveTaskProgress;
        }

        sent.myDoneTasks.ForEach(own.MarkDone);
        // Each of these rewards is due unless this save has collected it. The cloud's list of collected rewards may include payments that
        // were dropped when the saves of two devices were joined.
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

        // Rewards that were paid in another team are marked as collected, so that teammates still see which chests are reached. The current
        // quest can still be claimed, because the claim gives the team its stars.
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
        {
            var id = data.GetChestRewardIDOf(chest);
            if (stars >= chest.GoalToReach || HasReached(record, id)) own.AddRewardToClaim(id);
        }
    }

    /// <summary>
    /// Whether a teammate's quests list this chest. It then stays open for all, even if the team loses stars because members leave.
    /// </summary>
    private bool HasReached(TeamQuestRecord record, string chestId) => record.eventGrpUsers.Exists(row =>
        Social.AllUsers.GetUserDetail(row.UserID) is { } mate && mate.TeamQuestPrefsDatastring.Contains($"\"{chestId}\"")
        && Vexo_TeamQuestPlayerPrefs.Of(mate, record.Quests.EventStartDate, record.TeamId) is not null);

    /// <summary>Returns the progress of the player's current quest, added up over its goals.</summary>
    private static int ScoreOf(Vexo_TeamQuestPlayerPrefs own) => own.myActiveTaskProgress.Sum(count => Math.Max(0, count));

    /// <summary>Marks a reward as collected, and its quest as done. Pays nothing.</summary>
    private void Collect(Vexo_TeamQuestPlayerPrefs own, string id)
    {
        own.OnRewardCollected(id);
        if (data.GetQuestOf(id) is not null) own.MarkDone(id);
        if (TeamQuestProgressAnimationData?.taskID == id) OnProgressAnimationFetched();
    }

    private void SetCurrentQuest(Vexo_TeamQuestPlayerPrefs own, string id, int goalCount)
    {
        if (own.myRewardsToCollectIds.Contains(own.myActiveTask)) own.MarkDone(own.myActiveTask);
        own.myActiveTask = id;
        own.myActiveTaskProgress = [.. new int[goalCount]];
        OnProgressAnimationFetched();
    }

    // Everything that counts at one moment is stored in one write.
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

    /// <summary>Adds progress to the player's quest. Returns false if none of it counts there.</summary>
    private bool Advance(Dictionary<EventGoalTarget, int> amounts)
    {
        if (Running?.Quests is not { } own || data.GetQuestOf(own.myActiveTask) is not { } quest) return false;
        List<int> progress =
        [
            .. quest.TaskSingleQuestGoalDatas.Select((goal, i) =>
                (int)Math.Clamp((long)own.ProgressOf(i) + amounts.GetValueOrDefault(goal.TaskTarget), 0, goal.RequiredAmount)),
        ];
        var total = progress.Sum();
        var scoreBefore = ScoreOf(own);
        if (total <= scoreBefore) return false;
        ChangeRunning(record => record.Quests.myActiveTaskProgress = progress);

        var unseen = TeamQuestProgressAnimationData;
        var seenScore = unseen?.taskID == own.myActiveTask ? unseen.previousScoreValue : scoreBefore;
        TeamQuestProgressAnimationData = new(own.myActiveTask, seenScore, total - seenScore, isTaskCompleted: total >= quest.TotalTarget);
        return true;
    }
}

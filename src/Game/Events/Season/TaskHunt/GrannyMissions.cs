using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Season;

/// <summary>
/// The task hunt: each task asks for a number of one kind of sweet. The hunt begins again after the last task, and in each new period.
/// </summary>
public sealed class GrannyMissions : LadderEvent
{
    public const string GrannyMissionStartDate = nameof(GrannyMissionStartDate);

    public override int CurrentCompletedSteps => Math.Clamp(Prefs.GetInt(DBKeys.GranyMissionCurrentLevel), 0, Steps.Count - 1);

    public override int CurrentCollectedAmount => Prefs.GetInt(DBKeys.GranyMissionCurrentProgress);

    public override RewardList JackpotReward => data.m_jackpotRewards;

    public override int ListenerOrder => LevelListenerOrder.TaskHunt;

    public string CurrentTargetName => currentDropType.GetNameFromDropType();

    protected override DropItemType currentDropType => data.m_granyMissionData[CurrentCompletedSteps].targetType;

    /// <summary>A run lasts until the end of the period in which it began.</summary>
    protected override bool IsRunOver =>
        !long.TryParse(Prefs.GetString(GrannyMissionStartDate), out var start) || !Store.CheckEvent_LastupdateTime(EventName, start);

    protected override string RunKey => GrannyMissionStartDate;

    protected override (string[] Numbers, string? Text) ProgressKeys =>
        ([DBKeys.GranyMissionCurrentLevel, DBKeys.GranyMissionCurrentProgress], null);

    private readonly GranyMissionData data;

    public GrannyMissions(Vexo_EventsStarterController events, GranyMissionData data)
        : base(events, EventKeys.TaskHunt, [.. data.m_granyMissionData.Select(task => task.ToStep())])
    {
        this.data = data;
        Game.CloudSave.UserData.Follow(
            EventName, numbers: [DBKeys.GranyMissionCurrentLevel, DBKeys.GranyMissionCurrentProgress], texts: [GrannyMissionStartDate]);
    }

    public override void PowerUpFired(DropItemType type)
    {
        // A rocket that goes off without a partner is reported only here, not as destroyed.
        if (type is DropItemType.RocketHorizontal or DropItemType.RocketVertical) DropDestroyed(type);
    }

    /// <summary>For testers: goes to the last task.</summary>
    public void SetGrannyMissionLastReward() => Skip(() => Prefs.SetInt(DBKeys.GranyMissionCurrentLevel, Steps.Count - 1));

    protected override void OnTakeParticipation()
    {
        Prefs.SetString(GrannyMissionStartDate, $"{Timer.GetTimeNow.Ticks}");
        ClearData();
    }

    protected override void StorePoints(int points) => Add(DBKeys.GranyMissionCurrentProgress, points);

    protected override void Fill(int step) => GoTo(step, Steps[step].Goal);

    protected override bool KeepsSurplus(int step) => false;

    protected override void GotoNextStep() => GoTo((CurrentCompletedSteps + 1) % Steps.Count);

    protected override void ClearData() => GoTo(0);

    private void GoTo(int task, int progress = 0)
    {
        Prefs.SetInt(DBKeys.GranyMissionCurrentLevel, task);
        Prefs.SetInt(DBKeys.GranyMissionCurrentProgress, progress);
    }
}

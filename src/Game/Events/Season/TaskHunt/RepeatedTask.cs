using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Season;

/// <summary>A step that can be claimed again and again. Each claim costs points of the event's score.</summary>
public sealed class RepeatedTask(GrannyMissions hunt, CollectionStepInfo collectionStepInfo)
{
    public LadderStep Step { get; } = collectionStepInfo.ToStep();

    private Vexo_CheckEventActivateDeActivate Store => hunt.Events.Store;

    public GrannyMissionEvent GetRecord() =>
        Store.GetRecord<GrannyMissionEvent>(hunt.EventName) ?? new(currentProgressCount: 0, currentIndex: 0);

    public int GetScore() => Store.GetScore(hunt.EventName);

    public void AddScore(int points) => Store.AddScore(hunt.EventName, points);

    public void ResetKeys() => Store.DeleteEventKeys(hunt.EventName, isDeleteClaimedrewards: true, hasDeleteRecord: true);

    /// <summary>Pays the reward if the score has reached the goal, and subtracts the goal from the score.</summary>
    public Granted? Claim() => hunt.Game.Rewards.Claim(Step.Reward, () => GetScore() >= Step.Goal, () =>
    {
        hunt.Game.PaidDeeds.SetDeed(PaidDeeds.Of(hunt.EventName, nameof(RepeatedTask)));
        AddScore(-Step.Goal);
        Store.SetRecord(hunt.EventName, new GrannyMissionEvent(currentProgressCount: 0, GetRecord().currentIndex + 1));
    });
}

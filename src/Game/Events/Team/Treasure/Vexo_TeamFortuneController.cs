using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>
/// A team reaches jars by winning levels. Members who have won enough levels themselves can open them. The best three members get a prize
/// at the end.
/// </summary>
public sealed class Vexo_TeamFortuneController(Vexo_EventsStarterController events, SocialData social, TeamTreasureData data)
    : TeamScoreCollect<TeamTreasureUsersClass>(events, social, EventKeys.TeamTreasure, DBKeys.TeamTreasureDataKey, DBKeys.TeamTreasureScore)
{
    public const string Gem = "teamevents/TreasureGem";

    public TeamTreasureData Data => data;

    public override int TeamMemeberRequired => DBKeys.TeamEventRequiredMembers;

    public override int ListenerOrder => LevelListenerOrder.TeamTreasure;

    public override void UpdatedMembers()
    {
        try
        {
            base.UpdatedMembers();
        }
        catch (Exception e)
        {
            Game.Log.Error($"TeamTreasureIssue UpdatedMembers Error here: {e.Message}, StackTrace: {e.StackTrace}");
        }
    }

    public int GetTeamScore(TeamRecord record) => Math.Min(record.GetTeamScore(), data.Goal);

    public bool CanUserClaimReward(TeamRecord record, string userId) =>
        record.IsAdmitted && record.Find(userId)?.Gain >= data.MinRequiredLevelForGettingReward;

    /// <param name="jar">The number of the jar, from 0.</param>
    public Granted? OpenBox(int jar) => Claim(
        record => WaitingJars(record).Contains(jar) ? data.TeamTreasureGiftBoxesAr[jar].DividedRewardsOfChest : null,
        record => OnClaimed(record, [jar]));

    /// <summary>
    /// Stores the player's rank, which nothing reads. Ranks 1 to 3 are stored as 0 while no score is stored for the event.
    /// </summary>
    public void SetCurrentMember(TeamRecord record)
    {
        var rank = record.GetRank(record.CurrentUserID) + 1;
        var isStored = rank > 3 || Store.GetScore(EventName) > 0;
        Store.SetRank(EventName, isStored ? rank : 0);
    }

    /// <summary>For testers: adds 50 gems, unless the team has reached its goal.</summary>
    public void TestAdd10Score()
    {
        if (Running is not { } record) return;
        if (GetTeamScore(record) < data.Goal) IncreaseScore(50);
        Game.Log.Debug($"TestAdd100Score: {Game.SPrefs.GetInt(DBKeys.TeamTreasureScore)}");
    }

    public override EventStateData? GetEventStateData() =>
        Running is { IsAdmitted: true } record ? new(Gem, GetTeamScore(record), data.Goal) : null;

    protected override (int Score, long Date) ScoreOf(LBUserDetail user) => (user.TeamTreasureScore, user.TeamTreasureScoreUpdateDate);

    protected override RewardList DueOf(TeamTreasureUsersClass record) => RewardList.Of(
    [
        .. WaitingJars(record).SelectMany(jar => data.TeamTreasureGiftBoxesAr[jar].DividedRewardsOfChest),
        .. record is { IsFinal: true, IsPlacePaid: false } && CanUserClaimReward(record, record.CurrentUserID)
            ? data.PrizeOf(record.GetRank(record.CurrentUserID)) : [],
    ]).Summed();

    protected override void MarkPaid(TeamTreasureUsersClass record)
    {
        OnClaimed(record, WaitingJars(record));
        if (record.IsFinal) record.IsPlacePaid = true;
    }

    protected override void RememberPaid(TeamTreasureUsersClass record, TeamTreasureUsersClass earlier)
    {
        record.claims = earlier.claims;
        record.IsPlacePaid = earlier.IsPlacePaid;
    }

    // Claims nothing, but gives a new record an entry for each jar.
    protected override void Recount(TeamTreasureUsersClass record, EventPeriod period) => OnClaimed(record, []);

    /// <summary>Returns the numbers of the jars that the player can open now.</summary>
    private List<int> WaitingJars(TeamTreasureUsersClass record)
    {
        if (!CanUserClaimReward(record, record.CurrentUserID)) return [];
        return
        [
            .. Enumerable.Range(0, data.TeamTreasureGiftBoxesAr.Count)
                .Where(jar => !record.IsClaimed(jar) && data.TeamTreasureGiftBoxesAr[jar].GoalScore <= record.GetTeamScore()),
        ];
    }

    private void OnClaimed(TeamTreasureUsersClass record, List<int> rewardClaimIndex) =>
        record.claims = [.. data.TeamTreasureGiftBoxesAr.Select((_, jar) => record.IsClaimed(jar) || rewardClaimIndex.Contains(jar))];
}

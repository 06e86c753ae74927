using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Competitive;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class BattleCloudRecord
{
    public int GetRewardIndex =>
        lightningClashEventMatchState == LightningClashEventMatchState.READY_TO_START_MATCH || EventMatchIndex >= Matches
            ? EventMatchIndex_Data : EventMatchIndex_Data - 1;

    public void AddMyScore(int points)
    {
        if (lightningClashEventMatchState != LightningClashEventMatchState.MATCH_ONGOING) return;
        Change(record =>
        {
            record.TotalScore += points;
            record.CurrentScore += points;
        });
    }
}

public sealed partial record Standings
{
    /// <summary>From 0; -1 for who has no place.</summary>
    public int GetRank(string userId) => (Rows.FirstOrDefault(row => row.UserID == userId)?.Rank ?? 0) - 1;
}

public sealed partial class StarTournamentUsers
{
    /// <summary>By their levels.</summary>
    public void SortList() => SetUsers(Users.OrderByDescending(user => user.ReachLevel));
}

public sealed partial class Vexo_ChefBattleClasses
{
    /// <summary>The points in anybody's text, if it is of the period that starts then.</summary>
    public static int GetTotalScore(string text, long eventStart) =>
        GetLightningClashPrefs_FromJson(text) is { } record && GameUtilities.IsEqual(record.EventStartDate, eventStart)
            ? record.TotalScore : 0;
}

public sealed partial class Vexo_ChefBattleEvent
{
    /// <summary>Points for the period, and for the match that the cloud's record carries. The duel's own come from its levels.</summary>
    public void AddMyScore(int points)
    {
        Store.AddScore(EventName, points);
        CloudRecord.AddMyScore(points);
    }
}

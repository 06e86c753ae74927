using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Competitive;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class BattleCloudRecord
{
    /// <summary>The index of the prize for the latest match, or for the next one if it is ready to start.</summary>
    public int GetRewardIndex
    {
        get
        {
            if (lightningClashEventMatchState == LightningClashEventMatchState.READY_TO_START_MATCH) return EventMatchIndex_Data;
            var lastPrizeIndex = Matches - 1;
            return EventMatchIndex > lastPrizeIndex ? lastPrizeIndex : EventMatchIndex_Data - 1;
        }
    }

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
    /// <summary>The place, counted from 0, or -1 for none.</summary>
    public int GetRank(string userId) => (Rows.FirstOrDefault(row => row.UserID == userId)?.Rank ?? 0) - 1;
}

public sealed partial class StarTournamentUsers
{
    /// <summary>Sorts the list by level.</summary>
    public void SortList() => SetUsers(Users.OrderByDescending(user => user.ReachLevel));
}

public sealed partial class Vexo_ChefBattleClasses
{
    /// <summary>Returns the points in a player's record if they belong to the period with this start, or else 0.</summary>
    public static int GetTotalScore(string text, long eventStart) =>
        GetLightningClashPrefs_FromJson(text) is { } record && GameUtilities.IsEqual(record.EventStartDate, eventStart)
            ? record.TotalScore : 0;
}

public sealed partial class Vexo_ChefBattleEvent
{
    /// <summary>Adds points to the score of the period, and to the match in the cloud record.</summary>
    public void AddMyScore(int points)
    {
        Store.AddScore(EventName, points);
        CloudRecord.AddMyScore(points);
    }
}

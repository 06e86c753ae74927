using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Events.Team;

/// <summary>One member's quests in one period. As JSON it stands in his record in the cloud, where his team mates read it.</summary>
public sealed class Vexo_TeamQuestPlayerPrefs
{
    public long EventStartDate { get; set; }
    public string currentTeamID { get; set; } = "";

    /// <summary>0 until he is done with a period that is over.</summary>
    public long EventFinishedDate { get; set; }

    /// <summary>Completed and claimed: only these earn stars.</summary>
    public List<string> myDoneTasks { get; set; } = [];
    public string myActiveTask { get; set; } = "";
    public List<int> myActiveTaskProgress { get; set; } = [];
    public List<string> myRewardCollectedIds { get; set; } = [];
    public List<string> myRewardsToCollectIds { get; set; } = [];

    /// <summary>Null for an empty text, and for one that can't be read.</summary>
    public static Vexo_TeamQuestPlayerPrefs? ConvertPrefs(string? text) => JsonForms.Stored.Read<Vexo_TeamQuestPlayerPrefs>(text);

    /// <summary>A member's, if it is of this period and this team.</summary>
    public static Vexo_TeamQuestPlayerPrefs? Of(LBUserDetail user, long start, string teamId) =>
        ConvertPrefs(user.TeamQuestPrefsDatastring) is { } prefs && prefs.currentTeamID == teamId
        && EventPeriod.IsSame(prefs.EventStartDate, start) ? prefs : null;

    public string ToText() => JsonForms.Stored.Write(this);

    /// <summary>Nothing happens for one that has been collected.</summary>
    public void AddRewardToClaim(string id)
    {
        if (!myRewardCollectedIds.Contains(id)) myRewardsToCollectIds = [.. myRewardsToCollectIds.Union([id])];
    }

    public void OnRewardCollected(string id)
    {
        myRewardsToCollectIds.Remove(id);
        myRewardCollectedIds = [.. myRewardCollectedIds.Union([id])];
    }

    /// <summary>The quest counts for the team from now on, and is no longer held.</summary>
    public void MarkDone(string id)
    {
        myDoneTasks = [.. myDoneTasks.Union([id])];
        if (myActiveTask == id)
        {
            myActiveTask = "";
            myActiveTaskProgress = [];
        }
    }

    /// <summary>Of the quest that he holds, by the number of its goal.</summary>
    public int ProgressOf(int goal) => Math.Max(0, myActiveTaskProgress.ElementAtOrDefault(goal));
}

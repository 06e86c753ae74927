using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Events.Team;

/// <summary>A member's quests in one period, stored as JSON in the member's record in the cloud. Teammates read them there.</summary>
public sealed class Vexo_TeamQuestPlayerPrefs
{
    public long EventStartDate { get; set; }
    public string currentTeamID { get; set; } = "";

    /// <summary>The time in ticks at which the period was over and nothing was left to claim. 0 until then.</summary>
    public long EventFinishedDate { get; set; }

    /// <summary>The completed quests, which earn stars. The active quest isn't among them, even if it is completed.</summary>
    public List<string> myDoneTasks { get; set; } = [];
    public string myActiveTask { get; set; } = "";
    public List<int> myActiveTaskProgress { get; set; } = [];
    public List<string> myRewardCollectedIds { get; set; } = [];
    public List<string> myRewardsToCollectIds { get; set; } = [];

    /// <summary>Parses a member's quests. Returns null for an empty or unreadable text.</summary>
    public static Vexo_TeamQuestPlayerPrefs? ConvertPrefs(string? text) => JsonForms.Stored.Read<Vexo_TeamQuestPlayerPrefs>(text);

    /// <summary>Returns a member's quests if they belong to this period and this team.</summary>
    public static Vexo_TeamQuestPlayerPrefs? Of(LBUserDetail user, long start, string teamId) =>
        ConvertPrefs(user.TeamQuestPrefsDatastring) is { } prefs && prefs.currentTeamID == teamId
        && EventPeriod.IsSame(prefs.EventStartDate, start) ? prefs : null;

    public string ToText() => JsonForms.Stored.Write(this);

    /// <summary>Adds a reward, unless it has been collected already.</summary>
    public void AddRewardToClaim(string id)
    {
        if (!myRewardCollectedIds.Contains(id)) myRewardsToCollectIds = [.. myRewardsToCollectIds.Union([id])];
    }

    public void OnRewardCollected(string id)
    {
        myRewardsToCollectIds.Remove(id);
        myRewardCollectedIds = [.. myRewardCollectedIds.Union([id])];
    }

    public void MarkDone(string id)
    {
        myDoneTasks = [.. myDoneTasks.Union([id])];
        if (myActiveTask == id)
        {
            myActiveTask = "";
            myActiveTaskProgress = [];
        }
    }

    /// <summary>Returns the progress towards a goal of the current quest, by the goal's number.</summary>
    public int ProgressOf(int goal) => Math.Max(0, myActiveTaskProgress.ElementAtOrDefault(goal));
}

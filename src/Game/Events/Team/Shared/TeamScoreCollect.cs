using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>A team event in which every won level is a point.</summary>
/// <param name="scoreKey">Where the player's record takes his points from; their date stands under the same name with "_Date".</param>
public abstract class TeamScoreCollect<T>(
    Vexo_EventsStarterController events, SocialData social, string eventName, string recordKey, string scoreKey)
    : TeamEvent<T>(events, social, eventName, recordKey) where T : TeamRecord, new()
{
    /// <summary>A member gets this part of the team's prize, however many they are.</summary>
    public const int Parts = APIHandler.MaxPlayersCountForTeam;

    public override void OnLevelWin(LevelOutcome outcome) => IncreaseScore(1);

    public void IncreaseScore(int scoreAmount) => Game.SPrefs.InOneWrite(() =>
    {
        if (Running is null || HasTooFewMembers) return;
        TakeFromOtherDevices();
        ChangeRunning(record => record.OwnPoints = Math.Clamp(record.OwnPoints + scoreAmount, 0, Contribution.MostPoints));
        LastAddedProgress += scoreAmount;
        SaveAPIData();
    });

    /// <summary>A player's points, and when his own record of the event was begun.</summary>
    protected abstract (int Score, long Date) ScoreOf(LBUserDetail user);

    protected override int? LatestPointsOf(LBUserDetail user, EventPeriod period) =>
        ScoreOf(user) is var (score, date) && period.Start.Date.Ticks <= date && date < period.End.Ticks ? score : null;

    protected override void Publish(T? running)
    {
        if (running is not null)
        {
            Game.SPrefs.SetInt(scoreKey, running.OwnPoints);
            Game.SPrefs.SetString($"{scoreKey}_Date", $"{running.StartDate}");
        }
        else if (IsOffered && Game.SPrefs.HasKey(scoreKey)) Game.SPrefs.DeleteKey(scoreKey);
    }
}

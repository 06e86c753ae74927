using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>A team event in which every won level earns a point.</summary>
/// <param name="scoreKey">
/// The key of the points that go into the player's record. This key plus "_Date" holds the date on which the event's record began.
/// </param>
public abstract class TeamScoreCollect<T>(
    Vexo_EventsStarterController events, SocialData social, string eventName, string recordKey, string scoreKey)
    : TeamEvent<T>(events, social, eventName, recordKey) where T : TeamRecord, new()
{
    /// <summary>The number of parts in a team's prize. Each member gets one of them, whatever the size of the team.</summary>
    public const int Parts = APIHandler.MaxPlayersCountForTeam;

    public override void OnLevelWin(LevelOutcome outcome) => IncreaseScore(1);

    public void IncreaseScore(int scoreAmount) => Game.SPrefs.InOneWrite(() =>
    {
        if (Running is null || HasTooFewMembers) return;
        TakeFromOtherDevices();
        ChangeRunning(record => record.OwnPoints = Math.Clamp(record.OwnPoints + scoreAmount, 0, Contribution.MaxPoints));
        LastAddedProgress += scoreAmount;
        SaveAPIData();
    });

    /// <summary>Returns a player's points, and the date on which their record of the event began.</summary>
    protected abstract (int Score, long Date) ScoreOf(LBUserDetail user);

    protected override int? LatestPointsOf(LBUserDetail user, EventPeriod period)
    {
        var (score, date) = ScoreOf(user);
        var isInPeriod = period.Start.Date.Ticks <= date && date < period.End.Ticks;
        return isInPeriod ? score : null;
    }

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

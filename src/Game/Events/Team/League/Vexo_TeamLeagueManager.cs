using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>Ranks teams by the levels that their members win. It writes only the score of the player's own team.</summary>
public sealed class Vexo_TeamLeagueManager(Vexo_EventsStarterController events, SocialData social, TeamLeagueData data)
    : TeamScoreCollect<TeamTournamentUsersClass>(
        events, social, EventKeys.TeamLeague, DBKeys.TeamTournamentDataKey, DBKeys.TeamTournamentScore)
{
    /// <summary>The points that a member needs for a share of the prize.</summary>
    public const int RequiredScore = 5;

    /// <summary>The number of teams to fetch at a time. A server limits the calls of each game.</summary>
    private const int BatchSize = 20;

    private const double SecondsBetweenBatches = 0.5;

    /// <summary>The time after which a rival's members are read again, even if the team's record looks the same.</summary>
    private const double MaxRosterSeconds = 300;

    public TeamLeagueData Data => data;

    public override int TeamMemeberRequired => 1;

    public override int ListenerOrder => LevelListenerOrder.TeamLeague;

    /// <summary>The team's place on the podium, from 1 to 3, while the player's share is still unpaid. Otherwise 0.</summary>
    public int PodiumPlace
    {
        get
        {
            if (!IsOver || Record is not { IsFinal: true, IsClaimed: false } league) return 0;
            if (ShareOf(league, league.OwnPoints).Count == 0) return 0;
            var rank = league.GetMyTeamRank();
            return rank <= 3 ? rank : 0;
        }
    }

    // Within a team, members are ranked from 0.
    protected override int FirstRank => 0;

    private readonly Dictionary<string, Roster> rosters = [];

    /// <summary>The number of teams picked so far.</summary>
    private int RandomClick;

    /// <summary>Returns the share of a member with this many points, by the current standings.</summary>
    public RewardList ShareOf(TeamTournamentUsersClass league, int points) =>
        points >= RequiredScore ? data.EachUserRewardData.ElementAtOrDefault(league.GetMyTeamRank() - 1) ?? [] : [];

    /// <summary>
    /// Picks a public team with room, for a player without a team. Every third pick goes by size: first the fullest team, then the fourth
    /// fullest, and so on. The others are random.
    /// </summary>
    public TeamDetail? PickTeam()
    {
        var teams = Social.AllTeams.Teams.Values.Where(team => !team.IsPrivate)
            .Where(team => team.RequiredLevel <= Game.MyDB.CurrentLevel && team.Member < APIHandler.MaxPlayersCountForTeam)
            .OrderByDescending(team => team.Member).ToList();
        if (teams.Count == 0) return null;

        var pick = RandomClick;
        RandomClick++;
        return pick % 3 == 0 ? teams[Math.Min(pick, teams.Count - 1)] : Game.DiceFor("Random team").Pick(teams);
    }

    /// <summary>For testers: 1,000 points.</summary>
    public void TestAdd10Score() => IncreaseScore(1000);

    protected override (int Score, long Date) ScoreOf(LBUserDetail user) => (user.TeamTournamentScore, user.TeamTournamentScoreUpdatedDate);

    protected override RewardList DueOf(TeamTournamentUsersClass record) =>
        record is { IsFinal: true, IsClaimed: false } ? ShareOf(record, record.OwnPoints) : [];

    protected override void MarkPaid(TeamTournamentUsersClass record)
    {
        if (DueOf(record).Count > 0) record.IsClaimed = true;
    }

    protected override void RememberPaid(TeamTournamentUsersClass record, TeamTournamentUsersClass earlier) =>
        record.IsClaimed = earlier.IsClaimed;

    protected override async Task<bool> LoadOthers(TeamTournamentUsersClass record, bool isOver)
    {
        if (!isOver) await TellTeamScore(record);
        if (!await Social.AllTeamsListener.LoadLatestTeams()) return false;

        var clock = Game.Clocks.Real;
        var rivals = GetRequiredTeam(record, isOver);
        foreach (var former in rosters.Keys.Except(rivals).ToList()) rosters.Remove(former);

        var outdated = rivals.FindAll(id => isOver || IsOutdated(id));
        foreach (var (round, batch) in outdated.Chunk(BatchSize).Index())
        {
            if (round > 0)
            {
                var pauseEnd = clock.Now + SecondsBetweenBatches;
                await clock.WaitUntil(() => clock.Now >= pauseEnd, sleep: 10);
            }
            // The teams of one batch are read at the same time.
            var reads = batch.Select(id => (id, VersionOf(id), Social.LoadTeamUsers.FetchUsersOfTeam(id))).ToList();
            foreach (var (id, version, read) in reads)
            {
                if (await read is not { } members) return false;
                rosters[id] = new(members, version, clock.Now);
            }
        }

        return true;

        bool IsOutdated(string id) => rosters.GetValueOrDefault(id) is not { } roster
            || roster.Version != VersionOf(id) || clock.Now - roster.ReadAt > MaxRosterSeconds;
    }

    protected override void Recount(TeamTournamentUsersClass record, EventPeriod period)
    {
        var stored = record.eventGrpTeams.DistinctBy(team => team.TeamID).ToDictionary(team => team.TeamID);
        var rivals = Social.APIHandler.IsLoadedUsersAndTeams ? GetRequiredTeam(record, record.IsFinal) : [.. stored.Keys];
        var others = rivals.Except([record.TeamId]).Order(StringComparer.Ordinal);
        record.eventGrpTeams = [.. others.Prepend(record.TeamId).Select(RowOf)];
        foreach (var (rankFromZero, team) in record.GetSortedParticipantTeams().Index()) team.Rank = rankFromZero;

        TeamTournamentTeam RowOf(string id)
        {
            var known = stored.GetValueOrDefault(id) ?? new() { TeamID = id };
            var row = known.UpdateTeamData(Social.AllTeams.Teams.GetValueOrDefault(id));
            var score = id == record.TeamId
                ? record.GetTeamScore()
                : rosters.GetValueOrDefault(id)?.Score(period, user => PointsOf(user, period, id) ?? 0);
            if (score is null) return row;
            // Long after the end, the members' records may no longer contain the period. The stored score then stays.
            if (score == 0 && record.IsFinal) return row;
            return row with { ReachScore = score.Value };
        }
    }

    /// <summary>
    /// Writes the team's score. No device ranks teams by this score, but the write makes the team one of the most recently updated ones,
    /// which other teams load as rivals.
    /// </summary>
    private async Task TellTeamScore(TeamTournamentUsersClass record)
    {
        var score = record.GetTeamScore();
        if (Social.AllTeams.GetTeamDetail(record.TeamId)?.TrmScore == score) return;
        await Social.TeamManager.ChangeTeam(record.TeamId, team =>
        {
            team.TrmScore = score;
            return team.HasChanges && team.MemberIds.Contains(record.CurrentUserID);
        });
    }

    /// <summary>
    /// Returns the ids of the rivals. A finished league keeps the teams that have scored in it, whatever has become of them.
    /// </summary>
    private List<string> GetRequiredTeam(TeamTournamentUsersClass record, bool isOver)
    {
        var largeTeams = Social.AllTeams.Teams.Values.Where(team => team.Member >= APIHandler.memberRequirementForTeamEvents);
        var scorers = record.eventGrpTeams.Where(team => isOver && team.Gain > 0);
        return [.. largeTeams.Select(team => team.TeamID).Union(scorers.Select(team => team.TeamID)).Except([record.TeamId])];
    }

    /// <summary>Returns a text that changes with every win of a member, because a team's score is the sum of its members' levels.</summary>
    private string VersionOf(string teamId) =>
        Social.AllTeams.GetTeamDetail(teamId) is { } team ? $"{team.TeamScore} {team.TeamUserIDs}" : "";

    /// <summary>A rival's members, as they were last read.</summary>
    /// <param name="Version">The result of <see cref="VersionOf"/> at that time.</param>
    private sealed record Roster(List<LBUserDetail> Members, string Version, double ReadAt)
    {
        private TTKeyPair? cachedSum;

        public int Score(EventPeriod period, Func<LBUserDetail, int> pointsOf)
        {
            var key = period.ToText();
            if (cachedSum?.Key != key) cachedSum = new(key, Members.Sum(pointsOf));
            return cachedSum.Score;
        }
    }
}

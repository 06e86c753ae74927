using Dornapel.Game.PlayerData;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Generated players and teams, for testers and small scenes. Their ids are not numbers, so they never match a real player's.
/// </summary>
public sealed class TestPeople(SocialData social)
{
    private const int PlayersWithoutTeam = 40;
    private const int PlayersInCrowd = 2000;
    private const int TeamsInCrowd = 400;
    private const int MaxWrites = 50;

    /// <summary>
    /// The number of members of each team. There are more teams than a leaderboard shows, even in the player's country alone.
    /// </summary>
    private static readonly int[] TeamSizes = [30, 29, 24, 20, 18, 15, 12, 12, 1, 3, .. Enumerable.Range(0, 44).Select(n => 6 + n % 6)];

    public List<LBUserDetail> AllUserList { get; } = [];

    public List<TeamDetail> AllTeamList { get; } = [];

    private TeamModuleScriptable Lists => social.teamModuleScriptable;

    private Dice Dice => social.Game.DiceFor("TestPeople");

    /// <summary>Returns a random name for a generated player.</summary>
    public string GetRandomName() => Dice.Pick(Lists.NameList);

    /// <summary>Generates enough players and teams for every list and every team event. Some players have no team.</summary>
    /// <param name="isCrowd">Generates 2,000 players in 400 teams, which is more than a game ever loads.</param>
    public TestPeople Generate(bool isCrowd = false)
    {
        List<int> sizes = [.. TeamSizes];
        // The other teams of a crowd have one to seven members.
        if (isCrowd) sizes.AddRange(Enumerable.Range(0, TeamsInCrowd - sizes.Count).Select(n => 1 + n * 3 % 7));
        GenerateDummyUsers(isCrowd ? PlayersInCrowd : sizes.Sum() + PlayersWithoutTeam);
        foreach (var size in sizes) GenerateDummyTeams(size);
        return this;
    }

    /// <summary>Generates ten players and their team.</summary>
    public TestPeople TestUsersGenerator()
    {
        GenerateDummyUsers(count: 10);
        GenerateDummyTeams(isLevelRequired: true);
        return this;
    }

    /// <summary>Adds a player, unless they are already in the list or their id is empty or has a dot.</summary>
    public void AddUserIfNotExist(LBUserDetail user)
    {
        if (user.ID != "" && !user.ID.Contains('.') && !AllUserList.Exists(other => other.ID == user.ID)) AllUserList.Add(user);
    }

    /// <summary>Adds a team, unless it is already in the list. A team that has lost its id is removed.</summary>
    public void AddTeamIfNotExist(TeamDetail team)
    {
        if (team.TeamID == "") AllTeamList.RemoveAll(other => ReferenceEquals(other, team));
        else if (!AllTeamList.Exists(other => other.TeamID == team.TeamID)) AllTeamList.Add(team);
    }

    /// <summary>Generates players. Every second one is from the player's country.</summary>
    public void GenerateDummyUsers(int count)
    {
        var now = social.Game.Calendar.Now.Ticks;
        var end = AllUserList.Count + count;
        for (var i = AllUserList.Count; i < end; i++)
        {
            var daily = Dice.Next(0, 25);
            // Every name is used once before any is used again, with a number.
            var round = i / Lists.NameList.Count;
            var name = Lists.NameList[i % Lists.NameList.Count];
            AddUserIfNotExist(new()
            {
                ID = $"t{i + 1}",
                DisplayName = $"{name}{(round == 0 ? "" : round + 1)}",
                AvtarPic = Dice.Pick(Lists.FacesOf(name)),
                AvtarFrame = Dice.Next(Lists.Frames),
                ReachLevel = Dice.Next(10, 100),
                Country = CountryOf(i),
                Help = Dice.Next(5),
                Request = Dice.Next(5),
                DailyLeaderBoardDate = social.Today,
                DailyLeaderBoardScore = daily,
                WeeklyLeaderBoardDate = social.ThisWeek,
                WeeklyLeaderBoardScore = daily + Dice.Next(60),
                TeamTournamentScore = Dice.Next(120),
                TeamTournamentScoreUpdatedDate = now,
                TeamTreasureScore = Dice.Next(40),
                TeamTreasureScoreUpdateDate = now,
                UserJoinDate = social.Game.GameUtilities.GetJoinDate,
                LastUpdateTime = social.Now,
            });
        }
    }

    /// <summary>Generates a team from players who have none. Its leader is above level 20, and every seventh team is private.</summary>
    public void GenerateDummyTeams(int size = APIHandler.MaxPlayersCountForTeam, bool isLevelRequired = false)
    {
        var free = AllUserList.FindAll(user => user.TeamID == "");
        var leaders = free.FindAll(user => user.ReachLevel > 20);
        if (leaders.Count == 0) return;
        var leader = Dice.Pick(leaders);
        var number = AllTeamList.Count;
        var team = new TeamDetail
        {
            TeamID = $"testteam{number + 1}",
            TeamName = $"Team{GetRandomName()}",
            TeamDESC = $"Desc{GetRandomName()}",
            Leader = leader.ID,
            Country = CountryOf(number),
            // Icon 0 means that none was chosen.
            TeamIcon = Math.Min(Dice.Next(Lists.TeamIcons) + 1, Lists.TeamIcons - 1),
            // Half of the teams require no level. Otherwise a tester who has just unlocked teams could join none.
            RequiredLevel = number % 4 < 2 && !isLevelRequired ? 0 : leader.ReachLevel,
            TeamType = $"{(number % 7 == 6 ? SelectTeamType.Private : SelectTeamType.Public)}",
            LastUpdateTime = social.Now,
        };
        foreach (var user in free.Where(user => user != leader).Prepend(leader).Take(size))
        {
            user.TeamID = team.TeamID;
            user.ReachLevel = Math.Max(user.ReachLevel, team.RequiredLevel);
            team.AddMember(user);
            team.Help += user.Help;
            team.TeamRequest += user.Request;
            team.TrmScore += user.TeamTournamentScore;
        }
        AddTeamIfNotExist(team);
    }

    /// <summary>
    /// Stores the generated players and teams in the cloud, over the data of earlier runs. A server allows this only to staff.
    /// </summary>
    public async Task<bool> LoadUsersAndTeamsOnServer()
    {
        var writes = AllUserList.Select(user => Write.Set(DocumentPaths.GetLBUserData(user.ID), user.ToDictionary()))
            .Concat(AllTeamList.Select(team => Write.Set(DocumentPaths.GetLBTeamData(team.TeamID), team.ToDictionary())));
        foreach (var batch in writes.Chunk(MaxWrites))
        {
            if (await social.Cloud.Commit(batch) != CloudStatus.Done) return false;
        }
        return true;
    }

    private string CountryOf(int number) => number % 2 == 0 ? social.Country : TeamModuleScriptable.GetCountryFromIndex(Dice.Next(5));
}

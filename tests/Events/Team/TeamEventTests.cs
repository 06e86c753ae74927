/*
 * Plays the team treasure, the league and the quest in simulated games that meet in one shared
 * cloud, and checks points, standings and coins. A typical test starts signed-in games with
 * Player, puts them in a team with Team, Crowd or Join, adds points with Win, and measures the
 * coins paid with Earned. Games learn of each other through the cloud while they are driven, so a
 * change made in one is checked in another after ReceiveNews or a further Drive. Steps such as
 * "skip 4d" or Quit with a time span move a game past the end of an event.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Inbox;
using Dornapel.Game.Events.Team;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Platform.Online;

namespace Dornapel.Tests.Events.Team;

/// <summary>Whole games that share a cloud, which applies the server's rules.</summary>
public sealed partial class TeamEventTests : IDisposable
{
    /// <summary>The treasure runs from Friday to Sunday, the league until Tuesday, and the quest from Monday to Thursday.</summary>
    private static readonly DateTime Saturday = new(2025, 1, 11, 10, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so the cloud and the list of
    /// games start empty each time, and no team or score passes from one test to the next.
    /// </summary>
    private readonly TestCloud cloud = new();
    /// <summary>
    /// Player adds each game it creates here, which lets Dispose reach games that a test holds only
    /// in a local variable. The count also provides the seed of the next game.
    /// </summary>
    private readonly List<DrivenGame> games = [];

    public void Dispose() => games.ForEach(game => game.Dispose());

    [Fact]
    public void Two_teams_play_the_treasure_and_the_league_and_a_late_player_is_paid_once()
    {
        // Nine players are one too few for the treasure but enough for the league, so the first
        // win below counts 0 points in one and 1 in the other. The tenth player joins only after
        // that.
        var big = Team(9, Saturday);
        var small = Team(5, Saturday);
        big[0].Drive("home; press Team treasure").Expect(look => look.Texts.Contains("For teams of 10 or more")).Drive("press Play");
        Win(big[0], 1).Expect(look => look.Open.Count == 0);
        Assert.Equal((0, 1), (Treasure(big[0]).Record!.OwnPoints, League(big[0]).Record!.OwnPoints));

        big.Add(Join(Player(Saturday), big[0]));
        ReceiveNews(big);
        // The last player wins before the first jar is reached, and is then away for a week.
        var late = Win(big[9], 12).Quit(TimeSpan.FromDays(7));
        var present = big[..9];
        // The wins add up to 108 and lie around the limits checked below. Players with 10 and 9
        // points fall on either side of the ten that a jar asks for, and those with 9 and 4 on
        // either side of the five for the league. The two players with 20 points tie, and the
        // places pay 200 to one and 100 to the other.
        foreach (var (game, wins) in present.Zip([30, 20, 20, 11, 10, 9, 4, 4, 0])) Win(game, wins);
        foreach (var game in small) Win(game, 6);
        ReceiveNews([.. present, .. small]);
        foreach (var game in present.Concat(small)) game.Await(League(game).Refresh());

        // The nine players have won 108 levels, and the late one 12. The league also counts the win before the team had ten members.
        Assert.Single(present.Select(game => Standings(Treasure(game).Record!)).Distinct());
        Assert.Equal(108 + 12, Treasure(big[8]).Record!.GetTeamScore());
        Assert.All(present.Concat(small), game =>
            Assert.Equal([108 + 12 + 1, 5 * 6], League(game).Record!.GetSortedParticipantTeams().Select(team => team.Gain)));
        Assert.Equal(108 + 12 + 1, cloud.Staff.Read(DocumentPaths.GetLBTeamData(League(big[0]).Record!.TeamId))!.Int("TrmScore"));
        // Two jars pay 100 and 150 coins to each player with at least ten points.
        Assert.Equal([250, 250, 250, 250, 250, 0, 0, 0, 0],
            present.Select(game => Treasure(game).PendingRewards.AmountOf(RewardTypes.Coin)));

        // The game is killed inside the measured action, so the 100 coins count only if they
        // survive a restart. The next line checks that the other jar, worth 150, is still waiting.
        Assert.Equal(100, Earned(big[0], () => big[0].Drive("press Team treasure; wait 1; press Chest 1").Kill()));
        Assert.Equal(150, Treasure(big[0].Drive("home")).PendingRewards.AmountOf(RewardTypes.Coin));

        // Places in the treasure pay 300, 200 and 100; ranks in the league pay 600 and 400, to players with at least five points.
        Assert.Equal(
            [150 + 300 + 600, 250 + 200 + 600, 250 + 100 + 600, 850, 850, 600, 0, 0, 0, 400, 400, 400, 400, 400],
            present.Concat(small).Select(game => Earned(game, () => ClaimResults(game.Drive("skip 4d")))));

        // The games were already four days ahead, so three more days bring them to the next
        // Saturday, when a new treasure runs. They have then caught up with the late player, who
        // was away for seven days.
        foreach (var game in present) Win(game.Drive("skip 3d"), 1);
        const int welcomeBack = 250;
        // With 12 points the late player gets both jars, 100 + 150, but no place, because three
        // others have 30, 20 and 20. The league adds 600 for the first rank. The second call,
        // after a restart, must find nothing more to claim.
        Assert.Equal(250 + 600 + welcomeBack, Earned(late, () => ClaimResults(late)));
        Assert.Equal(0, Earned(late.Kill(), () => ClaimResults(late)));
        // In the next treasure, each of the nine others has won a level.
        Assert.Equal(9, Treasure(late).Record!.GetTeamScore());
        // A write that breaks the server's rules might leave the scores above unchanged, so the
        // logs of all games are searched for a refusal as well.
        Assert.DoesNotContain(games.SelectMany(game => game.Log), line => line.Contains("refuse", StringComparison.OrdinalIgnoreCase));
    }

    [Fact]
    public void A_team_stays_in_the_treasure_when_a_member_leaves()
    {
        var team = Team(10, Saturday);
        // Six players with 10 points make 60. After the tenth member has left, the nine others win
        // 10 each, so the score must reach 60 + 90 = 150 although the team is now below the ten
        // members needed to enter.
        foreach (var game in team[..6]) Win(game, 10);
        Assert.Equal(TeamResult.Done, team[9].Await(team[9].Social.TeamMembership.LeaveTeam_JoinNewIfProvided()));
        ReceiveNews(team);
        // As if this player had never been online while the team had ten members.
        Treasure(team[8]).ClearDataKey();

        foreach (var game in team[..9]) Treasure(Win(game, 10)).OnPanelShown();
        ReceiveNews(team);
        Assert.All(team[..9], game => Assert.Equal(150, Treasure(game).Record!.GetTeamScore()));
        Assert.All(team[..9], game => Assert.Equal(100 + 150, Earned(game, () =>
            game.Drive("home; press Team treasure; wait 1").Expect(look => look.Open.Contains("TeamTreasure")).Drive("back; wait 1"))));
    }

    [Fact]
    public void Values_that_a_tester_types_or_clears_are_saved()
    {
        var game = Join(Player(Saturday), Crowd("7000001", Saturday, points: 0));
        Type("Treasure score", 7);
        Assert.Equal(7, Treasure(game).Record!.OwnPoints);
        game.App.Sockets.TesterActions.All.Single(action => action is { Group: TesterAction.Clearing, Name: "Treasure" }).Run();
        // After the clearing, either no record or a record with 0 points is accepted.
        Assert.Equal(0, Treasure(game.Drive("wait 0.1").Kill().Drive("home")).Record?.OwnPoints ?? 0);

        // Two days after Saturday is Monday, the day on which the quest starts.
        game.Drive("skip 2d; home");
        // Finishes quest 1.
        Type("Quest number", 1);
        // Taken after Type has restarted the game. The last check looks the quest up again for the
        // same reason.
        var quest = Quest(game);
        var data = Quest(game).teamQuestData;
        Assert.True(quest.IsRewardCollected(data.GetQuestIDOf(data.TeamSingleQuestDatas[0])));
        Assert.True(game.Await(quest.TakePlace(data.TeamSingleQuestDatas.First(quest.CanChoose))));
        Type("Quest progress", 2);
        Assert.Contains(2, Quest(game).TeamQuestPlayerPrefs.myActiveTaskProgress);

        // Restarts the game after each entry, so the checks read what was saved and not what was
        // left in memory. Single makes the test fail if a field is missing or its name is used
        // twice.
        void Type(string name, int number)
        {
            Assert.NotNull(game.App.Sockets.TesterFields.All.Single(field => field.Name == name).Run(number));
            game.Kill().Drive("home");
        }
    }

    [Fact]
    public void The_league_page_closes_when_the_player_is_removed_from_the_team()
    {
        var team = Team(3, Saturday);
        var member = Win(team[2], 1).Drive("home; press Team league; wait 1").Expect(look => look.Open.Contains("TeamLeague"));

        Assert.Equal(TeamResult.Done, team[0].Await(team[0].Social.TeamMembership.Dismiss(member.Social.PlayerId!)));
        ReceiveNews(team);

        member.Drive("wait 1").Expect(look => !look.Open.Contains("TeamLeague"));
        Assert.Null(League(member).Record);
    }

    [Fact]
    public void Changing_teams_resets_the_players_points_but_keeps_earned_rewards()
    {
        var old = Crowd("7000001", Saturday, points: 6);
        var next = Crowd("7000002", Saturday, points: 0);
        // The crowd brings 10 × 6 = 60 points and she adds 10. The resulting 70 fill the first
        // jar, which is her pending 100 coins when she leaves the team.
        var ann = Win(Join(Player(Saturday), old), 10);
        var bob = Join(Player(Saturday), old);
        Assert.Equal((70, 100), (Treasure(bob).Record!.GetTeamScore(), Treasure(ann).PendingRewards.AmountOf(RewardTypes.Coin)));

        ReceiveNews([Join(ann, next), bob]);
        Assert.Equal((0, 0), (Treasure(ann).Record!.GetTeamScore(), League(ann).Record!.OwnPoints));
        Assert.Equal(60, Treasure(bob).Record!.GetTeamScore());
        // The page is opened twice, and the jar from the old team must pay only once.
        Assert.Equal(100, Earned(ann.Kill(), () => ann.Drive("home; press Team treasure; home; press Team treasure; home")));
        Assert.Equal((0, 60), (Treasure(Join(ann, old)).Record!.OwnPoints, Treasure(ann).Record!.GetTeamScore()));

        // Jar 1 has already paid her, and the team has yet to reach the next.
        Assert.Equal(0, Earned(Win(ann, 10), () => ann.Drive("home; press Team treasure; wait 1; back; home")));
        Assert.Equal((70, true), (Treasure(ann).Record!.GetTeamScore(), Treasure(ann).Record!.IsClaimed(0)));
    }

    [Fact]
    public void A_player_on_two_devices_loses_no_win_and_is_paid_once()
    {
        var first = Join(Player(Saturday, account: "ann"), Crowd("7000001", Saturday, points: 6));
        var second = Player(Saturday, account: "ann").Drive("home; wait 1");
        ReceiveNews([Win(first, 6), second]);
        ReceiveNews([Win(second, 3), first]);
        // Each device must add its wins to those of the other, 6 + 3 = 9, and not overwrite them.
        Assert.Equal((9, 9), (Treasure(first).Record!.OwnPoints, League(first).Record!.OwnPoints));

        second.Kill(TimeSpan.FromDays(3));
        // These wins come while the second device is closed, so it must take them from the cloud
        // at its next start. The total of 6 + 3 + 4 = 13 passes the ten points needed for the jar
        // and beats the 6 points of each crowd member.
        Win(first, 4).Quit();
        // The second device has its own record of the treasure, and loads another with the save. Only one of them may pay.
        ClaimResults(second.Drive("wait 1; home; wait 1"));
        // 500 coins at the start, 100 for coming back, 100 from a jar, and 300 for the first place
        Assert.Equal(500 + 100 + 100 + 300, second.Look.Coins);
        var isLeftToClaim = Treasure(second).IsOver;
        Assert.False(isLeftToClaim);
        Assert.Equal(6 + 3 + 4, StoredPoints(EventKeys.TeamTreasure, start: Saturday.AddDays(-1)));

        // Reads the points from the user's document in the cloud, not from a game. A contribution
        // is found by the event's name and the midnight on which the event starts, hence
        // Date.Ticks. The result is null if there is none.
        int? StoredPoints(string name, DateTime start) =>
            Contribution.Find(new(cloud.Staff.Read(DocumentPaths.GetLBUserData("1"))!), name, start.Date.Ticks)?.Points;
    }

    [Fact]
    public void A_reward_won_offline_is_paid_even_if_another_device_saw_the_event_end_without_a_reward()
    {
        var phone = Win(Join(Player(Saturday, account: "ann"), Crowd("7000001", Saturday, points: 6)), 3);
        var tablet = Player(Saturday, account: "ann").Drive("home; wait 1");
        phone.Game.InternetConnection.IsInternetOff = true;
        Win(phone, 12).Kill(TimeSpan.FromDays(3));
        // The tablet knows of only 3 points, too few for a jar or a place, and closes the event
        // without a reward. The phone holds 3 + 12 = 15 and starts afterwards, so the closed event
        // in the shared save must not cancel what it has earned.
        ClaimResults(tablet.Quit(TimeSpan.FromDays(3)).Drive("wait 1; home; wait 1"));
        var isLeftToClaim = Treasure(tablet).IsOver;
        Assert.False(isLeftToClaim);
        tablet.Quit();

        // The reward is a jar and the first place.
        Assert.Equal(100 + 300, Treasure(phone.Drive("wait 1; home; wait 1; home")).PendingRewards.AmountOf(RewardTypes.Coin));
    }

    [Fact]
    public void The_inbox_announces_no_reward_after_an_event_that_pays_nothing()
    {
        // She leads a crowd without points, but a single point is below the ten that a reward asks
        // for.
        var ann = Win(Join(Player(Saturday), Crowd("7000001", Saturday, points: 0)), 1).Drive("skip 3d; wait 1");
        Assert.True(Treasure(ann).IsOver);
        Assert.False(InboxFeature.IsReward(Treasure(ann).thisEvent));
    }

    [Fact]
    public void A_jar_opened_on_one_device_is_not_paid_again_on_another_that_has_left_the_team()
    {
        var old = Crowd("7000001", Saturday, points: 6);
        var next = Crowd("7000002", Saturday, points: 0);
        var phone = Win(Join(Player(Saturday, account: "ann"), old), 10);
        var tablet = Player(Saturday, account: "ann").Drive("home; wait 1; home");
        tablet.Game.InternetConnection.IsInternetOff = true;
        var coins = phone.Look.Coins;
        Assert.NotNull(Treasure(tablet).OpenBox(0));
        // A restarted game is online again, so the connection has to be cut a second time.
        // Otherwise the tablet could report the opened jar before the phone claims the same one.
        tablet.Kill().Game.InternetConnection.IsInternetOff = true;
        Assert.NotNull(Treasure(Join(phone, next)).ClaimOldTeamRewards());
        phone.Quit();

        tablet.Quit().Drive("home; wait 1; home");

        Assert.Equal((coins + 100, 0), (tablet.Look.Coins, Treasure(tablet).OldTeamRewards.Count));
    }

    [Fact]
    public void Actions_of_team_mates_do_not_restart_a_players_other_device()
    {
        var crowd = Crowd("7000001", Saturday, points: 6);
        var phone = Join(Player(Saturday, account: "ann"), crowd);
        var mate = Join(Player(Saturday), crowd);
        var tablet = Player(Saturday, account: "ann");
        // After a few starts, both devices have the same save.
        for (var i = 0; i < 3; i++)
            foreach (var device in (DrivenGame[])[phone, tablet]) device.Quit().Drive("home; wait 1; home").Quit();
        Win(mate, 2);
        Assert.Equal(62, Treasure(phone.Drive("home; wait 1")).Record!.GetTeamScore());
        phone.Quit();

        // The mate's wins change the team's score that the phone has seen, but not the player's
        // own progress. The tablet must therefore keep its save instead of swapping it for the one
        // in the cloud.
        Assert.False(tablet.Drive("home; wait 1").Game.CloudSave.Swap.HasSwapped);
    }

    [Fact]
    public void A_clock_that_was_wrong_for_a_while_pays_no_prize_twice_even_in_another_team()
    {
        var crowd = Crowd("7000001", Saturday, points: 6);
        var next = Crowd("7000002", Saturday, points: 6);
        var ann = Win(Join(Player(Saturday), crowd), 12);
        ReceiveNews([ann]);
        const int welcomeBackAfter60Days = 250;
        const int welcomeBackAfter4Days = 100;
        // She gets a jar, the first place in the treasure, and the first in the league.
        Assert.Equal(100 + 300 + 600 + welcomeBackAfter60Days + welcomeBackAfter4Days, Earned(ann, () =>
        {
            // The first step ends the events and pays all prizes. The second returns to the same
            // Saturday, where she scores 12 points again in another team. The third ends the same
            // events once more, and may add only the 100 coins for coming back after four days.
            foreach (var days in new[] { 60, -60, 4 })
            {
                ClaimResults(ann.Quit(TimeSpan.FromDays(days)).Drive("home; wait 3"));
                if (days < 0) Win(Join(ann, next), 12);
            }
        }));
    }

    [Fact]
    public void Test_teams_have_progress_in_all_three_events()
    {
        var ann = Player(Saturday);
        var people = new TestPeople(ann.Social).Generate();
        TestProgress.Give(people, ann.Game);
        Store(people.AllTeamList, people.AllUserList);
        Join(ann, people.AllTeamList.First(team => team is { Member: 18 })).Await(League(ann).Refresh());
        Assert.True(Treasure(ann).Record!.GetTeamScore() > 60);
        Assert.True(League(ann).Record!.eventGrpTeams.Count(team => team.Gain > 0) > 50);
        // Nine days after Saturday is the Monday of the second quest week.
        Assert.True(Quest(ann.Drive("skip 9d; wait 1")).Record!.GetTeamScore() > 8);
    }

    [Fact]
    public void Contributions_of_different_days_are_kept_apart()
    {
        LBUserDetail user = new();
        new Contribution(EventKeys.TeamTreasure, Saturday.Date.Ticks, Points: 70, TeamId: "7").WriteInto(user);
        Assert.Null(Contribution.Find(user, EventKeys.TeamTreasure, Saturday.Date.AddDays(1).Ticks));
        // The second write is for another day and must stand beside the first, whose 70 points are
        // checked next.
        new Contribution(EventKeys.TeamTreasure, Saturday.Date.AddDays(1).Ticks, Points: 12, TeamId: "7").WriteInto(user);
        Assert.Equal(70, Contribution.Find(user, EventKeys.TeamTreasure, Saturday.Date.Ticks)?.Points);
    }

    /// <summary>
    /// The fill is the score's share of the last goal, 200, within limits. One point would give
    /// 0.005 and is raised to 0.05, 90 points would give 0.45 and are held at 0.1, and 999 points
    /// stop at 1.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0.05f)] // a single point already shows
    [InlineData(90, 0.1f)] // the bar waits at the first jar, which needs 95 points
    [InlineData(100, 0.5f)] // 100 of the 200 points that the last jar needs
    [InlineData(150, 0.75f)]
    [InlineData(999, 1)]
    public void The_progress_bar_of_the_treasure_matches_its_jars(int score, float fill)
    {
        TeamTreasureGiftBox[] jars = [new(GoalScore: 95, FillerAmount: 0.1f, "", []), new(GoalScore: 200, FillerAmount: 1, "", [])];
        Assert.Equal(fill, new TeamTreasureData(MinRequiredLevelForGettingReward: 10, jars, []).FillOf(score));
    }

    /// <summary>
    /// Looks the event up in the game's current app at each call, which matters after a restart. It
    /// throws if the game was created without this feature, and so do League and Treasure.
    /// </summary>
    private static Vexo_TeamQuestEvent Quest(DrivenGame game) => game.App.Find<TeamQuestFeature>()!.Quest!;

    private static Vexo_TeamSingleQuestData QuestAt(DrivenGame game, int index) => Quest(game).teamQuestData.TeamSingleQuestDatas[index];

    private static Vexo_TeamLeagueManager League(DrivenGame game) => game.App.Find<TeamLeagueFeature>()!.League!;

    private static Vexo_TeamFortuneController Treasure(DrivenGame game) => game.App.Find<TeamTreasureFeature>()!.Treasure!;

    /// <summary>
    /// Turns the sorted players and their points into one text, so that Distinct can compare the
    /// records of different games by value, including their order.
    /// </summary>
    private static string Standings(TeamRecord record) =>
        string.Join(' ', record.GetSortedParticipantUsers().Select(user => (user.UserID, user.Gain)));

    /// <summary>
    /// Drives the games one after the other, so a game early in the list can't see what a later one
    /// sends. A test that needs news to travel back lists a game twice or calls this again.
    /// </summary>
    private static void ReceiveNews(List<DrivenGame> players) => players.ForEach(game => game.Drive("wait 0.4"));

    /// <summary>
    /// Counts every coin that arrives during the action, including a gift for coming back, but not
    /// rewards that are still pending. The balance is read through the game both times, so the
    /// action may restart it.
    /// </summary>
    private static int Earned(DrivenGame game, Action play)
    {
        var before = game.Game.MyDB.GetRewardData(RewardTypes.Coin);
        play();
        return game.Game.MyDB.GetRewardData(RewardTypes.Coin) - before;
    }

    /// <summary>Adds this number of won levels.</summary>
    private static DrivenGame Win(DrivenGame game, int levels)
    {
        // No level is played here. The level number and the two scores are raised separately, and
        // the quest gets no progress. The short drive at the end gives the game time to send the
        // points.
        game.Game.SPrefs.SetInt(DBKeys.Level, game.Game.MyDB.CurrentLevel + levels);
        Treasure(game).IncreaseScore(levels);
        League(game).IncreaseScore(levels);
        return game.Drive("wait 0.2");
    }

    /// <summary>
    /// Opens the page of an event only if that event is over, since opening the page is what pays
    /// the results. Once they are claimed, IsOver is false, so a repeated call pays nothing and can
    /// be used to check for double payment.
    /// </summary>
    private static void ClaimResults(DrivenGame game)
    {
        game.Drive("wait 0.5; home");
        if (Treasure(game).IsOver) game.Drive("press Team treasure; wait 1; back; home");
        if (League(game).IsOver) game.Drive("press Team league; wait 1; home");
    }

    private static DrivenGame Join(DrivenGame game, DrivenGame leader) => Join(game, leader.Social.CurrentTeam.Team);

    private static DrivenGame Join(DrivenGame game, TeamDetail team)
    {
        // The same call serves players with and without a team, as it leaves the current one
        // first. Called without a team, as some tests do, it only leaves.
        Assert.Equal(TeamResult.Done, game.Await(game.Social.TeamMembership.LeaveTeam_JoinNewIfProvided(team)));
        return game.Drive("wait 0.3");
    }

    private List<DrivenGame> Team(int size, DateTime now)
    {
        var leader = Player(now);
        leader.Await(leader.Social.TeamMembership.CreateTeam(new() { TeamName = $"Team of {size}" }));
        // The leader has index 0 and the others follow in the order of joining. Those who joined
        // early don't know the later ones yet, so all games receive news before the team is
        // returned.
        List<DrivenGame> team = [leader, .. Enumerable.Range(1, size - 1).Select(_ => Join(Player(now), leader))];
        ReceiveNews(team);
        return team;
    }

    /// <summary>Creates a team of ten players who each have this number of points in the treasure and in the quest.</summary>
    private TeamDetail Crowd(string id, DateTime now, int points)
    {
        // These members exist only as documents in the cloud, with no game behind them, so their
        // points stay fixed. With 6 points each, the team has 60.
        List<LBUserDetail> users = [.. Enumerable.Range(1, 10).Select(n => new LBUserDetail { ID = $"m{id}{n}", TeamID = id })];
        foreach (var user in users)
        {
            user.TeamTreasureScore = points;
            user.TeamTreasureScoreUpdateDate = now.Ticks;
            // Quest points are stored under the day of now, so they count only if that is the day
            // on which the quest starts. Tests of the quest pass a Monday for this reason. No
            // points are written for the league.
            new Contribution(EventKeys.TeamQuest, now.Date.Ticks, points, id).WriteInto(user);
        }

        TeamDetail team = new() { TeamID = id, TeamName = "Crowd", Leader = users[0].ID, Member = users.Count };
        team.TeamUserIDs = string.Join(',', users.Select(user => user.ID));
        Store([team], users);
        return team;
    }

    private void Store(List<TeamDetail> teams, List<LBUserDetail> users)
    {
        // Writes with the staff's access, not as a player. Users come before teams, so no team is
        // committed ahead of its members.
        var writes = users.Select(user => Write.Set(DocumentPaths.GetLBUserData(user.ID), user.ToDictionary()))
            .Concat(teams.Select(team => Write.Set(DocumentPaths.GetLBTeamData(team.TeamID), team.ToDictionary())));
        foreach (var chunk in writes.Chunk(50)) cloud.Staff.Commit(chunk);
    }

    /// <summary>A signed-in player at home, by default with only the features that team events need.</summary>
    private DrivenGame Player(DateTime now, Func<IEnumerable<IFeature>>? features = null, string? account = null)
    {
        // Two calls with the same account give two devices of one player, while a call without one
        // gives a separate player. Seeds run 1, 2, 3 in the order of creation, so creating games
        // in another order changes their random numbers.
        games.Add(new()
        {
            CloudHost = cloud,
            Now = now,
            Options = options => account is null ? options : options with { AccountKey = account },
            Level = 52,
            Seed = (ulong)games.Count + 1,
            Features = features ?? (() =>
            [
                new AccountFeature(), new SocialDataFeature(), new TeamsFeature(), new EventsFeature(),
                new TeamQuestFeature(), new TeamLeagueFeature(), new TeamTreasureFeature(),
            ]),
        });
        var game = games[^1].Drive("home; press Team; press Sign in; wait 1; press Sign in; press OK; wait 1");
        // Signing in happens on the team page, but the scripts of the tests expect to begin at
        // home.
        game.App.Home.OpenPage(HomePage.Home);
        // Otherwise, the quest and the league would open by themselves once the player has a team.
        Quest(game).IsOpenOnceCalled();
        League(game).IsOpenOnceCalled();
        return game;
    }
}

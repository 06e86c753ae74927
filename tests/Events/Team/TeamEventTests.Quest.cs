using Dornapel.Game.Board;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Game.Engine;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Inbox;
using Dornapel.Game.Events.Team;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Tests.Events.Team;

// Quests 1 and 4 need 300 sweets and pay 60 coins. Quest 2 needs 30 bombs and pays 80.
// Chest 1 opens at 8 stars and pays 100 coins. Chest 2 opens at 18 stars and pays 150.
// A crowd has ten players. With 2 points each, it has 20 stars.
public sealed partial class TeamEventTests
{
    [Fact]
    public void A_quest_played_offline_is_reported_later_and_pays_after_its_period()
    {
        var monday = Saturday.AddDays(2);
        var ann = Join(Player(monday, Game.Features.All), Crowd("7000001", monday, points: 2));
        ann.Drive("home; press Team quest; wait 1; press Play; wait 1; press Quest 1; press Choose; wait 1; back");
        Assert.Equal("TeamQuest_1", Sent().myActiveTask);

        ann.Game.InternetConnection.IsInternetOff = true;
        ann.Drive("press Level; press Play; win").Kill();
        Assert.Equal([0], Sent().myActiveTaskProgress);
        // The restarted game is online again.
        var gathered = Quest(ann.Drive("home; wait 1")).GetTaskScore("TeamQuest_1");
        Assert.InRange(gathered, 5, 299);
        Assert.Equal([gathered], Sent().myActiveTaskProgress);
        // The team league counts the won level too.
        Assert.Equal((1, 1), (League(ann).Record!.OwnPoints, ann.Social.CurrentUser.User.TeamTournamentScore));

        // An unclaimed quest has no star yet, and only players with a star get chests.
        Quest(ann).ForceAddProgress(300);
        Assert.Equal((20, 60), (Quest(ann).Record!.GetTeamScore(), Quest(ann).PendingRewards.AmountOf(RewardTypes.Coin)));
        ann.Quit(TimeSpan.FromDays(8)).WaitUntil(() => Quest(ann).Record is { IsFinal: true }, 30);
        Assert.Equal(60 + 100 + 150, Earned(ann, () => Quest(ann).CollectEventRewards()));
        // Record now belongs to the next period.
        Assert.Equal((false, 0), (Quest(ann).HasClaimAvailable, Quest(ann).Record!.GetTeamScore()));

        Vexo_TeamQuestPlayerPrefs Sent() => Vexo_TeamQuestPlayerPrefs.ConvertPrefs(
            new LBUserDetail(cloud.Staff.Read(DocumentPaths.GetLBUserData(ann.Social.PlayerId!))!).TeamQuestPrefsDatastring)!;
    }

    [Theory]
    [InlineData("TeamQuest_Chest_1", "TeamQuest_Chest_2")]
    [InlineData("TeamQuest_2", "TeamQuest_Chest_1", "TeamQuest_Chest_2")]
    public void All_claims_made_on_two_devices_at_once_are_paid(string onPhone, params string[] onTablet)
    {
        var monday = Saturday.AddDays(2);
        var phone = Join(Player(monday, account: "ann"), Crowd("7000001", monday, points: 2));
        var tablet = Player(monday, account: "ann").Drive("home; wait 1").Quit();
        Finish(phone, 0);
        Quest(phone).OnChooseQuest(QuestAt(phone, 1));
        // The phone syncs its save when it quits, and the tablet when it starts.
        var coins = phone.Quit().Drive("home; wait 1").Look.Coins;
        tablet.Drive("home; wait 1").Game.InternetConnection.IsInternetOff = true;
        Quest(phone).ForceAddProgress(300);
        Claim(phone, onPhone);
        Claim(tablet, onTablet);

        // The team receives the claims before the save is synced.
        ReceiveNews([phone]);

        // Joining the two saves may undo a claim.
        foreach (var game in (DrivenGame[])[tablet, phone, tablet]) game.Kill().Drive("home; wait 1");
        // Claims again what was undone, and quest 2 if it is still unclaimed.
        Quest(tablet).CollectEventRewards();
        // The chests pay 100 and 150, and the second quest 80.
        Assert.Equal(coins + 100 + 150 + 80, tablet.Look.Coins);

        static void Claim(DrivenGame game, params string[] ids) =>
            Assert.All(ids, id => Assert.NotNull(Quest(game).OnQuestEventDataClaim(id)));
    }

    [Fact]
    public void Each_quest_and_chest_pays_a_player_once_a_period_whatever_the_team()
    {
        var monday = Saturday.AddDays(2);
        var old = Crowd("7000001", monday, points: 2);
        var next = Crowd("7000002", monday, points: 0);
        var ann = Join(Player(monday), old);
        Assert.Equal(60 + 100, Earned(ann, () => Claim("TeamQuest_1", "TeamQuest_Chest_1")));

        // The second chest is unclaimed, and is kept when she leaves the team.
        Assert.Equal(TeamResult.Done, ann.Await(ann.Social.TeamMembership.LeaveTeam_JoinNewIfProvided()));
        Assert.Null(Quest(ann.Drive("wait 0.4").Kill().Drive("home; wait 0.4")).Record);
        (TeamDetail Team, int Stars)[] teams = [(next, 0), (old, 20)];
        Assert.Equal(150, Earned(ann, () =>
        {
            foreach (var (team, stars) in teams)
            {
                Join(ann, team);
                Claim("TeamQuest_1", "TeamQuest_Chest_1", "TeamQuest_Chest_2");
                Assert.Equal((1, stars + 1), (Quest(ann).Record!.OwnPoints, Quest(ann).Record!.GetTeamScore()));
                // Teammates can open every chest in her record, so it lists chests only if this team has reached them.
                var hasTeamReachedChests = stars > 0;
                Assert.Equal(hasTeamReachedChests, ann.Social.CurrentUser.User.TeamQuestPrefsDatastring.Contains("Chest"));
            }
            Quest(ann).CollectEventRewards();
        }));

        ann.Drive("skip 7d").WaitUntil(() => Quest(ann).Record is { IsFinal: true }, 30);
        // The old period owes nothing, so this only closes it. In the next one, quest 1 pays again.
        Assert.Null(Quest(ann).ClaimAll());
        Assert.Equal(60, Earned(ann, () => Claim("TeamQuest_1")));

        void Claim(params string[] ids)
        {
            Quest(ann).OnChooseQuest(QuestAt(ann, 0));
            Quest(ann).ForceAddProgress(300);
            foreach (var id in ids) Quest(ann).OnQuestEventDataClaim(id);
        }
    }

    [Fact]
    public void Choosing_switching_or_leaving_a_quest_reaches_the_players_other_device()
    {
        var monday = Saturday.AddDays(2);
        var phone = Join(Player(monday, account: "ann"), Crowd("7000001", monday, points: 2));
        var tablet = Player(monday, account: "ann").Drive("home; wait 1; home");
        Choose(phone, 0);
        Quest(phone).ForceAddProgress(50);
        ReceiveNews([phone, tablet]);
        Quest(tablet).ForceAddProgress(20);
        ReceiveNews([tablet, phone]);
        Assert.Equal((70, 70), (Quest(phone).GetTaskScore("TeamQuest_1"), Quest(tablet).GetTaskScore("TeamQuest_1")));

        Choose(tablet, 1);
        ReceiveNews([tablet, phone]);
        Assert.Equal("TeamQuest_2", Quest(phone).TeamQuestPlayerPrefs.myActiveTask);
        // Offline progress doesn't bring back a quest that the other device has replaced.
        tablet.Game.InternetConnection.IsInternetOff = true;
        Quest(tablet).ForceAddProgress(20);
        Choose(phone, 2);
        ReceiveNews([phone]);
        tablet.Game.InternetConnection.IsInternetOff = false;
        ReceiveNews([tablet, phone]);
        Assert.Equal(("TeamQuest_3", "TeamQuest_3"),
            (Quest(phone).TeamQuestPlayerPrefs.myActiveTask, Quest(tablet).TeamQuestPlayerPrefs.myActiveTask));

        Quest(phone).OnLeaveQuest(QuestAt(phone, 2));
        ReceiveNews([phone, tablet, phone]);
        Assert.False(Quest(phone).DoIHaveAnyActiveTask || Quest(tablet).DoIHaveAnyActiveTask);

        // A quest that was left can be chosen again.
        Choose(phone, 0);
        ReceiveNews([phone, tablet]);
        Quest(phone).OnLeaveQuest(QuestAt(phone, 0));
        ReceiveNews([phone, tablet]);
        Choose(tablet, 0);
        ReceiveNews([phone]);
        Assert.Equal("TeamQuest_1", Quest(phone).TeamQuestPlayerPrefs.myActiveTask);

        tablet.Quit();
        Quest(phone).OnLeaveQuest(QuestAt(phone, 0));
        ReceiveNews([phone]);
        Assert.False(Quest(tablet.Drive("home; wait 1")).DoIHaveAnyActiveTask);

        static void Choose(DrivenGame game, int quest) => Assert.True(game.Await(Quest(game).TakePlace(QuestAt(game, quest))));
    }

    [Fact]
    public void Two_teams_play_the_quest_and_only_five_members_of_each_get_a_place_when_all_choose_it_at_once()
    {
        var monday = Saturday.AddDays(2);
        var big = Team(10, monday);
        var small = Team(5, monday);
        List<DrivenGame> all = [.. big, .. small];
        var answers = all.ConvertAll(game => Quest(game).TakePlace(QuestAt(game, 0)));
        var hasPlace = all.Select((game, i) => game.Await(answers[i])).ToList();

        // The first five players of the big team get a place, and so do all five of the small one.
        Assert.Equal([.. Enumerable.Range(0, 15).Select(i => (bool?)(i is < 5 or >= 10))], hasPlace);
        ReceiveNews(all);
        Assert.All(big[5..], game => Assert.False(Quest(game).CanChoose(QuestAt(game, 0))));

        // Of the five without a place, four take another quest, and the last does nothing.
        foreach (var game in big[5..9]) Assert.True(game.Await(Quest(game).TakePlace(QuestAt(game, 3))));
        foreach (var game in all.Except([big[9]]))
        {
            Quest(game).ForceAddProgress(300);
            Assert.Equal(60, Earned(game, () => Quest(game).OnQuestEventDataClaim(Quest(game).TeamQuestPlayerPrefs.myActiveTask)));
            game.Drive("wait 0.2");
        }

        var late = big[8].Quit(TimeSpan.FromDays(7));
        all.Remove(late);
        ReceiveNews(all);
        // Nine members of the big team and all five of the small one have earned a star.
        Assert.Equal([.. Enumerable.Repeat(9, 9), .. Enumerable.Repeat(5, 5)], all.Select(game => Quest(game).Record!.GetTeamScore()));
        // All members of a team see the same standings.
        Assert.Equal(2, all.Select(game => Standings(Quest(game).Record!)).Distinct().Count());
        // Only the big team has reached chest 1, and its last member has no star.
        Assert.Equal([.. Enumerable.Repeat(100, 8), .. Enumerable.Repeat(0, 6)],
            all.Select(game => Earned(game.Drive("skip 4d; wait 1"), Collect(game))));
        late.WaitUntil(() => Quest(late).Record is { IsFinal: true }, 30);
        Assert.Equal((100, 0), (Earned(late, Collect(late)), Earned(late.Kill().Drive("wait 1"), Collect(late))));

        static Action Collect(DrivenGame game) => () => Quest(game).CollectEventRewards();
    }

    [Fact]
    public void A_chest_that_the_team_has_reached_stays_open_to_all_when_a_member_leaves_with_their_stars()
    {
        var team = Team(6, Saturday.AddDays(2));
        // Marks the quest as explained, so that its button opens its page.
        foreach (var game in team) Quest(game).OnPanelShown();
        foreach (var game in team[..5]) Finish(game, 0);
        var late = team[0].Quit();
        Finish(team[5], 0, 1, 2);
        ReceiveNews(team[1..]);
        Assert.Equal((8, 100), (Quest(team[4]).Record!.GetTeamScore(), Earned(team[4], () => OpenChest(team[4]))));

        Assert.Equal(TeamResult.Done, team[5].Await(team[5].Social.TeamMembership.LeaveTeam_JoinNewIfProvided()));
        ReceiveNews(team[1..5]);
        late.Drive("home; wait 1");

        Assert.All(team[..5], game => Assert.Equal(5, Quest(game).Record!.GetTeamScore()));
        Assert.All(team[..4], game => Assert.Equal(100, Earned(game, () => OpenChest(game))));
        Assert.Equal(0, Earned(team[4], () => OpenChest(team[4])));

        static void OpenChest(DrivenGame game) => game.Drive("home; press Team quest; wait 1; press Chest 1; wait 1; home");
    }

    [Fact]
    public void A_team_that_has_become_too_small_can_still_play_if_a_member_has_begun_a_quest()
    {
        var team = Team(5, Saturday.AddDays(2));
        Assert.True(team[0].Await(Quest(team[0]).TakePlace(QuestAt(team[0], 0))));
        Assert.Equal(TeamResult.Done, team[4].Await(team[4].Social.TeamMembership.LeaveTeam_JoinNewIfProvided()));
        ReceiveNews(team);
        // As if this player had never been online while the team had five members
        Quest(team[3]).ClearDataKey();
        // The last press fails if the player can't choose a quest.
        team[3].Drive("home; press Team quest; wait 1; press Play; wait 1; press Quest 1; press Choose");
    }

    [Fact]
    public void A_star_that_arrives_late_opens_a_chest_even_for_a_player_who_has_seen_the_result()
    {
        var team = Team(6, Saturday.AddDays(2));
        foreach (var game in team[..5]) Finish(game, 0);
        Finish(team[1], 1, 2);
        var late = team[5];
        late.Game.InternetConnection.IsInternetOff = true;
        Finish(late, 0);

        // After four days, the player first gets a gift for coming back. Then the quest opens by itself.
        var first = team[0].Quit(TimeSpan.FromDays(4)).Drive("wait 2; press Tap to claim");
        first.WaitUntil(() => first.Look.Open.Contains("TeamQuest"), 30);
        Assert.Equal((7, 0), (Quest(first).Record!.GetTeamScore(), Quest(first).PendingRewards.Count));
        first.Drive("back; wait 1; home").Expect(look => look.Open.Count == 0);
        Assert.False(Quest(first).HasClaimAvailable);

        late.Drive("skip 4d").Game.InternetConnection.IsInternetOff = false;
        late.WaitUntil(() => Quest(late).Record is { IsFinal: true }, 30);
        foreach (var game in team[1..5]) game.Drive("skip 4d; wait 1");
        ReceiveNews(team);
        Assert.All(team, game => Assert.Equal(100, Earned(game, () => game.Drive("home; press Team quest; wait 1; back; wait 1"))));
        Assert.All(team, game => Assert.False(Quest(game.Kill().Drive("home; wait 1")).HasClaimAvailable));
    }

    [Fact]
    public void Special_sweets_that_go_off_on_a_real_board_count_once_for_a_quest_and_for_the_bomb_dash()
    {
        var monday = Saturday.AddDays(2);
        var ann = Join(Player(monday, Game.Features.All), Crowd("7000001", monday, points: 0));
        var events = Quest(ann).Events;
        events.BeginNow(EventKeys.BombDash);
        Quest(ann).OnChooseQuest(QuestAt(ann, 1));
        var dash = events.Shown.Single(one => one.Rules.EventName == EventKeys.BombDash);
        dash.UnlockedBtnClick();
        ann.Drive("wait 1; home; press Level; press Play").WaitUntil(() => ann.App.Scene.Play?.State.Step == PlayStep.Playing);
        var level = ann.App.Scene.Play!.Level;
        var bombs = 0;
        level.Events.PowerUpUsed += use => bombs += new[] { use.Type, use.Partner }.Count(type => type == DropItemType.Bomb);
        var (x, y) = level.PowerUpPlaces.GetPowerUpPosWithRules(1)[0];
        level.PowerUpPlaces.CreatePowerUpAt(new(x, y), DropItemType.Bomb);

        ann.Drive($"wait 1; tap {x},{y}; wait 3");

        Assert.InRange(bombs, 1, 29);
        Assert.Equal((bombs, bombs), (Quest(ann).GetTaskScore("TeamQuest_2"), dash.Rules.FetchEventProgress()));
    }

    [Fact]
    public void A_quest_claimed_offline_just_after_the_end_waits_for_the_connection()
    {
        var monday = Saturday.AddDays(2);
        var ann = Join(Player(monday), Crowd("7000001", monday, points: 0));
        Quest(ann).OnChooseQuest(QuestAt(ann, 0));
        Quest(ann).OnPanelShown();
        ann.Drive("home; press Team quest; wait 1");
        Quest(ann).ForceAddProgress(300);
        ann.Game.InternetConnection.IsInternetOff = true;
        ann.Drive("skip 4d; wait 1; press Quest 1").Expect(look => look.Texts.Contains("Please check your internet connection!"));
        ann.Game.InternetConnection.IsInternetOff = false;
        Assert.Equal(60, Earned(ann, () => ann.Drive("wait 3; press Quest 1; wait 1")));
    }

    [Fact]
    public void After_the_last_level_only_quests_without_levels_can_be_chosen()
    {
        var monday = Saturday.AddDays(2);
        var ann = Join(Player(monday, Game.Features.All), Crowd("7000001", monday, points: 2));
        ann.Game.SPrefs.SetInt(DBKeys.Level, 101);
        var quests = Quest(ann).teamQuestData.TeamSingleQuestDatas.ToList();
        Assert.Equal([EventGoalTarget.TaskComplete, EventGoalTarget.sendHelp], GoalsOfChoosableQuests());
        ann.Drive("home; press Team quest; wait 1").Expect(AnnouncesNewLevels).Drive("press Play; wait 1; press Quest 1")
            .Expect(look => AnnouncesNewLevels(look) && !look.Controls.Contains("Choose"));

        // The quest for four tasks in the rooms can't be chosen either when only three tasks are left.
        var rooms = ann.App.Find<RoomsFeature>()!.Areas;
        var tasks = from mode in Enum.GetValues<CharType>()
                    from room in Enumerable.Range(1, 3).Select(number => new AreaId(mode, number))
                    from task in Enumerable.Range(1, rooms.TaskManager.GetTotalTasks(room))
                    select (Room: room, No: task);
        foreach (var task in tasks.Skip(3)) rooms.Save.SetTaskCompleted(task.Room, task.No, isCompleted: true);
        Assert.Equal([EventGoalTarget.sendHelp], GoalsOfChoosableQuests());

        IEnumerable<EventGoalTarget> GoalsOfChoosableQuests() => quests.FindAll(Quest(ann).CanChoose)
            .Select(quest => Assert.Single(quest.TaskSingleQuestGoalDatas).TaskTarget).Distinct();

        static bool AnnouncesNewLevels(Look look) => look.Texts.Contains("New levels are in the oven.");
    }

    [Fact]
    public void Switching_quests_keeps_a_completed_one()
    {
        var team = Team(5, Saturday.AddDays(2));
        var teamQuest = Quest(team[0]);
        var quests = teamQuest.teamQuestData.TeamSingleQuestDatas;
        teamQuest.OnChooseQuest(quests[0]);
        teamQuest.ForceAddProgress(999);
        Assert.Null(teamQuest.OnQuestEventDataClaim("TeamQuest_2"));
        Assert.True(team[0].Await(teamQuest.TakePlace(quests[1])));
        Assert.Equal(60, Earned(team[0], () =>
        {
            teamQuest.OnQuestEventDataClaim("TeamQuest_1");
            teamQuest.OnQuestEventDataClaim("TeamQuest_1");
        }));
        ReceiveNews(team);
        Assert.All(team, game => Assert.Equal(1, Quest(game).Record!.GetTeamScore()));
        Assert.False(teamQuest.CanChoose(quests[0]));

        // The second quest counts the bombs in these swaps: two, one, one and none.
        Array.ForEach([SwapType.Bomb_Bomb, SwapType.Rocket_Bomb, SwapType.Candy_Bomb, SwapType.Candy_Rocket], teamQuest.SwapMade);
        Assert.Equal(4, Quest(team[0].Drive("wait 0.1").Kill()).GetTaskScore("TeamQuest_2"));

        // The news announces the event until the player has completed all its quests.
        Finish(team[0], [.. Enumerable.Range(0, quests.Count - 1)]);
        Assert.True(InboxFeature.IsNews(Quest(team[0]).thisEvent));
        Finish(team[0], quests.Count - 1);
        Assert.False(InboxFeature.IsNews(Quest(team[0]).thisEvent));
    }

    [Fact]
    public void The_quest_is_explained_to_each_member_once_a_period()
    {
        var ann = Team(5, Saturday.AddDays(2))[0];
        Assert.IsType<TeamEventInfoPopup>(Open());
        Assert.IsType<Vexo_TeamQuestMainPopUp>(Open());
        Assert.Equal($"{Quest(ann).TeamQuestPlayerPrefs.EventStartDate}", ann.Game.SPrefs.GetString("TeamQuestEventShowedTime"));

        Assert.True(Quest(ann.Drive("skip 7d; wait 1")).CanShowPanel);

        object Open()
        {
            var panel = ann.Drive("press Team quest; wait 1").App.Ui.Panels[^1];
            ann.Drive("back; wait 1");
            return panel;
        }
    }

    [Theory]
    [InlineData("", null)]
    [InlineData("{ broken", null)]
    [InlineData("""{"myDoneTasks":null}""", null)]
    [InlineData("""{"myActiveTask":"TeamQuest_3","more":1}""",
        """{"EventStartDate":0,"currentTeamID":"","EventFinishedDate":0,"myDoneTasks":"""
        + """[],"myActiveTask":"TeamQuest_3","myActiveTaskProgress":"""
        + """[],"myRewardCollectedIds":[],"myRewardsToCollectIds":[]}""")]
    public void A_members_quests_are_read_with_defaults_or_rejected(string text, string? written) =>
        Assert.Equal(written, Vexo_TeamQuestPlayerPrefs.ConvertPrefs(text)?.ToText());

    /// <summary>Marks these quests as completed and claimed, but pays nothing.</summary>
    private static void Finish(DrivenGame game, params int[] quests)
    {
        foreach (var quest in quests) Quest(game).ForceCompleteQuestWithID(quest);
        game.Drive("wait 0.2");
    }
}

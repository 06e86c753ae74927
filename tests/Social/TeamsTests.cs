/*
 * Plays several complete games against one cloud, so what one player does reaches another only
 * through shared documents. Player starts a game, signs it in and leaves it on the form for a new
 * team; scripts then press on from there, and OpenTeamInList opens a team from the list. Each game
 * is driven separately, so after one player acts, another needs a "wait" of its own before its
 * screen shows the change. Tests of races and kills instead deliver the answers in a game's
 * Mailbox by hand, to stop at an exact point. Staff access to the cloud prepares documents and
 * checks what was really stored.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Season;
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Online;
using Dornapel.Tests.Economy;
using Dornapel.Tests.Year;

namespace Dornapel.Tests.Social;

/// <summary>Several whole games on one cloud, under the server's rules, played by their buttons.</summary>
public sealed class TeamsTests : IDisposable
{
    /// <summary>
    /// Expects the open form, as Player leaves it. It stops short of the button "Create 100", so a
    /// test can still change the type of the team.
    /// </summary>
    private const string FillInTheForm = "press Name of the team; type Cake Mates; press Description of the team; type Kind bakers; "
        + "press Change; press Badge 3; press Choose";

    private readonly TestCloud cloud = new();
    /// <summary>
    /// In order of creation. Player derives each game's seed from the count, and Dispose closes
    /// them all.
    /// </summary>
    private readonly List<DrivenGame> games = [];

    public void Dispose() => games.ForEach(game => game.Dispose());

    [Fact]
    public void A_private_team_is_founded_joined_led_and_left()
    {
        var ann = Player("Ann", level: 40).Drive("press Join").Expect(look => look.Texts.Contains("No teams yet"));
        var coins = ann.Look.Coins;
        ann.Drive($"press Create Team; {FillInTheForm}; press Next type; press Create 100; wait 1");
        var id = TeamOf(ann).TeamID;
        // Founding costs 100 coins, one press on "Next type" makes the team private, and the score
        // is the sum of the members' levels, so far just Ann's 40.
        Assert.Equal((Coins: coins - 100, TeamName: "Cake Mates", TeamIcon: 3, IsPrivate: true, TeamScore: 40),
            (ann.Look.Coins, TeamOf(ann).TeamName, TeamOf(ann).TeamIcon, TeamOf(ann).IsPrivate, TeamOf(ann).TeamScore));

        var bob = Player("Bob", level: 30);
        var cat = Player("Cat", level: 20);
        // Bob searches by a part of the name in lower case and Cat by the id. Both must find the
        // team.
        foreach (var (asker, key) in new[] { (bob, "cake m"), (cat, id) })
        {
            asker.Drive($"press Join; press Team search; type {key}; key Enter; wait 1");
            OpenTeamInList(asker).Drive("press Ask to join; back").Drive("wait 1");
            OpenTeamInList(asker).Expect(look => look.Controls.Contains("Requested"));
            // Ann's answer comes only after the asker has seen "Requested", and the asker needs a
            // further wait to become a member.
            ann.Drive("press Yes; wait 1");
            asker.Drive("wait 1").Expect(look => look.Controls.Contains("Leave")).Drive("back");
        }

        // There is one co-leader at a time, so promoting Bob after Cat must replace her.
        ann.Drive("press My team; press Cat; press Promote; wait 1; press My team; press Bob; press Promote; wait 1");
        Assert.Equal(IdOf(bob), TeamOf(ann).CoLeader);
        // Bob's promotion demotes Cat. Cat's own promotion came before, and is left out.
        var promotionOfCat = (MessageType.PromoteType, IdOf(cat));
        var laterNotices = ann.Social.CurrentTeam_ChatManager.GetChatMessageData()
            .Where(message => message.Messagetype is MessageType.DemoteType or MessageType.PromoteType)
            .Select(message => (message.Messagetype, message.UserID))
            .Where(notice => notice != promotionOfCat);
        // The order matters as well: the demotion of the old co-leader is announced before the
        // promotion of the new one.
        Assert.Equal([(MessageType.DemoteType, IdOf(cat)), (MessageType.PromoteType, IdOf(bob))], laterNotices);

        // Without a leader's rights, a press on a member opens that member's profile.
        cat.Drive("wait 1; press My team; press Bob").Expect(look => look.Open is ["Vexo_ProfilePanelController"])
            .Drive("back; press Chat; press Team badge").Expect(look => look.Open is ["AboutJoinTeamPopup"]);
        // A co-leader may remove a member but isn't offered "Promote".
        bob.Drive("wait 1; press My team; press Cat").Expect(look => !look.Controls.Contains("Promote")).Drive("press Remove; wait 1");
        const string Removed = "You're no longer in the team Cake Mates.";
        cat.Drive("wait 1").Expect(look => look is { Open: [] } && look.Controls.Contains("Create 100") && look.Texts.Contains(Removed));

        // Ann leaves by her own choice, so the notice that Cat got must not appear.
        ann.Drive("wait 1; press My team; press Leave; press Yes; wait 1")
            .Expect(look => look.Controls.Contains("Create 100") && !look.Texts.Contains(Removed));
        // The co-leader moves up to leader and his old place is empty. The score drops by Ann's 40
        // to Bob's 30.
        Assert.Equal((Leader: IdOf(bob), CoLeader: "", TeamUserIDs: IdOf(bob), TeamScore: 30),
            (TeamOf(bob.Drive("wait 1")).Leader, TeamOf(bob).CoLeader, TeamOf(bob).TeamUserIDs, TeamOf(bob).TeamScore));

        // Cat has the team's panel open when its last member leaves, so the panel must close by
        // itself.
        OpenTeamInList(cat.Drive("press Join"));
        bob.Drive("press My team; press Leave; press Yes; wait 1");
        // The team's document goes with its last member.
        Assert.Null(cloud.Staff.Read(DocumentPaths.GetLBTeamData(id)));
        cat.Drive("wait 1").Expect(look => look.Open.Count == 0 && look.Blocked.Count == 0 && look.Texts.Contains("No teams yet"));
        Assert.DoesNotContain(games.SelectMany(game => game.Log), line => line.Contains("refused"));
    }

    [Fact]
    public void A_player_removed_while_away_is_told_once_even_if_the_team_no_longer_exists()
    {
        var ann = Player("Ann", level: 40, isLean: true).Drive($"{FillInTheForm}; press Create 100; wait 1");
        var bob = OpenTeamInList(Player("Bob", level: 30, isLean: true).Drive("press Join")).Drive("press Join; wait 1");
        // Taken while Bob's game still runs, because he is dismissed after it has quit.
        var id = IdOf(bob);
        bob.Quit();
        Assert.Equal(TeamResult.Done, ann.Await(ann.Social.TeamMembership.Dismiss(id)));
        // Ann is the last member, so her leaving removes the team. Bob returns to find neither his
        // membership nor the team.
        Assert.Equal(TeamResult.Done, ann.Await(ann.Social.TeamMembership.LeaveTeam_JoinNewIfProvided()));

        // The first start has to show the notice. The second start gets a full second, so a
        // repeated notice would have time to appear.
        bob.Drive("wait 0.1").WaitUntil(IsTold).Quit().Drive("home; wait 1");
        Assert.False(IsTold());

        bool IsTold() => bob.Look.Texts.Contains("You're no longer in the team Cake Mates.");
    }

    [Fact]
    public void The_list_of_teams_to_join_starts_with_those_that_have_room()
    {
        const int maxSuggested = 100;
        var thirtyMembers = string.Join(',', Enumerable.Range(1, 30).Select(n => $"m{n}"));
        // 110 full teams. The last one, 8000109, has the highest score.
        cloud.Staff.Commit([.. Enumerable.Range(8_000_000, 110).Select(id => Write.Set(DocumentPaths.GetLBTeamData($"{id}"),
            new TeamDetail { TeamID = $"{id}", Leader = "m1", Member = 30, TeamUserIDs = thirtyMembers, TeamScore = id }.ToDictionary()))]);
        var teamWithRoom = CreateTeam(size: 2);
        var ann = Player("Ann", level: 40, isLean: true).Drive("press Join; wait 1");

        var suggested = ann.App.Find<TeamsFeature>()!.Community!.Finder.Suggested();
        // The team with room comes first although no score is set for it. The full teams follow
        // from the highest score down, and the 111 teams are cut to 100.
        Assert.Equal((teamWithRoom, "8000109", maxSuggested), (suggested[0].TeamID, suggested[1].TeamID, suggested.Count));
    }

    [Fact]
    public void One_of_ten_simultaneous_players_gets_the_last_place()
    {
        // 29 of 30 places are taken, so just one of the ten can succeed.
        var team = CreateTeam(size: 29);
        // Each racer opens the team beforehand. That loads it into AllTeams, where the attempts
        // look it up, and leaves its panel open for the press on "Full" at the end.
        var racers = Enumerable.Range(0, 10)
            .Select(n => OpenTeamInList(Player($"Racer{n}", level: 25, isLean: true).Drive("press Join"))).ToList();

        // No time passes between the presses, so every player has read the team before any of them has written.
        var attempts = racers.ConvertAll(game =>
            game.Social.TeamMembership.LeaveTeam_JoinNewIfProvided(game.Social.AllTeams.Teams[team]));
        while (attempts.Exists(attempt => !attempt.IsCompleted)) racers.ForEach(game => game.Game.Clocks.Mailbox.Deliver());

        // Sorting makes the comparison independent of which player won.
        Assert.Equal([TeamResult.Done, .. Enumerable.Repeat(TeamResult.Full, 9)], attempts.Select(attempt => attempt.Result).Order());
        Assert.Equal(30, new TeamDetail(cloud.Staff.Read(DocumentPaths.GetLBTeamData(team))!).MemberIds.Count);
        // Picks a loser by the empty team id. The button in the panel that is still open now reads
        // "Full".
        racers.First(game => TeamOf(game).TeamID == "").Drive("wait 1; press Full").Expect(look => look.Texts.Contains("Team is full!"));
    }

    [Fact]
    public void A_refused_request_can_be_repeated_and_then_finds_the_team_full()
    {
        // "Next type" makes the team private, so Bob has to ask and Ann has to answer.
        var ann = Player("Ann", level: 40, isLean: true).Drive($"{FillInTheForm}; press Next type; press Create 100; wait 1");
        var bob = OpenTeamInList(Player("Bob", level: 30, isLean: true).Drive("press Join")).Drive("press Ask to join");

        ann.Drive("press No; wait 1").Expect(look => !look.Controls.Contains("Yes") && TeamOf(ann).Member == 1);
        bob.Drive("wait 1").Expect(look => !look.Controls.Contains("Requested")).Drive("press Ask to join");

        // Ann and 29 invented members make 30. Only the list of ids is written and the field
        // Member stays as it was, so "full" has to follow from the ids.
        var crowd = string.Join(',', Enumerable.Range(1, 29).Select(n => $"m{n}").Prepend(IdOf(ann)));
        cloud.Staff.Commit(Write.Update(DocumentPaths.GetLBTeamData(TeamOf(ann).TeamID), new() { ["TeamUserIDs"] = crowd }));
        // Failing to admit Bob must not use up his request: "Yes" is still there a second later.
        ann.Drive("press Yes").Expect(look => look.Texts.Contains("Team is full!")).Drive("wait 1")
            .Expect(look => look.Controls.Contains("Yes"));
        Assert.Equal("", TeamOf(bob.Drive("wait 1")).TeamID);
    }

    [Fact]
    public void Pulling_the_list_down_loads_a_team_that_the_game_does_not_know()
    {
        var ann = Player("Ann", level: 40, isLean: true).Drive("press Join; wait 1");
        var id = CreateTeam(size: 2);
        // The wait lets Ann's game take in the new team before it is removed from her copy. The
        // cloud keeps it, so only loading can bring it back.
        ann.Drive("wait 1").Social.AllTeams.RemoveTeam(id);

        ann.App.Ui.Input.Take(new Pointer(PointerPhase.Down, new(400, 900)));
        // Seven moves from 900 to 1500, with a little time before each, so that the game sees a
        // slow drag and not a jump.
        for (var y = 900; y < 1600; y += 100) ann.Drive("wait 0.05").App.Ui.Input.Take(new Pointer(PointerPhase.Move, new(400, y)));
        ann.App.Ui.Input.Take(new Pointer(PointerPhase.Up, new(400, 1600)));

        Assert.NotNull(ann.Drive("wait 1").Social.AllTeams.GetTeamDetail(id));
    }

    [Fact]
    public void Lives_from_five_simultaneous_helpers_are_each_accepted_once_despite_a_kill()
    {
        CreateTeam(size: 1);
        // The first cook asks for lives, and the other five help.
        var cooks = Enumerable.Range(0, 6)
            .Select(n => OpenTeamInList(Player($"Cook{n}", level: 25, isLean: true).Drive("press Join")).Drive("press Join; wait 1"))
            .ToList();
        var ann = cooks[0];
        var helpers = cooks[1..];
        // All the cooks start with the same coins, so one number serves for every helper.
        var coinsOfEach = ann.Look.Coins;
        ann.Game.HeartRefillTimer.SetLifeAmount(0);
        ann.Drive("press Ask for lives");

        // The request is the one row with a button, which Single also verifies for each helper.
        var rows = helpers.ConvertAll(game => game.Drive("wait 1").App.Ui.SceneLayer.Tree().OfType<ChatPanel>().Single().List.Shown
            .Single(shown => shown.Row.Btn is not null).Row);
        // All five press before any answer is delivered, so their writes compete for the same
        // request. The turns below then give each game its answers in step with the others.
        rows.ForEach(row => row.Btn!.Press());
        for (var turn = 0; turn < 50; turn++) helpers.ForEach(game => game.Game.Clocks.Mailbox.Deliver());

        Assert.All(helpers, game => Assert.Equal(coinsOfEach + 5, game.Drive("wait 1").Look.Coins));
        // The kill comes right after the second "Accept", with no wait for the cloud.
        ann.Drive("wait 1; press Inbox; press Accept; wait 1; press Accept").Kill().Drive("home; press Lives; press Inbox");
        // Three presses are left because two lives were accepted before the kill. From 0 lives,
        // each of the five counted once gives 5.
        ann.Drive("press Accept; wait 1; press Accept; wait 1; press Accept; wait 1")
            .Expect(look => look.Lives == 5 && look.Texts.Contains("No lives waiting"));
    }

    [Fact]
    public void Opening_every_screen_writes_nothing_even_with_invalid_documents()
    {
        // The team really has three members. The update then contradicts that with a count of 45
        // and a leader who isn't among them.
        var invalid = CreateTeam(size: 3);
        cloud.Staff.Commit(
            Write.Update(DocumentPaths.GetLBTeamData(invalid), new()
            {
                ["TeamName"] = new string('W', 10_000),
                ["TeamIcon"] = 999,
                ["Member"] = 45,
                ["Leader"] = "nobody",
            }),
            Write.Update(DocumentPaths.GetLBUserData("m1"), new() { ["DisplayName"] = new string('W', 10_000), ["AvtarPic"] = -3 }));
        // Both players wait until their own start has been written, so that the snapshot below
        // isn't disturbed by it.
        var ann = Player("Ann", level: 40).Drive($"{FillInTheForm}; press Create 100; wait 2");
        var bob = Player("Bob", level: 30).Drive("wait 1");
        var before = Documents();

        // Covers Ann's own team, its form and the leaderboards. Every question is answered with
        // "No" or "back", so nothing here is meant to be saved.
        ann.Drive("press My team; press Edit the team; press Change; back; back; press Leave; press No; press Leaderboard; press Teams")
            .Drive("press World; press Cake Mates; wait 1; back; press Players; press World; press Team");
        // The second row is the invalid team, which has three members.
        OpenTeamInList(bob.Drive("press About teams; wait 2; back; press Join; press Random; wait 1; back"), row: 1)
            .Expect(look => look.Texts.Contains("3/30")).Drive("back; press Team search; type WWW; key Enter; wait 1");

        // Paths and versions are compared, so added and deleted documents show up as well as
        // changed ones.
        Assert.Equal(before, Documents());

        List<string> Documents()
        {
            // The players, the teams and the chat of Ann's team. The function runs before and
            // after the tour and reads the team's id each time.
            string[] collections =
                [DocumentPaths.GetLBDataPath, DocumentPaths.GetLBTeamPath, DocumentPaths.GetLBTeamChatHistory(TeamOf(ann).TeamID)];
            var documents = collections.SelectMany(path => cloud.Staff.Find(new(path)));
            return [.. documents.Select(document => $"{document.Path} {document.Version}")];
        }
    }

    [Fact]
    public void A_leader_can_edit_the_team_and_its_score_follows_its_members_and_their_levels()
    {
        var other = CreateTeam(size: 2);
        // The team starts private, so that Bob's request is still open when Ann makes it public.
        var ann = Player("Ann", level: 40).Drive($"{FillInTheForm}; press Next type; press Create 100; wait 1");
        var bob = OpenTeamInList(Player("Bob", level: 30).Drive("press Join")).Drive("press Ask to join");
        var id = TeamOf(ann).TeamID;

        ann.Drive("press My team; press Edit the team; press Save")
            .Expect(look => look.Texts.Contains("You haven't changed anything yet!"));
        // A new team requires level 4.
        ann.Drive("press Next type; press Higher level; press Save; wait 1");
        // The second press on "Next type" has turned private back into public, and one press on
        // "Higher level" turned 4 into 5. Member is still 1: opening the team doesn't admit those
        // who had asked.
        Assert.Equal((IsPrivate: false, RequiredLevel: 5, Member: 1),
            (TeamOf(ann).IsPrivate, TeamOf(ann).RequiredLevel, TeamOf(ann).Member));
        // Bob's request is gone, because now everybody may join.
        Assert.Empty(cloud.Staff.Read(DocumentPaths.GetChatUserDoc(id, IdOf(bob)))?.Keys ?? []);

        // The level is written straight into the settings, so the event below has to be raised by
        // hand.
        bob.Drive("wait 1; press Join; wait 1").Game.SPrefs.SetInt(DBKeys.Level, 33);
        bob.Game.Vexo_GameDelegates.RaiseOnUserProfileChange();
        // Bob joined with level 30. The score must follow him to 33, which makes 73 with Ann.
        Assert.Equal(40 + 33, TeamOf(bob.Drive("wait 1")).TeamScore);

        // Joining from the leaderboard while in a team asks for confirmation, and "Yes" leaves the
        // old team.
        bob.Drive("press Leaderboard; press Teams; press World; press Crowd; press Join; press Yes; wait 2");
        // Bob lands on the Team page of his new team, and the old team's score falls from 73 back
        // to Ann's 40.
        Assert.Equal((TeamID: other, CurrentTabIndex: HomePage.Team, TeamScore: 40),
            (TeamOf(bob).TeamID, bob.App.Home.Screen!.Tabs.CurrentTabIndex, TeamOf(ann.Drive("wait 1")).TeamScore));

        // A former leader may have set a required level above Ann's own. A press on "Lower level" then brings it down to hers.
        cloud.Staff.Commit(Write.Update(DocumentPaths.GetLBTeamData(id), new() { ["RequiredLevel"] = 90 }));
        // A single press goes from 90 to 40, Ann's level, and not to 89.
        ann.Drive("wait 1; press My team; press Edit the team; press Lower level; press Save; wait 1");
        Assert.Equal(40, TeamOf(ann).RequiredLevel);
    }

    [Fact]
    public void A_team_is_paid_for_once_or_not_at_all_wherever_the_game_is_killed()
    {
        // In each round the game is killed one answer later.
        var hasRoundWithTeam = false;
        var hasRoundWithoutTeam = false;
        // Ends only when both outcomes have occurred: a kill too early for a team and one late
        // enough. This way the rounds cover the moment between them, however many answers founding
        // takes.
        for (var answers = 0; !hasRoundWithTeam || !hasRoundWithoutTeam; answers++)
        {
            // A new player each round, so no earlier round's team or coins interfere.
            var game = Player($"Ann{answers}", level: 40, isLean: true);
            var coins = game.Look.Coins;
            _ = game.App.Find<TeamsFeature>()!.Community!.Founding.CreateTeam(new() { TeamName = "Cake Mates" });
            for (var i = 0; i < answers; i++) game.Game.Clocks.Mailbox.Deliver();
            // Switched off before the kill, so nothing more can reach the cloud from the old run.
            game.Game.InternetConnection.IsInternetOff = true;
            game.Kill().Drive("home; wait 1");
            var hasTeam = TeamOf(game).TeamID != "";
            hasRoundWithTeam |= hasTeam;
            hasRoundWithoutTeam |= !hasTeam;
            // Whichever way the round went, coins and team must agree after the restart.
            Assert.Equal(hasTeam ? coins - 100 : coins, game.Look.Coins);
        }
    }

    [Fact]
    public void Without_coins_or_connection_the_form_says_so_and_keeps_its_text()
    {
        var ann = Player("Ann", level: 40).Drive(FillInTheForm);
        ann.Game.InternetConnection.IsInternetOff = true;
        ann.Drive("press Create 100")
            .Expect(look => look.Texts.Any(text => text.Contains("connection", StringComparison.OrdinalIgnoreCase)));
        ann.Game.InternetConnection.IsInternetOff = false;
        // Leaves 99 coins, one less than the price.
        ann.Game.MyDB.Spend(RewardTypes.Coin, ann.Look.Coins - 99);
        // The refusal must neither take the 99 coins nor clear the name that was typed.
        ann.Drive("wait 2; press Create 100").Expect(look => look.Texts.Contains("You don't have enough coins to create a team!"))
            .Expect(look => look.Coins == 99 && look.Texts.Contains("Cake Mates"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_gift_of_a_season_pass_waits_for_a_team_and_for_a_connection(bool hasTeam)
    {
        const string createTeamScript = $"{FillInTheForm}; press Create 100; wait 2; home";
        var ann = Player("Ann", level: 40).Drive(hasTeam ? createTeamScript : "home");
        // Either the connection or the team is missing at first.
        ann.Game.InternetConnection.IsInternetOff = hasTeam;
        Assert.NotNull(ann.Feature<SeasonPassFeature>().Pass!.OnSeasonPassPurchased());
        // The player comes home once while something is still missing, and only then is the
        // connection back. The gift must survive this failed chance.
        ann.ComeHomeAgain().Game.InternetConnection.IsInternetOff = false;
        if (!hasTeam) ann.Drive($"home; press Team; press Create; {createTeamScript}");
        // More visits than needed, so that a gift given again on each visit would be counted.
        for (var visits = 0; visits < 3; visits++) ann.ComeHomeAgain().Drive("wait 2");

        Assert.Equal(1, GiftsOf(ann));
    }

    [Fact]
    public void The_gift_of_a_season_pass_is_given_once_wherever_the_game_is_killed()
    {
        // In each round the game is killed one answer later.
        var hasArrived = false;
        // Goes on until the gift reaches the cloud before the kill. The rounds before it test a
        // gift that was lost on the way, the last one a gift that must not be repeated.
        for (var answers = 0; !hasArrived; answers++)
        {
            var ann = Player($"Ann{answers}", level: 40).Drive($"{FillInTheForm}; press Create 100; wait 2; home");
            Assert.NotNull(ann.Feature<SeasonPassFeature>().Pass!.OnSeasonPassPurchased());
            ann.Feature<SeasonPassFeature>().Screens!.GiveToTeam();
            for (var i = 0; i < answers; i++) ann.Game.Clocks.Mailbox.Deliver();
            // Has to be read before the kill, because after the restart the gift is there in every
            // round.
            hasArrived = GiftsOf(ann) > 0;
            ann.Game.InternetConnection.IsInternetOff = true;
            ann.Kill().Drive("home; wait 1").ComeHomeAgain().Drive("wait 1");
            Assert.Equal(1, GiftsOf(ann));
        }
    }

    /// <summary>
    /// The rows fix limits and order. Names of 3 to 12 characters and descriptions of 5 to 30 pass,
    /// which gives null. "&lt;b&gt;&lt;/b&gt;" is too short although it has seven characters, so
    /// markup doesn't count. An emoji is reported before anything else, even with an empty name and
    /// no badge. Both fields blank comes before the lengths, and both minimum lengths before the
    /// maximum: "Thirteen char" with "Hell" reports the description. The badge is checked last.
    /// </summary>
    [Theory]
    [InlineData("Abc", "Hello", 1, null)]
    [InlineData("Twelve chars", "Thirty characters, to the dot.", 1, null)]
    [InlineData("Ab", "Hello", 1, "Please Enter TeamName atleast {0} Characters!")]
    [InlineData("<b></b>", "Hello", 1, "Please Enter TeamName atleast {0} Characters!")]
    [InlineData("Thirteen char", "Hell", 1, "Please Enter TeamDescription atleast {0} Characters!")]
    [InlineData("Thirteen char", "Hello", 1, "Please maintain TeamName in {0} to {1} Characters!")]
    [InlineData("Abc", "Thirty characters, and one more", 1, "Please maintain TeamDescription in {0} to {1} Characters!")]
    [InlineData("   ", "Hello", 1, "Invalid Characters in TeamName!")]
    [InlineData("Abc", "     ", 1, "Invalid Characters in TeamDescription!")]
    [InlineData(" ", " ", 1, "Text/Blank")]
    [InlineData("", "Hi \U0001F370", 0, "Invalid Characters!")]
    [InlineData("Abc", "Hello", 0, "Please Select TeamBadge!")]
    public void The_form_reports_its_first_error(string name, string description, int badge, string? message) =>
        Assert.Equal(message, TeamFormFault.Of(new() { TeamName = name, TeamDESC = description, TeamIcon = badge })?.Message);

    /// <summary>
    /// The team as this game knows it, which may lag behind the cloud until the game is driven on.
    /// Its id is "" for a player without a team.
    /// </summary>
    private static TeamDetail TeamOf(DrivenGame game) => game.Social.CurrentTeam.Team;

    /// <summary>
    /// Counts in the cloud and not in the game, so a gift counts only once it is stored. A missing
    /// document gives 0. The game must already know its team, because the path is built from the
    /// team's id.
    /// </summary>
    private int GiftsOf(DrivenGame game)
    {
        var messages = cloud.Staff.Read(DocumentPaths.GetChatUserDoc(TeamOf(game).TeamID, IdOf(game)));
        return messages?.Keys.Count(key => messages.Text(key).StartsWith($"{MessageType.RiveZuraType}")) ?? 0;
    }

    private static string IdOf(DrivenGame game) => game.Social.PlayerId!;

    // The script can't press "Join", because a tab has the same name as the buttons of the rows.
    private static DrivenGame OpenTeamInList(DrivenGame game, int row = 0)
    {
        // Needs the tab "Join" to be open. The row counts from 0 among the rows on screen, and a
        // list with too few rows throws.
        game.Drive("wait 0.5").App.Ui.SceneLayer.Tree().OfType<FindTeamScroller>().Single().Shown.ElementAt(row).Row.JoinBtn.Press();
        return game.Drive("wait 1");
    }

    [Fact]
    public void A_player_returning_offline_is_told_once_and_the_page_works_again_online()
    {
        var ann = Player("Ann", level: 40, isLean: true);
        ann.Game.InternetConnection.IsInternetOff = true;
        // Stands for the player returning to the game while it is offline.
        ann.Game.Resumed.Raise();
        Assert.IsType<InternetConnectionPopUpUI>(Assert.Single(ann.App.Ui.Panels));
        // The player has closed the notice, so a second return without a connection must not open
        // it again.
        ann.Drive("back; wait 1").Game.Resumed.Raise();
        Assert.Empty(ann.App.Ui.Panels);
        ann.Game.InternetConnection.IsInternetOff = false;
        ann.Drive("press Home; press Team; press Join").Expect(look => look.Texts.Contains("No teams yet"));
    }

    /// <summary>
    /// lastWrite is the number of the write at which the connection breaks. With losesAnswer the
    /// cable is cut at that write, otherwise writes are lost from there on.
    /// </summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(1, false)]
    [InlineData(2, true)]
    [InlineData(2, false)]
    public void After_a_break_during_a_win_the_teams_score_counts_that_win_once(int lastWrite, bool losesAnswer)
    {
        var cable = new Cable(cloud, isRemote: true, server: null);
        DrivenGame ann = Player("Ann", level: 40, isLean: true, cable), bob = Player("Bob", level: 30, isLean: true);
        Assert.Equal(TeamResult.Done, ann.Await(ann.Social.TeamMembership.CreateTeam(new() { TeamName = "Cake Mates" })));
        Assert.Equal(TeamResult.Done, bob.Await(bob.Social.TeamMembership.LeaveTeam_JoinNewIfProvided(TeamOf(ann))));

        // Attached after the team is complete, so only the writes caused by the win are counted.
        cable.Writing += () =>
        {
            // With 2, the first write brings it to 1 and the second to 0, where the break happens.
            // Later writes go below zero and pass, so it breaks only once.
            lastWrite--;
            if (lastWrite != 0) return;
            if (losesAnswer) cable.Cut();
            else cable.LosesWrites = true;
        };
        ann.Game.SPrefs.SetInt(DBKeys.Level, 41);
        ann.Game.Vexo_GameDelegates.onLevelEnd.Raise();
        ann.Drive("wait 1");
        // Both cases go through the same cut, and writes work again before the cable is mended, so
        // that the game can make up for what it missed.
        cable.Cut();
        cable.LosesWrites = false;
        cable.Mend();
        ann.Drive("wait 1");

        // Read from the cloud, because Ann's own copy could be ahead of it. A lost win would leave
        // 70, one counted twice 72.
        Assert.Equal(41 + 30, cloud.Staff.Read(DocumentPaths.GetLBTeamData(TeamOf(ann).TeamID))!.Int("TeamScore"));
    }

    /// <summary>Starts a player's game, signs in, and opens the form for a new team.</summary>
    /// <param name="isLean">Leaves out the features that teams don't need, for tests with many players.</param>
    private DrivenGame Player(string name, int level, bool isLean = false, ICloudHost? host = null)
    {
        // The count is read before the game is added, so the seeds are 1, 2, 3 and so on, and no
        // two players of a test share one.
        games.Add(new()
        {
            CloudHost = host ?? cloud,
            Level = level,
            Seed = (ulong)games.Count + 1,
            Player = game =>
            {
                // Name and coins are set as the game is prepared, before the script signs in. The
                // 500 coins cover the price of a team.
                game.SPrefs.SetString(DBKeys.Login_UserName, name);
                game.Rewards.Grant([new(RewardTypes.Coin, 500)]);
            },
            Features = !isLean ? Game.Features.All
                : () => [new AccountFeature(), new LivesFeature(), new SocialDataFeature(), new TeamsFeature(), new TeamChatFeature()],
        });
        // Checks that signing in has led to the page for players without a team, then opens the
        // form. Tests that want the list begin with "press Join".
        return games[^1].Drive("home; press Team; press Sign in; wait 1; press Sign in; press OK; wait 1")
            .Expect(look => look.Controls.Contains("Team search")).Drive("press Create");
    }

    /// <summary>Creates a public team of invented players. Returns its id.</summary>
    private string CreateTeam(int size)
    {
        // The members are m1, m2 and so on, with m1 as leader, so size must be at least 1.
        var ids = Enumerable.Range(1, size).Select(n => $"m{n}").ToList();
        // The id is fixed, so a second call in the same test would write over the first team.
        TeamDetail team = new() { TeamID = "7000001", TeamName = "Crowd", Leader = "m1", Member = size };
        team.TeamUserIDs = string.Join(',', ids);
        // The team lists its members and each member names the team. One commit writes both sides,
        // so no game sees one without the other.
        cloud.Staff.Commit(
        [
            Write.Set(DocumentPaths.GetLBTeamData(team.TeamID), team.ToDictionary()),
            .. ids.Select(id => Write.Set(
                DocumentPaths.GetLBUserData(id), new LBUserDetail { ID = id, DisplayName = id, TeamID = team.TeamID }.ToDictionary())),
        ]);
        return team.TeamID;
    }
}

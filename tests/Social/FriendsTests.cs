/*
 * Plays complete games against one TestCloud, driven by commands that name the buttons to press.
 * Player starts a game with the features needed here, signs it in and leaves it on the home
 * screen. Drive then runs commands separated by semicolons, and Expect checks the texts, controls
 * and open panels that result. A game learns of another's actions while it is driven itself, which
 * is why a "wait 1" so often follows a step in the other game. The cloud's clock is the field now,
 * while each game gets its time at the start and must skip ahead when a test moves the clock.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.DailyQuests;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Inbox;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Friends;
using Dornapel.Game.Social.Teams;

namespace Dornapel.Tests.Social;

/// <summary>Whole games on one cloud, under the server's rules, played by their buttons.</summary>
public sealed class FriendsTests : IDisposable
{
    /// <summary>
    /// Holds the games in the order in which they were started. Dispose ends them all, and the
    /// length of the list gives each game its seed.
    /// </summary>
    private readonly List<DrivenGame> games = [];
    private readonly TestCloud cloud;
    private DateTime now = Game.GameOptions.FirstDayOfTests;

    /// <summary>
    /// The cloud reads the field through this function each time it needs the time, so a test can
    /// move its clock by assigning now.
    /// </summary>
    public FriendsTests() => cloud = new(() => now);

    public void Dispose() => games.ForEach(game => game.Dispose());

    [Fact]
    public void Friends_can_chat_and_help_each_other_until_one_ends_the_friendship()
    {
        var ann = Player("Ann");
        var bob = Player("Bob");
        ann.Drive($"press Profile; press Friends; press Add friends; press Player search; type {IdOf(bob)}; key Enter; press Add")
            .Expect(look => look.Controls.Contains("Sent"));
        bob.Drive("wait 1").Expect(look => look.Texts.Contains("wants to be your friend!"));
        bob.Drive("press Accept; wait 1").Expect(look => look.Open.Count == 0);
        // The popup has been answered, but the inbox must still list the request as a message.
        bob.App.Find<InboxFeature>()!.OpenInBoxPanel();
        bob.Drive("wait 1").Expect(look => look.Texts.Any(text => text.Contains("Ann sent you a friend request!"))).Drive("back");
        // Unsent text is still there when the chat is opened again.
        ann.Drive("back; wait 1; press Chat with Bob; press Message; type Hello Bob; back; back")
            .Drive("press Chat with Bob; press Message; key Enter; wait 1; press Ask for lives");
        // The count of 2 is made up of the text, which was typed before the chat was closed and
        // sent afterwards, and the request for lives.
        Assert.Equal(2, FriendsOf(bob.Drive("wait 1")).Manager.Chats.NewMessagesCount);
        // A level's panel shows only the friends who are at that level.
        bob.Drive("press Level").Expect(look => look.Texts.Contains("Friends here"));
        var pathOfRecord = DocumentPaths.GetLBUserData(IdOf(ann));
        // Copying the record's fields first keeps everything else in it. Both players are at level
        // 20, so raising Ann to 21 must remove her from Bob's open panel without a press from him.
        cloud.Staff.Set(pathOfRecord, new(cloud.Staff.Read(pathOfRecord)!.ToFields()) { ["ReachLevel"] = 21 });
        bob.Drive("wait 1").Expect(look => !look.Texts.Contains("Friends here")).Drive("back");
        // Ann's request is full after Bob's help.
        bob.Drive("press Profile; press Friends; press Chat with Ann; press Help; wait 1")
            .Expect(look => look.Texts.Contains("Hello Bob") && look.Texts.Contains("Full"));
        // The game is killed and started again. A count of 0 shows that the chat was marked as
        // read outside the running game's memory.
        Assert.Equal(0, FriendsOf(bob.Kill().Drive("home")).Manager.Chats.NewMessagesCount);
        Assert.Single(ann.Drive("wait 1").App.Find<TeamChatFeature>()!.Inbox!.Lives);

        // The path has to be taken now, because the friendship's id can't be read from Ann's list
        // once the friendship has ended.
        var pathOfChat = DocumentPaths.GetFriendship(FriendsOf(ann).Manager.userGameFriendsData.gameFriends.Single().friendshipUniqueID);
        const string EndsInTimeAndRandomNumber = @"/\d{19}$";
        Assert.Matches(EndsInTimeAndRandomNumber, pathOfChat);
        // The friendship ends while Ann is choosing a sticker.
        ann.Drive("press Stickers");
        // Bob ended the friendship himself, so he gets no notice of it. Ann, who did nothing, must
        // get one.
        bob.Drive("press Profile; press Friends; press Ann; press Remove; press Yes; wait 1")
            .Expect(look => look.Controls.Contains("Add friend") && !look.Texts.Contains("You and Ann are no longer friends."));
        // Her chat is no longer usable: the controls for writing must be gone, although she had
        // the stickers open when the news came.
        ann.Drive("wait 1").Expect(look => !look.Controls.Contains("Message") && !look.Controls.Contains("Send")
            && look.Texts.Contains("No friends yet") && look.Texts.Contains("You and Bob are no longer friends."));
        Assert.Null(cloud.Staff.Read(pathOfChat));
        // The checks above would also pass if a game tried something forbidden and went on. The
        // logs of all games show whether the server refused a call.
        Assert.DoesNotContain(games.SelectMany(game => game.Log), line => line.Contains("refused", StringComparison.OrdinalIgnoreCase));
    }

    [Fact]
    public void A_search_for_a_number_lists_names_that_contain_it_before_the_player_with_that_id()
    {
        var ann = Player("Ann");
        var bob = Player("Bob");
        // This player's name is a B followed by Bob's id, so one search text matches the name of
        // one player and the id of another.
        _ = Player($"B{IdOf(bob)}");
        ann.Drive($"press Profile; press Friends; press Add friends; press Player search; type {IdOf(bob)}; key Enter; wait 1");
        // The list is read from the panel itself, because the order of the results matters here
        // and not just their presence.
        var found = ann.App.Ui.Panels.OfType<FriendsRequestPopupController>().Single().UserList;
        Assert.Equal([$"B{IdOf(bob)}", "Bob"], found.Select(user => user.DisplayName));
    }

    [Fact]
    public void A_friends_invitation_leads_to_their_team_once_teams_are_unlocked()
    {
        var ann = Player("Ann");
        var bob = Player("Bob", level: 18);
        // The team is made by a direct call, since only the invitation is to be tested through the
        // buttons.
        Assert.Equal(TeamResult.Done, ann.Await(FriendsOf(ann).Social.TeamMembership.CreateTeam(new() { TeamName = "Cake Mates" })));
        _ = FriendsOf(ann).Manager.SendFriendRequest(IdOf(bob));
        ann.Drive("wait 1");
        bob.Drive("wait 2; press Accept; wait 1");
        // The invitation goes from the team's panel into the private chat, where Bob finds it as a
        // button to view the team.
        ann.Drive("wait 1; press Team; press My team; press Add teammate; press Friends; press Invite");

        bob.Drive("press Profile; press Friends; press Chat with Ann; press View team; press Join")
            .Expect(look => look.Texts.Contains("Please complete at least level 18!"));
        // Level 19 is the first one at which level 18 has been completed. The team's panel is
        // still open, so the same Join button must now work.
        bob.Game.SPrefs.SetInt(DBKeys.Level, 19);
        bob.Drive("press Join; wait 1").Expect(look => look.Open.Count == 0 && look.Texts.Contains("has joined the team"));
    }

    [Fact]
    public void A_profile_visit_does_not_undo_a_win_and_each_win_counts_in_its_own_day_and_week()
    {
        // The Monday is two weeks after the start of the current week, and the test begins at
        // 23:30 on the Sunday before it. The clock must be set before the players are made,
        // because they take their time from it.
        var monday = now.StartOfWeek(DayOfWeek.Monday).AddDays(14);
        now = monday.AddMinutes(-30);
        var ann = Player("Ann", level: 3);
        var bob = Player("Bob", level: 3);
        ann.Drive("press Level; press Play");

        // Bob has read Ann's record before she wins, and writes it after she has stored the win.
        var visit = ProfileVisits.Visit(FriendsOf(bob).Social, IdOf(ann));
        ann.Drive("win; home");
        // The empty list proves that the visit hasn't been written yet. Without this check, the
        // test could pass even if the writes came in the harmless order.
        Assert.Equal("", cloud.Staff.Read(DocumentPaths.GetLBUserData(IdOf(ann)))!.Text("ViewedUsers"));
        bob.Drive("wait 1");
        Assert.True(visit.IsCompletedSuccessfully);
        var record = new LBUserDetail(cloud.Staff.Read(DocumentPaths.GetLBUserData(IdOf(ann)))!);
        // Level 4 comes from Ann's win and the id from Bob's visit. Had Bob written back the whole
        // record as he read it, the level would be 3 again.
        Assert.Equal((4, IdOf(bob)), (record.ReachLevel, record.ViewedUsers));
        // A day is dated by itself, here the Sunday, and a week by its Monday, which is seven days
        // before the coming one.
        Assert.Equal((1, monday.AddDays(-1).Ticks), (record.DailyLeaderBoardScore, record.DailyLeaderBoardDate));
        Assert.Equal((1, monday.AddDays(-7).Ticks), (record.WeeklyLeaderBoardScore, record.WeeklyLeaderBoardDate));

        bob.Drive("press Leaderboard; wait 1").Expect(look => look.Texts.Contains("1 win"));
        // On Monday, a win on Sunday counts neither for the day nor for the week.
        now = monday.AddMinutes(30);
        // The cloud has moved from 23:30 to 00:30, and the game must skip the same hour to agree
        // with it.
        bob.Drive("skip 1h; wait 1").Expect(look => look.Texts.Contains("Nobody here yet"));
        ann.Drive("skip 1h; home; press Level; press Play; win; home");
        // Ann has won twice by now, but only the win on Monday belongs to the new day and the new
        // week, so both lists show 1.
        bob.Drive("wait 1").Expect(look => look.Texts.Contains("1 win")).Drive("press Week").Expect(look => look.Texts.Contains("1 win"));
    }

    [Fact]
    public void Asking_and_helping_in_the_global_chat_count_once_each_for_quests_and_bring_one_life()
    {
        var ann = Player("Ann", level: 30, hasQuests: true);
        var bob = Player("Bob", level: 30, hasQuests: true);
        foreach (var quests in games.Select(Quests))
        {
            // The quests are replaced by three known ones, so the counts below don't depend on
            // which were drawn. They must be stored before SetUpDailyQuest makes the active quests
            // from them.
            quests.Events.Store.Write(DBKeys.dailyQuestData, quests.currentActiveQuestsData with
            {
                storedRunningEvents = [new(QuestID.requestHelp), new(QuestID.sentHelp), new(QuestID.spendCoin)],
            });
            quests.SetUpDailyQuest();
        }
        foreach (var game in games) game.Drive("press Team; press Global chat; press Got it!");
        ann.Drive("press Ask for lives; wait 1");
        bob.Drive("wait 1; press Help; wait 1");
        Assert.Single(ann.Drive("wait 1").App.Find<TeamChatFeature>()!.Inbox!.Lives);
        // Both have the quests to ask for help, to help and to spend coins.
        Assert.Equal([1, 0, 0], Quests(ann).activeQuests.Select(quest => quest.currentColletedCount));
        Assert.Equal([0, 1, 0], Quests(bob).activeQuests.Select(quest => quest.currentColletedCount));

        static Vexo_DailyQuests Quests(DrivenGame game) => game.App.Find<DailyQuestsFeature>()!.Quests!;
    }

    [Fact]
    public void A_chat_that_does_not_load_says_so_after_five_seconds()
    {
        var ann = Player("Ann");
        // The chat is opened directly, for a player with whom Ann has no friendship, so there is
        // nothing to load.
        ann.App.Ui.Open(new GameFriendChatPopUpController(FriendsOf(ann), new() { ID = "7", DisplayName = "Nobody" }));
        // The texts after four seconds are remembered and subtracted from those after six. The
        // message about the connection must therefore be new, and not have been there from the
        // start.
        var waiting = ann.Drive("wait 4").Look.Texts;
        ann.Drive("wait 2").Expect(look => look.Texts.Except(waiting).Any(text => text.Contains("connection")));
    }

    [Fact]
    public void A_signed_out_player_can_open_a_profile_from_a_leaderboard()
    {
        _ = Player("Ann", level: 40);
        var bob = Player("Bob");
        // Signing out must not close off other players' profiles. The button to add a friend is
        // shown as well, but pressing it only asks the player to sign in.
        bob.Drive("press Profile; press Sign out; press Yes; wait 1; press Leaderboard; wait 1; press Players; wait 1; press Ann; wait 1")
            .Expect(look => look.Texts.Contains("Level 40") && look.Controls.Contains("Add friend"))
            .Drive("press Add friend").Expect(look => look.Texts.Contains("Please sign in first!"));
    }

    [Fact]
    public void The_inbox_message_about_a_friend_request_follows_the_language()
    {
        var ann = Player("Ann");
        var bob = Player("Bob");
        _ = FriendsOf(ann).Manager.SendFriendRequest(IdOf(bob));
        ann.Drive("wait 1");
        // The request arrives while the game is still in English. The inbox must put the message
        // into words again when asked, instead of keeping the text of its arrival.
        bob.Drive("wait 2; back; press Settings; press Language; press Deutsch; press OK");
        Assert.StartsWith("Neue Anfrage\nAnn", $"{bob.App.Find<InboxFeature>()!.Handler.inboxMessages.Single().Words}");
    }

    [Fact]
    public void The_testers_actions_make_friends_and_send_messages()
    {
        var ann = Player("Ann");
        var bob = Player("Bob");
        Run(bob, "Ask a stranger");
        // The order is needed: there must be a request to accept, and then a friend to write to.
        Run(ann, "Accept the first request", "Text to the first friend", "Sticker to the first friend", "Text to all");
        // The text and the sticker count as two. The text to all goes to the global chat and isn't
        // a private message.
        Assert.Equal(2, FriendsOf(bob.Drive("wait 1")).Manager.Chats.NewMessagesCount);
        Assert.NotNull(cloud.Staff.Read(DocumentPaths.GetGlobalChatUserDoc(IdOf(ann))));
        Run(ann, "End all friendships");
        Assert.Empty(FriendsOf(bob.Drive("wait 1")).Manager.GetMyFriends);

        static void Run(DrivenGame game, params string[] names)
        {
            foreach (var name in names)
            {
                // Single fails if an action has been renamed or exists twice. The waits before and
                // after let each action see the results of the one before it, even if that ran in
                // the other game.
                game.Drive("wait 1").App.Sockets.TesterActions.All.Single(action => action.Name == name).Run();
                game.Drive("wait 1");
            }
        }
    }

    [Fact]
    public void A_player_can_edit_their_profile_whether_signed_in_or_not()
    {
        var ann = Player("A").Drive("press Profile; press Edit profile; press Avatar 2; press Save")
            .Expect(look => look.Texts.Contains("Please enter a name of 2 to 12 characters!"));
        // The refused save has kept the panel open with the chosen picture. Adding "nna" to "A"
        // makes a valid name, and the second save must store both.
        ann.Drive("press Your name; key End; type nna; press Save; wait 1").Expect(look => look.Open.Count == 0)
            .Drive("press Profile").Expect(look => look.Texts.Contains("Anna"));
        var record = new LBUserDetail(cloud.Staff.Read(DocumentPaths.GetLBUserData(IdOf(ann)))!);
        Assert.Equal(("Anna", 2), (record.DisplayName, record.AvtarPic));

        ann.Drive("press Sign out; press Yes; wait 1").Expect(look => look.Open.Count == 0);
        // Frame 15 comes only with the season pass.
        ann.Drive("press Profile; press Frame; press Frame 3; press Frame 2; press Frame 15; press Save");
        Assert.Equal((false, 2), (ann.Game.GameUtilities.IsLoggedIn, ann.Game.SPrefs.GetInt(DBKeys.FrameKey)));
    }

    private static Playmates FriendsOf(DrivenGame game) => game.App.Find<FriendsFeature>()!.Playmates!;

    /// <summary>
    /// Ask for the id while the game is signed in, since the result is used in paths and search
    /// texts that need a real one.
    /// </summary>
    private static string IdOf(DrivenGame game) => FriendsOf(game).Social.PlayerId!;

    private DrivenGame Player(string name, int level = 20, bool hasQuests = false)
    {
        // The count is read before the new game is added, so the seeds are 1, 2, 3 and so on.
        // Games differ from each other but repeat in each run.
        games.Add(new()
        {
            CloudHost = cloud,
            Now = now,
            Level = level,
            Seed = (ulong)games.Count + 1,
            Player = game => game.SPrefs.SetString(DBKeys.Login_UserName, name),
            Features = () => Game.Features.All().Where(feature => feature is SettingsFeature or AccountFeature or Game.Economy.LivesFeature
                or Game.LevelScreens.LevelRoadFeature or SocialDataFeature or TeamsFeature or TeamChatFeature or FriendsFeature
                or InboxFeature or LanguageFeature || (hasQuests && feature is EventsFeature or DailyQuestsFeature)),
        });
        // Signs in with the buttons. The final wait lets the player's record reach the cloud
        // before another game looks for it.
        return games[^1].Drive("home; press Settings; press SignIn; press Sign in; press OK; home; wait 1");
    }
}

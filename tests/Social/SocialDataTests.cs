/*
 * Tests the data behind players, teams, chats and gifts without any screens, by calling the
 * managers of SocialData objects directly. A Village connects its players to one cloud: Enter adds
 * a player, CreateTeam founds a team led by the first player given, Await runs a task to its
 * result, and Settle lets changes arrive. The tests then compare what the players see with the
 * stored documents. Through village.Cloud.Staff they write what other devices, strangers or crowds
 * would write. Team and user objects that a player holds are updated in place, so many checks read
 * an object obtained before the change.
 */
using System.Text.Json;
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Platform.Online;
using Dornapel.Platform.Time;

namespace Dornapel.Tests.Social;

public sealed class SocialDataTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so no players or documents carry
    /// over from one test to the next.
    /// </summary>
    private readonly Village village = new();

    public void Dispose() => village.Dispose();

    [Fact]
    public void A_record_uses_its_stored_keys_and_one_bad_field_does_not_affect_the_others()
    {
        var fields = new LBUserDetail { DisplayName = "Ann", TeamTreasureScore = 7, StarTournamentScore = 3 }.ToDictionary();
        // Fields without a value are stored, too.
        Assert.Equal(43, fields.Count);
        // A property that is added, removed or no longer stored changes one of these counts.
        Assert.Equal(16, new TeamDetail().ToDictionary().Count);
        Assert.Equal(["ID", "DisplayName", "EmailId", "Country", "ReachLevel"], fields.Keys.Take(5));
        // The stored keys differ from the property names. If a key changed along with its
        // property, the values in existing records would no longer be found.
        Assert.Equal((7, 3), (fields["TeamTrmScore"], fields["ReachTruck"]));

        // Each of these values breaks its field in another way: a word for a number, nothing at
        // all, digits as text, a list for a yes or no, markup with a line break and too much text,
        // and an address that isn't a web address. Only the digits can still be used, as level 12.
        fields["AvtarPic"] = "word";
        fields["Gender"] = null;
        fields["ReachLevel"] = "12";
        fields["IsVIP"] = new[] { 1 };
        fields["UserBio"] = "<size=900>hi</size>\n" + new string('x', 999);
        fields["ProfilePicURL"] = "file:///etc/passwd";
        fields["ID"] = "9";
        var user = new LBUserDetail(new Document("Players/5", 1, fields.ToJson()));

        // Invalid fields are empty or 0, and the ID comes from the document's path.
        Assert.Equal((ID: "5", DisplayName: "Ann", ReachLevel: 12, AvtarPic: 0, TeamTreasureScore: 7, ProfilePicURL: ""),
            (user.ID, user.DisplayName, user.ReachLevel, user.AvtarPic, user.TeamTreasureScore, user.ProfilePicURL));
        // The tags are dropped, the line break becomes a space, and the whole text is cut to the
        // maximum length, in which "hi " takes three characters.
        Assert.Equal("hi " + new string('x', PlayerText.MaxSloganLength - "hi ".Length), user.UserBio);
        // A list where an object is expected must give an empty record instead of an exception.
        var documentWithoutFields = new Document("Players/5", 1, JsonElement.Parse("[1]"));
        Assert.Equal("", new LBUserDetail(documentWithoutFields).Country);
    }

    [Fact]
    public void Only_the_player_can_change_their_public_record_and_simultaneous_changes_add_up()
    {
        var ann = village.Enter("Ann", level: 30);
        var bob = village.Enter("Bob", level: 20);
        // This is the object in which Bob's game keeps Ann. It is fetched before her changes and
        // must show them later.
        var seen = bob.AllUsers.GetUserDetail(ann.PlayerId)!;

        // This request is counted only on Ann's device until the update below sends it.
        ann.CurrentUser.User.Request++;
        ann.Game.SPrefs.SetInt(DBKeys.Level, 31);
        // At the same time, Ann's other device counts a request.
        village.Cloud.Staff.Commit(Write.Update(DocumentPaths.GetLBUserData(ann.PlayerId!), new() { ["Request"] = Fields.Increment(1) }));
        village.Await(ann.UserManager.UpdatedUserIfRequire());

        // Both devices started from 0 and added 1. If the update stored its own total instead of
        // the difference, one request would be lost and the result would be 1. The level comes
        // from the device's saved settings.
        Assert.Equal((31, 2), (seen.ReachLevel, seen.Request));
        Assert.Equal(["Ann", "Bob"], bob.AllUsers.GetGlobalUsersList().Select(user => user.DisplayName));

        seen.DisplayName = "Fool";
        // The cloud refuses the write, and Bob's game must then put the true name back, or he
        // would go on seeing his own invention.
        Assert.False(village.Await(bob.UserManager.UpdateUserToServer(seen)));
        Assert.Equal("Ann", seen.DisplayName);
    }

    [Fact]
    public void An_interrupted_load_creates_no_new_record_and_the_next_load_succeeds()
    {
        // Without loads, the test decides when the loading starts, so it can prepare the record
        // and cut the connection.
        var ann = village.Enter("Ann", level: 30, loads: false);
        village.Cloud.Staff.Set(DocumentPaths.GetLBUserData(ann.PlayerId!), new() { ["DisplayName"] = "Old Ann", ["Help"] = 9 });

        // The load is started but not awaited, so the connection fails while it is under way.
        var loading = ann.APIHandler.LoadUserAndTeamsIfNotLoaded();
        ann.Game.Cloud.IsUnplugged = true;
        // A failed read must not be taken for a missing record. Otherwise a new record would
        // replace "Old Ann" and her 9 helps.
        Assert.False(village.Await(loading));
        ann.Game.Cloud.IsUnplugged = false;

        Assert.True(village.Await(ann.APIHandler.LoadUserAndTeamsIfNotLoaded()));
        // The stored name and helps win, while the level, which the record lacks, comes from the
        // device.
        Assert.Equal((DisplayName: "Old Ann", Help: 9, ReachLevel: 30),
            (ann.CurrentUser.User.DisplayName, ann.CurrentUser.User.Help, ann.CurrentUser.User.ReachLevel));
    }

    [Fact]
    public void A_score_from_another_device_replaces_a_higher_one_from_an_older_round()
    {
        var ann = village.Enter("Ann", level: 30, loads: false);
        // The device has 80 points from round 100 and the cloud has 5 from round 200. The later
        // date decides, so the result is 5. Taking the higher score would carry old points into
        // the new round.
        ann.Game.SPrefs.SetInt(DBKeys.TeamTreasureScore, 80);
        ann.Game.SPrefs.SetString(DBKeys.TeamTreasureScore_Date, "100");
        village.Cloud.Staff.Set(DocumentPaths.GetLBUserData(ann.PlayerId!), new()
        {
            ["DisplayName"] = "Ann",
            ["TeamTrmScore"] = 5,
            ["LastTeamTrmScoreUpdateDate"] = 200L,
        });

        Assert.True(village.Await(ann.APIHandler.LoadUserAndTeamsIfNotLoaded()));

        var user = ann.CurrentUser.User;
        Assert.Equal((5, 200), (user.TeamTreasureScore, user.TeamTreasureScoreUpdateDate));
    }

    [Fact]
    public void With_many_players_a_game_loads_only_a_few_and_its_leaderboards_are_correct()
    {
        // The scores of players with odd numbers are not from today.
        var today = GameOptions.FirstDayOfTests.Date.Ticks;
        // Levels rise with n while daily scores fall, so the two leaderboards need players from
        // opposite ends. Subtracting n % 2 moves odd players one tick before midnight, to the day
        // before.
        foreach (var chunk in Enumerable.Range(1, 2400).Chunk(200))
            village.Cloud.Staff.Commit([.. chunk.Select(n => Write.Set(DocumentPaths.GetLBUserData($"t{n}"), new()
            {
                ["DisplayName"] = $"P{n}",
                ["ReachLevel"] = n,
                ["DailyLeaderBoardScore"] = 3000 - n,
                ["DailyLeaderBoardDate"] = today - n % 2,
            }))]);
        var ann = village.Enter("Ann", level: 30);
        Assert.InRange(ann.AllUsers.Users.Count, 100, 400);

        // Ann's game loads all players in turn, but keeps only some of them.
        foreach (var chunk in Enumerable.Range(1, 2400).Chunk(500))
            village.Await(ann.LoadTeamUsers.LoadUsersData(chunk.Select(n => $"t{n}")));

        Assert.InRange(ann.AllUsers.Users.Count, 1, AllUsers.MaxLoadedUsers);
        // The fifty highest levels, from 2400 down to 2351, must survive although the game has
        // dropped other players to stay within its limit.
        Assert.Equal(Enumerable.Range(2351, 50).Reverse(), ann.AllUsers.GetGlobalUsersList().Select(user => user.ReachLevel));
        // The best scores of today belong to the lowest even numbers: player 2 has 2998, player 4
        // has 2996, and so on up to player 100.
        Assert.Equal(Enumerable.Range(1, 50).Select(n => 2 * n),
            ann.AllUsers.GetGlobalUsersOfDailyLeaderboardList().Select(user => user.ReachLevel));
        // Ann's own record must not be dropped or replaced by a copy, or changes to CurrentUser
        // would no longer show in the lists.
        Assert.Same(ann.CurrentUser.User, ann.AllUsers.GetUserDetail(ann.PlayerId));
    }

    [Fact]
    public void A_team_is_founded_joined_handed_on_and_ends_with_its_last_member()
    {
        var ann = village.Enter("Ann", level: 30);
        var bob = village.Enter("Bob", level: 20);
        var cy = village.Enter("Cy", level: 40);
        var team = village.CreateTeam(ann, bob, cy);
        // The team's score is the sum of its members' levels.
        Assert.Equal((3, 30 + 20 + 40), (team.Member, team.TeamScore));
        // Points for the team's treasure belong to the membership, so they must be gone after Ann
        // leaves.
        ann.Game.SPrefs.SetInt(DBKeys.TeamTreasureScore, 5);

        Assert.Equal(TeamResult.Done, village.Await(ann.TeamMembership.LeaveTeam_JoinNewIfProvided()));
        // The member with the highest level becomes the leader.
        Assert.True(cy.CurrentTeam.I_Am_TeamLeader);
        Assert.Equal((false, 0), (ann.CurrentTeam.IsJoinedTheTeam, ann.Game.SPrefs.GetInt(DBKeys.TeamTreasureScore)));
        // The founding comes first, and the rest in any order.
        Assert.Equal(
            ["Ann has started a new Team", "Ann has left the Team", "Bob joined the Team", "Cy joined the Team"],
            ChatSeenBy(bob).Take(1).Concat(ChatSeenBy(bob).Skip(1).Order()));

        var isTold = false;
        // Bob has to listen before he is dismissed in order to hear of it.
        bob.AllUsersListener.onRemoveCurrentTeam.Listen(_ => isTold = true);
        // Bob is an ordinary member, so he can't dismiss anyone. Cy, the leader, can.
        Assert.Equal(TeamResult.NotAllowed, village.Await(bob.TeamMembership.Dismiss(cy.PlayerId!)));
        Assert.Equal(TeamResult.Done, village.Await(cy.TeamMembership.Dismiss(bob.PlayerId!)));
        Assert.True(isTold);
        Assert.Empty(ChatSeenBy(bob));

        // Messages of former members are deleted, too. Otherwise a later team with the same id could read them.
        village.Cloud.Staff.Commit([.. Enumerable.Range(0, 150).Select(n =>
            Write.Set(DocumentPaths.GetChatUserDoc(team.TeamID, $"t{n}"), new() { ["100"] = "ChatType:a secret" }))]);
        // Cy is the last member, so the team's document and all its chat documents have to go,
        // including the 150 of strangers.
        Assert.Equal(TeamResult.Done, village.Await(cy.TeamMembership.LeaveTeam_JoinNewIfProvided()));
        Assert.Empty(ann.AllTeams.Teams);
        Assert.Empty(village.Cloud.Staff.Find(new(DocumentPaths.GetLBTeamChatHistory(team.TeamID))));
        // The cleanup must not have caused a warning in any of the games along the way.
        Assert.Empty(village.Warnings);
    }

    [Fact]
    public void A_leaving_leader_hands_the_team_to_the_co_leader_and_needs_the_required_level_to_return()
    {
        var ann = village.Enter("Ann", level: 30);
        var bob = village.Enter("Bob", level: 20);
        var cy = village.Enter("Cy", level: 40);
        var team = village.CreateTeam(ann, bob, cy);
        // Cy has the highest level, but Bob as co-leader must come first. Level 31 is just above
        // Ann's 30, so even the founder can't return.
        village.Cloud.Staff.Commit(
            Write.Update(DocumentPaths.GetLBTeamData(team.TeamID), new() { ["CoLeader"] = bob.PlayerId, ["RequiredLevel"] = 31 }));

        Assert.Equal(TeamResult.Done, village.Await(ann.TeamMembership.LeaveTeam_JoinNewIfProvided()));
        Assert.True(bob.CurrentTeam.I_Am_TeamLeader);
        Assert.Equal(TeamResult.NotAllowed, village.Await(ann.TeamMembership.LeaveTeam_JoinNewIfProvided(bob.CurrentTeam.Team)));
    }

    [Fact]
    public void One_of_two_players_gets_the_last_place_and_the_other_keeps_their_team()
    {
        var ann = village.Enter("Ann", level: 30);
        var bob = village.Enter("Bob", level: 20);
        var cy = village.Enter("Cy", level: 40);
        var wanted = village.CreateTeam(ann);
        _ = village.CreateTeam(bob);
        _ = village.CreateTeam(cy);
        // Ann and 28 invented members make 29 of 30, which leaves a single place.
        var ids = string.Join(',', Enumerable.Range(1, 28).Select(n => $"t{n}").Prepend(ann.PlayerId));
        village.Cloud.Staff.Commit(Write.Update(DocumentPaths.GetLBTeamData(wanted.TeamID),
            new() { ["TeamUserIDs"] = ids, ["Member"] = 29 }));

        // Both joins start before either has finished, so both can see the free place. Only the
        // cloud can decide who gets it.
        var results = village.Await(
            Task.WhenAll(bob.TeamMembership.LeaveTeam_JoinNewIfProvided(wanted), cy.TeamMembership.LeaveTeam_JoinNewIfProvided(wanted)));

        // Either player may win, so the results are sorted before they are compared.
        Assert.Equal([TeamResult.Done, TeamResult.Full], results.Order());
        // The team that the winner has left had no other members, and is gone.
        Assert.Equal((Member: 30, true, true, Count: 2),
            (wanted.Member, bob.CurrentTeam.IsJoinedTheTeam, cy.CurrentTeam.IsJoinedTheTeam, ann.AllTeams.Teams.Count));
    }

    [Fact]
    public void A_private_team_accepts_a_request_and_its_members_are_free_when_it_vanishes()
    {
        var ann = village.Enter("Ann", level: 30);
        var bob = village.Enter("Bob", level: 20);
        var team = village.CreateTeam(ann);
        team.TeamType = "Private";
        village.Await(ann.TeamManager.UpdateTeamToServer(team));

        // Joining directly isn't possible in a private team, even with a free place. Bob needs
        // Ann's consent through Admit.
        Assert.Equal(TeamResult.NotAllowed, village.Await(bob.TeamMembership.LeaveTeam_JoinNewIfProvided(team)));
        // Only one of several requests is shown.
        for (var times = 0; times < 5; times++)
            Assert.True(village.Await(bob.MessageSendHalper.SendJoinRequest(bob.CurrentUser.User, team)));
        Assert.Equal(["Ann has started a new Team", "Bob wants to join the Team"], ChatSeenBy(ann));
        Assert.Equal(TeamResult.Done, village.Await(ann.TeamMembership.Admit(bob.PlayerId!)));
        // The line about joining takes the place of the request, so the chat still has two lines
        // and not three.
        Assert.Equal((team.TeamID, "Bob joined the Team", Count: 2),
            (bob.CurrentTeam.Team.TeamID, ChatSeenBy(ann)[^1], ChatSeenBy(ann).Count));

        // The document is deleted without the members leaving, so their games have to notice this
        // and clear the team from both records. Otherwise they would remain tied to a team that
        // doesn't exist.
        village.Cloud.Staff.Commit(Write.Delete(DocumentPaths.GetLBTeamData(team.TeamID)));
        village.Settle();
        Assert.Equal(("", ""), (ann.CurrentUser.User.TeamID, bob.CurrentUser.User.TeamID));
    }

    [Fact]
    public void Simultaneous_messages_and_gifts_of_lives_all_arrive_and_a_chat_has_a_maximum_size()
    {
        var ann = village.Enter("Ann", level: 30);
        var bob = village.Enter("Bob", level: 20);
        var cy = village.Enter("Cy", level: 40);
        var team = village.CreateTeam(ann, bob, cy);
        // A request for five lives, of which none has arrived yet.
        var plea = Message(ann, MessageType.RequestingHeartType, "0/5/");
        // Ann sends three of these at once, so her own writes must not overwrite each other
        // either. A stored message starts with its type and a colon, and ":a:b" checks that colons
        // in the text itself survive.
        village.Await(Task.WhenAll(Post(ann, ":a:b"), Post(ann, "c"), Post(bob, "d"), ann.Team_Chat_Operations.PostMessage(plea)));
        Assert.Superset(new HashSet<string> { ":a:b", "c", "d" }, ChatSeenBy(cy).ToHashSet());

        // Both helpers change the same message at once. The count must go from 0 to 2, where a
        // lost change would leave 1, and each gift needs its own entry in Ann's document.
        village.Await(Task.WhenAll(Help(bob), Help(cy)));
        Assert.Contains(ChatSeenBy(ann), text => text.StartsWith("2/5/", StringComparison.Ordinal));
        Assert.Equal(2, village.Cloud.Staff.Read(DocumentPaths.GetLBLifeUserData(ann.PlayerId!))!.Keys.Count());

        // A sender's messages have a maximum size in all, which leaves room for about 40 of these.
        for (var times = 0; times < 110; times++) Assert.True(village.Await(Post(ann, new string('ü', 600))));
        // All 110 messages were accepted, so older ones must have made room for newer ones. The
        // range is wide because the limit is on size and the lines about the team count here too.
        Assert.InRange(ChatSeenBy(bob).Count, 20, 70);
        // Clearing the chat deletes only ordinary messages.
        Assert.True(village.Await(ann.CurrentTeam_ChatManager.DeleteChatTypeAllMessages()));
        // The lines about Bob and Cy joining are cleared as well, while the founding and the
        // request with its two helpers remain.
        Assert.Equal(["Ann has started a new Team", "2/5"], ChatSeenBy(bob).Select(WithoutHelpers));

        // Gives one life and counts it in the request. The gift is added to the same change as the
        // new text, so that one isn't stored without the other. The count is read from the text
        // passed in and not from plea, which would still say 0 after the other helper's change.
        Task<bool> Help(SocialData helper) => helper.Team_Chat_Operations.ChangeMessage(plea, async (text, change) =>
        {
            await helper.LifeReqSendGetFunctionality.AddLifeRequest(change, ann.PlayerId!);
            return ChatHandler.GetHeartCountFromStringFormat(text).With(helper.PlayerId!, helper.Game.Calendar.Now);
        });

        // Builds a message for the team of this test. Name and time stay empty because the checks
        // look only at the texts.
        MessageTypesClass Message(SocialData from, MessageType kind, string text) =>
            new(team.TeamID, from.PlayerId!, username: "", time: 0, kind, text);

        // The list of helpers contains ids and times, so only the part before it can be compared:
        // "2/5/{…" becomes "2/5". Texts without a list stay whole.
        static string WithoutHelpers(string text) => text.Split("/{")[0];

        Task<bool> Post(SocialData from, string text) => from.Team_Chat_Operations.PostMessage(Message(from, MessageType.ChatType, text));
    }

    [Fact]
    public void Clearing_a_chat_reaches_every_sender()
    {
        var ann = village.Enter("Ann", level: 30);
        var team = village.CreateTeam(ann);
        var word = new MessageTypesClass(team.TeamID, ann.PlayerId!, username: "", time: 0, MessageType.ChatType, "Hi");
        Assert.True(village.Await(ann.Team_Chat_Operations.PostMessage(word)));
        // The game clears 100 senders at a time, in the order of their ids. So Ann, whose id is 1, comes after all of these.
        // Their requests for lives stay, but aren't shown, because these senders have no records.
        village.Cloud.Staff.Commit([.. Enumerable.Range(0, 150).Select(n =>
            Write.Set(DocumentPaths.GetChatUserDoc(team.TeamID, $"0t{n}"), new() { ["100"] = "RequestingHeartType:0/5/" }))]);
        village.Settle();

        // If only the first hundred senders were cleared, Ann's "Hi" would remain.
        Assert.True(village.Await(ann.CurrentTeam_ChatManager.DeleteChatTypeAllMessages()));
        Assert.Equal(["Ann has started a new Team"], ChatSeenBy(ann));
    }

    [Fact]
    public void Members_messages_arrive_however_many_strangers_come_and_go()
    {
        var ann = village.Enter("Ann", level: 30);
        var bob = village.Enter("Bob", level: 20);
        var team = village.CreateTeam(ann, bob);
        var word = new MessageTypesClass(team.TeamID, ann.PlayerId!, username: "", time: 0, MessageType.ChatType, "Hi");
        Assert.True(village.Await(ann.Team_Chat_Operations.PostMessage(word)));
        // These are more senders than a chat follows. They have no records, so their messages aren't shown.
        village.Cloud.Staff.Commit([.. Enumerable.Range(0, 150).Select(n =>
            Write.Set(DocumentPaths.GetChatUserDoc(team.TeamID, $"t{n}"), new() { ["100"] = "LeaveType:a stranger" }))]);
        village.Settle();
        // The strangers' 150 documents must not push Ann, a member, out of the senders that Bob's
        // chat follows.
        Assert.Contains("Hi", ChatSeenBy(bob));

        // Bob's game loads the chat again.
        bob.CurrentTeam_ChatManager.FlusOldChatPanel();
        // The first load met Ann's message before the strangers came. This one starts with all of
        // them present and must still find the members.
        bob.CurrentTeam_ChatManager.ListenMyTeamChat(team.TeamID);
        village.Settle();
        Assert.True(bob.CurrentTeam_ChatManager.IsLoaded);
        Assert.Equal(["Ann has started a new Team", "Bob joined the Team", "Hi"], ChatSeenBy(bob).Order());

        // The clearing has to find the members among the strangers too. It also removes the line
        // about Bob joining.
        Assert.True(village.Await(ann.CurrentTeam_ChatManager.DeleteChatTypeAllMessages()));
        Assert.Equal(["Ann has started a new Team"], ChatSeenBy(bob));
    }

    [Fact]
    public void A_full_chat_keeps_requests_and_gifts_and_a_gift_stays_when_its_sender_loses_the_pass_and_the_team()
    {
        var ann = village.Enter("Ann", level: 30);
        var bob = village.Enter("Bob", level: 20);
        var team = village.CreateTeam(ann, bob);
        // Gift and request are sent first, so they are the oldest messages and would be the first
        // to go if age alone decided.
        Assert.True(village.Await(new ChatHandler(bob).SendRiveZuraMessage(RewardTypes.Coin, 50, passBegan: DateTime.UnixEpoch)));
        Assert.True(village.Await(Say(MessageType.RequestingHeartType, "0/5/")));
        for (var times = 0; times < 110; times++) Assert.True(village.Await(Say(MessageType.ChatType, $"{times}")));
        // The request is still there after 110 later messages, and so is the newest of them. The
        // gift is checked at the end.
        Assert.Superset(new HashSet<string> { "0/5/", "109" }, ChatSeenBy(ann).ToHashSet());

        // Bob gives up both things that allowed him to send the gift: first the pass, then his
        // place in the team.
        bob.CurrentUser.User.IsPurchasedRiveZura = false;
        Assert.True(village.Await(bob.UserManager.UpdateUserToServer(bob.CurrentUser.User)));
        Assert.Equal(TeamResult.Done, village.Await(ann.TeamMembership.Dismiss(bob.PlayerId!)));
        var gift = ann.CurrentTeam_ChatManager.GetChatMessageData().Single(message => message.Messagetype == MessageType.RiveZuraType);
        // Whether a gift can be shown must not depend on what its sender owns or belongs to now,
        // because it is for the team mates who are still there.
        Assert.True(new ChatMessageContentSetter(ann, isTeamChat: true).CanShowMessage(gift));

        Task<bool> Say(MessageType kind, string text) =>
            bob.Team_Chat_Operations.PostMessage(new(team.TeamID, bob.PlayerId!, username: "", time: 0, kind, text));
    }

    [Fact]
    public void Invented_players_have_matching_pictures_and_a_missing_picture_is_chosen_by_id()
    {
        var lists = village.Enter("Ann", level: 30).teamModuleScriptable;
        // Avatar 0 means that no picture is chosen, so no name may offer it.
        Assert.All(lists.NameList, name => Assert.DoesNotContain(0, lists.FacesOf(name)));
        // Avatar 5 suits only women's names.
        Assert.DoesNotContain(5, lists.FacesOf("Luca"));
        // A chosen avatar is kept whatever the id is. With neither an avatar nor an id there is
        // nothing to go by, and the result stays 0.
        Assert.Equal((3, 0), (lists.FaceOf("123456", avatar: 3), lists.FaceOf("", avatar: 0)));
        // With an id, a missing picture is replaced by a real one, so the result is at least 1 and
        // at most the last avatar.
        Assert.All(
            Enumerable.Range(100_000, 200).Select(id => lists.FaceOf($"{id}", avatar: 0)),
            face => Assert.InRange(face, 1, lists.Avatars - 1));
        // Within the hundred levels, players can unlock all pictures except for the last frame, the golden one.
        var lastAvatar = lists.Avatars - 1;
        // Indexes start at 0, so the golden frame is Frames - 1 and the last ordinary one comes
        // just before it.
        var lastOrdinaryFrame = lists.Frames - 2;
        Assert.True(lists.LevelsPerPicture * lastAvatar <= 100 && lists.LevelsPerPicture * lastOrdinaryFrame <= 100);
    }

    [Fact]
    public void The_wait_between_requests_applies_on_all_devices_and_a_teams_country_follows_its_leader()
    {
        var ann = village.Enter("Ann", level: 30);
        var bob = village.Enter("Bob", level: 20);
        var team = village.CreateTeam(ann, bob);
        // Another device has just asked for lives. This one last asked long ago.
        const long longAgo = 5;
        // The record has the time of the other device's request and the saved setting has that of
        // this device. The later of the two must count, or a player could ask again at once on a
        // second device.
        ann.CurrentUser.User.TeamLifeTime = ann.Game.Calendar.Now.Ticks;
        ann.Game.SPrefs.SetString(TeamChatModuleCommonStringKeys.AskHeart_Timer, $"{longAgo}");
        Assert.False(new TeamChat(ann, ann.Game.Figures.Read<TeamChatData>()!).AskTimer.IsWaitAskHeartOver);
        // A forced update writes the whole state of this device. It must not put its old time over
        // the later one in the record.
        Assert.True(village.Await(ann.UserManager.UpdatedUserIfRequire(isForceUpdate: true)));
        Assert.NotEqual(longAgo, ann.CurrentUser.User.TeamLifeTime);

        // Bob's country is set while Ann still leads, so it reaches the team only when he takes
        // over from her.
        bob.Game.GameUtilities.DetectedCountry = "Japan";
        Assert.Equal(TeamResult.Done, village.Await(ann.TeamMembership.LeaveTeam_JoinNewIfProvided()));
        village.Settle();
        Assert.Equal("Japan", Country());

        // The leader's other device stores another country. This device doesn't change it back.
        village.Cloud.Staff.Commit(Write.Update(DocumentPaths.GetLBTeamData(team.TeamID), new() { ["Country"] = "France" }));
        village.Settle();
        // Bob's game is still running and still detects Japan. If it wrote its country at every
        // change, two devices of one leader would overwrite each other without end.
        Assert.Equal("France", Country());

        // Reads the stored document and not a player's copy, because the test is about what gets
        // written.
        string Country() => village.Cloud.Staff.Read(DocumentPaths.GetLBTeamData(team.TeamID))!.Text("Country");
    }

    [Fact]
    public void Teams_and_players_are_found_even_among_too_many_to_load()
    {
        // The staff key lets this player write the records of others, which the generator needs.
        var staff = village.Enter("Staff", level: 1, loads: false, TestCloud.StaffKey);
        Assert.True(village.Await(new TestPeople(staff).Generate(isCrowd: true).LoadUsersAndTeamsOnServer()));
        // The only team that requires less than level 90 comes last on every leaderboard.
        foreach (var chunk in village.Cloud.Staff.Find(new(DocumentPaths.GetLBTeamPath)).Chunk(200))
            village.Cloud.Staff.Commit([.. chunk.Select(team =>
                Write.Update(team.Path, new() { ["RequiredLevel"] = 90, ["LastUpdateTime"] = team.Id == "testteam300" ? 1 : 9 }))]);
        // With score 0 and the oldest update this team is behind all others, so no leaderboard
        // brings it into Ann's game. Its required level of 20 is the only one that her level 25
        // meets.
        village.Cloud.Staff.Commit(Write.Update(DocumentPaths.GetLBTeamData("testteam300"),
            new() { ["RequiredLevel"] = 20, ["TeamName"] = "Über Bakers", ["TeamScore"] = 0 }));
        var ann = village.Enter("Ann", level: 25);
        Assert.Null(ann.AllTeams.GetTeamDetail("testteam300"));

        // The search text is in capitals, starts in the middle of a word and spans a space, yet it
        // has to find "Über Bakers" on the server.
        Assert.Equal("testteam300", village.Await(ann.TeamManager.GetTeamsFromServerByTeamName("BER BAK"))!.Single().TeamID);
        Assert.Equal("testteam300", village.Await(ann.TeamManager.FindJoinableTeams(teamMinMemberCount: 0))!.Single().TeamID);

        Assert.True(village.Await(ann.AllUsersListener.LoadNearerUsers()));
        var near = ann.AllUsers.GetNearerUsers(25, MaxUsers: 20, joinedUsers: [])!;
        // Near means at most five levels away from the 25 that was asked for.
        Assert.All(near, id => Assert.InRange(ann.AllUsers.GetUserDetail(id)!.ReachLevel, 20, 30));
        var otherChoice = ann.AllUsers.GetNearerUsers(25, MaxUsers: 20, joinedUsers: [])!;
        // The choice varies between calls. Both are sorted first, so they must differ in their
        // players and not only in their order.
        Assert.NotEqual(near.Order(), otherChoice.Order());
        // Players who are passed as already joined are left out, so a later choice adds only new
        // ones.
        Assert.DoesNotContain(ann.AllUsers.GetNearerUsers(25, MaxUsers: 10, joinedUsers: near)!, near.Contains);
    }

    [Fact]
    public void Only_connected_members_of_a_team_count_as_online()
    {
        var ann = village.Enter("Ann", level: 30);
        var bob = village.Enter("Bob", level: 20);
        village.CreateTeam(ann, bob);
        Assert.Equal((2, 2), (Online(ann), Online(bob)));
        bob.Game.Cloud.IsUnplugged = true;
        // Bob is still a member but no longer connected, so Ann's game counts only herself.
        Assert.Equal(1, Online(ann));

        int Online(SocialData player)
        {
            // The game checks only players whose state it has been asked for.
            _ = player.CurrentTeam.GetOnlineTeamMembersCount;
            // The first count only tells the game whose state is wanted. The count after the wait
            // is the one that rests on a check.
            village.Await(WaitForCheck(player.Game.Clocks.Real));
            return player.CurrentTeam.GetOnlineTeamMembersCount;
        }

        static async Task<bool> WaitForCheck(Clock clock)
        {
            // The game checks every ten seconds who is online.
            var end = clock.Now + 11;
            // Eleven seconds are longer than the ten between two checks, so at least one check
            // falls into the wait.
            await clock.WaitUntil(() => clock.Now >= end);
            return true;
        }
    }

    [Fact]
    public void Sending_lives_always_succeeds_but_at_most_20_from_one_giver_are_stored()
    {
        var ann = village.Enter("Ann", level: 30);
        var bob = village.Enter("Bob", level: 20);

        const int maxLivesOfOneGiver = 20;
        // This makes 22 attempts, two more than fit. The surplus ones also report success but add
        // nothing to Ann's document.
        for (var times = 0; times < maxLivesOfOneGiver + 2; times++)
            Assert.True(village.Await(bob.LifeReqSendGetFunctionality.AddLifeRequest(ann.PlayerId!)));

        Assert.Equal(maxLivesOfOneGiver, village.Cloud.Staff.Read(DocumentPaths.GetLBLifeUserData(ann.PlayerId!))!.Keys.Count());
    }

    [Fact]
    public void A_life_accepted_offline_is_paid_once()
    {
        var ann = village.Enter("Ann", level: 30);
        var bob = village.Enter("Bob", level: 20);
        var lives = ann.LifeReqSendGetFunctionality;
        var paid = 0;
        lives.ListenLivesMails();
        village.Await(Task.WhenAll(Enumerable.Range(0, 2).Select(_ => bob.LifeReqSendGetFunctionality.AddLifeRequest(ann.PlayerId!))));
        Assert.Equal(["Bob", "Bob"], lives.LivesData.Select(gift => gift.GiverName));

        ann.Game.Cloud.IsUnplugged = true;
        var first = lives.LivesData[0];
        // The life is paid at once although the cloud can't be reached. The second call for the
        // same gift must return false and pay nothing.
        Assert.True(lives.Accept(first, () => paid++));
        Assert.False(lives.Accept(first, () => paid++));
        ann.Game.Cloud.IsUnplugged = false;
        // New social data on the same game and lives knows only what was saved, as after a
        // restart. It must remember that the first gift was accepted, although the cloud hasn't
        // been told yet.
        var afterRestart = new SocialData(ann.Game, ann.Life).LifeReqSendGetFunctionality;
        afterRestart.ListenLivesMails();
        village.Settle();

        // Of the two gifts, the accepted one is neither offered nor paid again, and the other is
        // still waiting.
        Assert.Equal((1, 1), (paid, afterRestart.GetLivesDocDataCount));
        // Back online, the game removes the accepted gift from the cloud and leaves the other in
        // place.
        Assert.Single(village.Cloud.Staff.Read(DocumentPaths.GetLBLifeUserData(ann.PlayerId!))!.Keys);
    }

    [Fact]
    public void Deleting_a_players_data_removes_the_player_from_all_lists_and_their_messages_from_all_team_chats()
    {
        var ann = village.Enter("Ann", level: 30);
        var bob = village.Enter("Bob", level: 20);
        var cy = village.Enter("Cy", level: 40);
        var first = village.CreateTeam(ann, bob);
        var second = village.CreateTeam(cy);
        // Bob leaves a gift and an ordinary message in his first team and then a message in his
        // second, so the deletion has to reach a team that he is no longer in.
        Assert.True(village.Await(new ChatHandler(bob).SendRiveZuraMessage(RewardTypes.Coin, 50, passBegan: DateTime.UnixEpoch)));
        Assert.True(village.Await(Say(first)));
        Assert.Equal(TeamResult.Done, village.Await(bob.TeamMembership.LeaveTeam_JoinNewIfProvided(second)));
        Assert.True(village.Await(Say(second)));
        Assert.Contains(ann.AllUsers.GetGlobalUsersList(), IsBob);

        Assert.True(village.Await(bob.UserManager.DeleteUserEventData()));

        // The gift belongs to the team mates.
        Assert.StartsWith("RiveZuraType:", Assert.Single(MessagesOfBob(first)!.ToFields()).Value!.ToString());
        // Bob sent no gift here, so his whole document is deleted. In the first team it stays,
        // with the gift as its only field.
        Assert.Null(MessagesOfBob(second));
        // These lists belong to Ann's game, which has to learn of the deletion from the cloud.
        Assert.DoesNotContain(ann.AllUsers.GetGlobalUsersList(), IsBob);
        Assert.DoesNotContain(bob.PlayerId!, ann.AllUsers.GetNearerUsers(20, MaxUsers: 20, joinedUsers: [])!);

        bool IsBob(LBUserDetail user) => user.ID == bob.PlayerId;

        Document? MessagesOfBob(TeamDetail team) => village.Cloud.Staff.Read(DocumentPaths.GetChatUserDoc(team.TeamID, bob.PlayerId!));

        Task<bool> Say(TeamDetail team) => bob.Team_Chat_Operations.PostMessage(
            new(team.TeamID, bob.PlayerId!, username: "", time: 0, MessageType.ChatType, "I live in Elm Street 5"));
    }

    [Fact]
    public void In_the_global_chat_no_player_can_write_as_another_and_invalid_messages_are_skipped()
    {
        var ann = village.Enter("Ann", level: 30);
        // The stranger needs a record, because messages from senders without one aren't shown.
        village.Cloud.Staff.Set(DocumentPaths.GetLBUserData("stranger"), new() { ["DisplayName"] = "Eve" });
        // The sender and the time of a message are the names of its document and field, whatever the message itself says.
        village.Cloud.Staff.Set(DocumentPaths.GetGlobalChatUserDoc("stranger"), new()
        {
            ["1"] = "{",
            ["x"] = 3,
            ["2"] = "null",
            ["3"] = new GlobalChatData(ann.PlayerId!, 99, (int)MessageType.ChatType, "<b>hi</b>").ToJson(),
        });
        List<GlobalChatData> heard = [];
        // The test listens before the chat is loaded, so it also hears the messages that are
        // already there.
        ann.GlobalChatListener.onMessage.Listen(news => heard.Add(news.Message));

        ann.GlobalChatListener.ListenGlobalChatData();
        village.Settle();

        // Broken JSON, a field name that isn't a time, and a JSON null are skipped. The last
        // message claims to come from Ann at time 99, but arrives from "stranger" at time 3 and
        // without its tags.
        Assert.Equal([new("stranger", 3, (int)MessageType.ChatType, "hi")], heard);
    }

    [Fact]
    public void The_winner_of_the_jackpot_is_stored()
    {
        var ann = village.Enter("Ann", level: 30);

        Assert.True(village.Await(ann.SpinWheelJackpot.AddSpinJackPotUser()));

        // The winner is asked from the cloud again, which shows that the first call stored her and
        // that her id leads back to her record.
        Assert.Equal("Ann", village.Await(ann.SpinWheelJackpot.GetSpinJackPotUser())?.User.DisplayName);
    }

    [Fact]
    public void Generated_players_fill_every_list_and_staff_can_change_teams_and_delete_players()
    {
        var staff = village.Enter("Staff", level: 1, loads: false, TestCloud.StaffKey);
        Assert.True(village.Await(new TestPeople(staff).Generate().LoadUsersAndTeamsOnServer()));
        var ann = village.Enter("Ann", level: 19);
        var users = ann.AllUsers;
        var teams = ann.AllTeams;
        var admin = new TeamChatAdmin(staff);

        Assert.All([users.GetLocalUsersList(), users.GetLocalUsersOfDailyLeaderboardList(), users.GetGlobalUsersOfWeeklyLeaderboardList()],
            list => Assert.Equal(50, list.Count));
        Assert.Equal((25, 25), (teams.GetTopGlobalTeam().Count, teams.GetTopLocalTeam().Count));
        // At least five members are needed because the test takes two leaders away, and someone
        // must be left to take over each time.
        var team = village.Await(teams.GetRandomTeam(teamMinMemberCount: 5))!;

        // The first generated team is full.
        Assert.False(village.Await(admin.AddUserInTeam_OnlyAdmin("testteam1", ann.PlayerId!)));
        // Ann isn't a member yet, so this also brings her into the team.
        Assert.True(village.Await(admin.ChangeTeamLeader_OnlyAdmin(team.TeamID, ann.PlayerId!)));
        Assert.True(ann.CurrentTeam.I_Am_TeamLeader);
        Assert.True(village.Await(admin.RemoveUserFromTeam_OnlyAdmin(team.TeamID, ann.PlayerId!)));
        // Removing the leader must pass the team on to someone who is still in it.
        Assert.Contains(team.Leader, team.MemberIds);
        var gone = team.Leader;
        Assert.True(village.Await(admin.DeleteUser(gone)));
        Assert.Null(village.Cloud.Staff.Read(DocumentPaths.GetLBUserData(gone)));
        // Fetched anew, so the check is on the stored members and not on the copy in Ann's game.
        Assert.DoesNotContain(gone, village.Await(staff.TeamManager.FetchTeam(team.TeamID)).Value!.MemberIds);

        village.Cloud.Staff.Set(DocumentPaths.GetLBTeamData("broken"), new() { ["Member"] = "many" });
        // A team without a valid id or members is the only one deleted, so the result is 1.
        Assert.Equal(1, village.Await(admin.DeleteNulliDTeams()));
        // All 54 generated teams are still there.
        Assert.Equal(54, village.Cloud.Staff.Find(new(DocumentPaths.GetLBTeamPath)).Count);
    }

    /// <summary>
    /// With 25 keys, 15 are beyond the last step at 10. That is three times five keys, and at 100
    /// coins each it makes 300. With exactly 10 keys nothing is beyond the step, so the result is
    /// 0.
    /// </summary>
    [Theory]
    [InlineData(25, 300)]
    [InlineData(10, 0)]
    public void Statistics_count_the_coins_for_keys_beyond_the_last_step_of_the_pass(int keys, int coins)
    {
        var staff = village.Enter("Staff", level: 7, staffKey: TestCloud.StaffKey);
        // The saved data is written directly, because these values are what the statistics must
        // cope with and no game is played to produce them.
        village.Cloud.Staff.Set(DocumentPaths.GetSavaUserDataDetails(staff.PlayerId!), new()
        {
            [DBKeys.SeasonPassCollectedKeyCount] = keys,
            // An invalid number and an empty list both count as 0.
            [DBKeys.CoinsStorage] = "lots",
            [DBKeys.SeasonPassPurchaseIDs] = "",
        });

        // The pass ends at ten keys, and then pays 100 coins for every five.
        var rewards = new Game.Events.Season.Vexo_VerirEduzRewardInfo(
            totalEquivalentKeysForGoldenChest: 5, totalEquivalentCoinsForGoldenChest: 100, seasonPassChestRewardData: [],
            passPurchaseMaxLifeCount: 8, passPurchaseSelfRewardsData: [], passPurchaseTeamMatesGiftData: [], initialReward: [],
            seasonPassRewardTargetDatas: [new(passRewardTarget: 10, Free: [], Gold: [])]);
        var pass = new Game.Events.Season.Vexo_VerirEduzData(
            seasonPassID: "", passName: "", icon: "", frameObjectIcon: "", selectedBGColor: "", passRewardData: rewards);
        var json = village.Await(new Game.DevTools.GetBoosterData(staff.Game.Cloud, pass).GetAllUserBoosterData(maxDataToGet: 1));

        // At most one player was requested and only one has saved data, so the list must have
        // exactly one entry.
        var only = Assert.Single(JsonElement.Parse(json!).GetProperty("allUserData").EnumerateArray());
        Assert.Equal((coins, 0), (only.GetProperty("seasonPassEndCoinAmount").GetInt32(), only.GetProperty("coin").GetInt32()));
        Assert.Equal(0, only.GetProperty("seasonPassBoughtCount").GetInt32());
    }

    /// <summary>
    /// Returns the texts in the order of the player's chat, without type or sender. It makes a new
    /// list on each call, so a test has to call it again after a change.
    /// </summary>
    private static List<string> ChatSeenBy(SocialData player) =>
        [.. player.CurrentTeam_ChatManager.GetChatMessageData().Select(line => line.Message)];
}

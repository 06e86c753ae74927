using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Online;
using Dornapel.Server;
using static Dornapel.Server.Collections;

namespace Dornapel.Tests.Server;

/// <summary>
/// Ann leads a private team with Bob in it, is Bob's friend, and has a document for every row of <see cref="RuleTable"/>. Eve has
/// nothing. Their ids are 1, 2 and 3.
/// </summary>
public sealed class RulesTests : IDisposable
{
    private const string Secret = "secret";
    private const string Team = $"{Teams}/t";
    private const string StarTournament = "FBLeaderBoard/LeaderBoard/LBStartTournament/StartLeaqueID_3/Users";
    private const string FriendBob = $$"""{"userID":"2","friendshipUniqueID":"{{Secret}}"}""";
    private const string RequestToDan = """{"sentFromUser":"1","sentToUser":"dan","requestDateTime":4}""";

    /// <summary>The field with the number of lives that a player has received.</summary>
    private const string LivesReceived = "Request";

    // The kinds of lines in the global chat and between friends.
    private const int Text = (int)MessageType.ChatType;
    private const int Request = (int)MessageType.RequestingHeartType;
    private const int Help = (int)MessageType.HelpType;

    /// <summary>
    /// A request for lives in a team's chat: the number received, the number wanted, and then the answers. An answer such as {1_2:7}
    /// consists of its number, the helper's id and the time.
    /// </summary>
    private const string RequestForLives = "RequestingHeartType:0/5/";

    private static readonly string Chat = ChatOf("t");

    private readonly TestServer server = new(store: new MemoryStore());
    private readonly Visitor staff, ann, bob, eve;
    private readonly Dictionary<string, Fields> documentsOfAnn;

    public RulesTests()
    {
        staff = new(server.Host, TestCloud.StaffKey);
        ann = new(server.Host);
        bob = new(server.Host);
        eve = new(server.Host);
        Assert.Equal("1", ann.SignIn().PlayerId);
        Assert.Equal("2", bob.SignIn().PlayerId);
        Assert.Equal("3", eve.SignIn().PlayerId);
        var record = new Fields
        {
            ["DisplayName"] = "Ann",
            ["EmailId"] = Secret,
            ["LoggedInDeviceID"] = Secret,
            ["TeamID"] = "t",
            [LivesReceived] = 4,
        };
        documentsOfAnn = new()
        {
            [$"{Saves}/1"] = new() { ["CoinsStorage"] = Secret },
            [$"{OtherSaves}/1"] = new() { ["CoinsStorage"] = Secret },
            [$"{Bindings}/1"] = new() { [Account.Local] = new[] { Secret } },
            [$"{Players}/1"] = record,
            [Team] = new() { ["Leader"] = "1", ["TeamType"] = "Private", ["TeamUserIDs"] = "1,2", ["Member"] = 2, ["TeamScore"] = 9 },
            [$"{Chat}/1"] = new()
            {
                ["100"] = $"ChatType:{Secret}",
                ["101"] = RequestForLives,
                // A gift of the season pass: the reward, its amount, and the ids of the players who have claimed it.
                ["102"] = "RiveZuraType:Coin/50/1",
                ["103"] = "HelpType:2",
            },
            [$"{Lives}/1"] = new() { [Ago(1)] = $"2:{Secret}" },
            [$"{Friends}/1"] = FriendList(RequestToDan, FriendBob),
            [$"{Friendships}/f"] = Friendship("1", "2", Line("1", Text, Secret), Line("1", Request, "0/1/", Started - 3600)),
            [$"{GlobalChat}/1"] = new()
            {
                [Ago(9)] = Line("1", Text, "salt/sugar", Started - 9),
                [Ago(8)] = Line("1", Request, "0/5/", Started - 8),
            },
            [$"{Inbox}/1"] = new() { ["messageText"] = Secret, ["sendTo"] = new[] { "1", "2" } },
            [$"{StarTournament}/1"] = record,
            [$"{Jackpot}/SpinRootData"] = new() { ["UserId"] = "1" },
            [$"{Bundles}/MapBundle"] = new() { ["version"] = 1 },
            // The counter that gives new players their ids.
            ["UniqueIDRoot/UniqueIDDoc"] = new() { ["UniqueIDDocName"] = 4, ["x"] = Secret },
        };
        staff.Commit([.. documentsOfAnn.Select(document => Write.Set(document.Key, document.Value))]);
        staff.Set($"{Players}/2", new() { ["TeamID"] = "t" });
    }

    /// <summary>Spaces that would use up the room in a document.</summary>
    private static string Padding => new(' ', 3000);

    private static string TooLongName => new('x', 101);

    private static long Started { get; } = TimeProvider.System.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>The key of a message or a gift that was sent this number of seconds ago.</summary>
    private static string Ago(int seconds) => $"{Started - seconds}";

    public void Dispose()
    {
        foreach (var each in (IDisposable[])[staff, ann, bob, eve, server]) each.Dispose();
        Assert.Empty(server.Errors);
    }

    [Fact]
    public void A_stranger_can_neither_learn_another_players_secrets_nor_change_their_documents()
    {
        var collectionsOfAnn = documentsOfAnn.Keys
            .Select(path => DocumentPath.CollectionOf(path).Replace("/t/", "/*/").Replace("StartLeaqueID_3", "*")).ToList();
        Assert.All(RuleTable.Rows, row => Assert.Contains(row.Collection, collectionsOfAnn));

        // Eve leads a public team of her own.
        eve.Commit(Write.Set($"{Teams}/e", new() { ["Leader"] = "3", ["TeamUserIDs"] = "3" }),
            Write.Set($"{Players}/3", new() { ["TeamID"] = "e" }));
        // This visitor never signs in.
        using var nobody = new Visitor(server.Host);
        using var falseStaff = new Visitor(server.Host, "a guess at the key of the staff");
        var before = documentsOfAnn.Keys.Select(path => staff.Read(path)!.ToString()).ToList();

        foreach (var stranger in (Visitor[])[eve, nobody, falseStaff])
        {
            foreach (var (path, fields) in documentsOfAnn) TryEverything(stranger, path, fields.Keys);
        }

        // Each element is one commit by Eve.
        Write[][] tricks =
        [
            // Memberships that nobody has agreed to, and changes of Ann's record.
            [Write.Update(Team, new() { ["TeamUserIDs"] = "1,2,3", ["Member"] = 3 })],
            [Write.Update($"{Teams}/e", new() { ["TeamUserIDs"] = "3,1" })],
            [Write.Update($"{Players}/1", new() { ["ViewedUsers"] = "3", ["DisplayName"] = "Fool" })],
            [Write.Update($"{Players}/1", new() { ["ViewedUsers"] = "2" })],
            [Write.Update($"{Players}/1", new() { ["TeamID"] = "e" })],
            [Write.Update($"{Players}/3", new() { ["TeamID"] = "t" }), Write.Delete($"{Teams}/e")],
            [Write.Update($"{Players}/1", new() { ["ViewedUsers"] = $"3{Padding}" })],
            [Write.Update($"{Players}/1", new() { [LivesReceived] = $"5{Padding}" })],
            [Write.Update($"{Players}/1", new() { [LivesReceived] = 5, ["LastUpdateTime"] = Padding })],
            // Invisible or oversized gifts, documents for players who don't exist, and messages that Eve may not send.
            [Write.Merge($"{Lives}/1", new() { ["9999999999999999999999999"] = "3:a gift that can't be seen" })],
            [Write.Merge($"{Lives}/1", new() { [$"0{Ago(0)}"] = "3:Eve" })],
            [Write.Merge($"{Lives}/1", new() { [Ago(0)] = $"3:{Padding}" })],
            [Write.Merge($"{Lives}/99", new() { [Ago(0)] = "3:Eve" })],
            [Write.Merge($"{Friends}/99", FriendList(friends: """{"userID":"3"}"""))],
            [Write.Merge($"{ChatOf("e")}/1", new() { [Ago(0)] = "PromoteType:Ann loves Eve" })],
            [Write.Set($"{Players}/99", new() { ["DisplayName"] = "Ann" })],
            [Write.Merge($"{Chat}/3", new() { [Ago(0)] = "ChatType:let me in" })],
            [Write.Merge($"{Chat}/3", new(Enumerable.Range(0, 4)
                .Select(n => KeyValuePair.Create(Ago(n), (object?)"RequestToJoinTeamType:Eve"))))],
            [Write.Merge($"{ChatOf("none")}/3", new() { [Ago(0)] = "RequestToJoinTeamType:Eve" })],
            // A claim and an answer in a team that isn't Eve's, and gifts in another's name or with a false time.
            [Write.Merge($"{Chat}/1", new() { ["102"] = "RiveZuraType:Coin/50/1,3" })],
            [Write.Merge($"{Chat}/1", new() { ["101"] = "RequestingHeartType:5/5" })],
            [Write.Merge($"{Lives}/1", new() { [Ago(0)] = "2:Bob" })],
            [Write.Merge($"{Lives}/1", new() { ["101"] = "3:Eve" })],
            // Entries that Eve may not add to Ann's list of friends.
            [Write.Merge($"{Friends}/1", FriendList(requests: """{"sentFromUser":"1","sentToUser":"3"}"""))],
            [Write.Merge($"{Friends}/1", FriendList(friends: """{"userID":"9"}"""))],
            // Writing the current value is refused, too. Otherwise Eve could find out what is hidden by guessing.
            [Write.Merge($"{Friends}/1", FriendList(RequestToDan))],
            // Friendships that Ann hasn't asked for.
            [Write.Merge($"{Friends}/1", FriendList(friends: """{"userID":"3","friendshipUniqueID":"g"}"""))],
            [Write.Set($"{Friendships}/g", Friendship("1", "3"))],
            [Write.Set($"{Friendships}/f", Friendship("1", "3"))],
            [Write.Set($"{Friendships}/g", Friendship("1", "3", Line("1", Text, "I owe Eve")))],
            // Messages in Ann's name, and documents that Eve may not write. The star tournament's groups have the numbers 0 to 9.
            [Write.Merge($"{GlobalChat}/3", new() { [Ago(0)] = Line("1", Text, "I am Ann", Started) })],
            [Write.Merge($"{GlobalChat}/1", new() { [Ago(9)] = Line("1", Text, "I am a fool", Started - 9) })],
            [Write.Update($"{Inbox}/1", new() { ["claimedBy"] = Fields.Union("3") })],
            [Write.Set($"{Inbox}/2", new() { ["sendTo"] = new[] { "3" } })],
            [Write.Set($"{StarTournament.Replace("_3", "_10")}/3", new() { ["ID"] = "3" })],
            [Write.Merge($"{Bindings}/3", new() { ["GOOGLE"] = new[] { "ann@example.org" } })],
            [Write.Set($"_sessions/{Secrets.Hash("mine")}", new() { ["Player"] = "1" })],
            [Write.Set($"{Saves}/3/../1", [])],
            [Write.Set($"{Jackpot}/OneOfMany", new() { ["UserId"] = "3" })],
            [Write.Set($"{GlobalChat}/3", [])],
            // An answer that fulfils the whole request, one that changes the request's time, and one to a plain message.
            HelpInGlobalChat(ago: 8, Line("1", Request, "5/5/", Started - 8)),
            HelpInGlobalChat(ago: 8, Line("1", Request, "1/5/{1_3:7},", Started - 9)),
            HelpInGlobalChat(ago: 9, Line("1", Text, "1/sugar/{1_3:7},", Started - 9)),
            // A friend request to a player who doesn't exist, and three to Ann at once.
            [Write.Merge($"{Friends}/99", FriendList(requests: """{"sentFromUser":"3","sentToUser":"99"}"""))],
            [Write.Merge($"{Friends}/1", FriendList(requests: string.Join(',', Enumerable.Range(1, 3).Select(
                n => $$"""{"sentFromUser":"3","sentToUser":"1","requestDateTime":{{n}}}"""))))],
            // Documents without content, messages that are too long, and changes of the order of teams or messages.
            [Write.Set($"{Chat}/3", [])],
            [Write.Merge($"{Chat}/3", new() { [$"0{Ago(0)}"] = "RequestToJoinTeamType:Eve" })],
            [Write.Merge($"{GlobalChat}/3", new() { [Ago(-3600)] = Line("3", Text, "the last word", Started + 3600) })],
            [Write.Merge($"{GlobalChat}/3", new() { [Ago(0)] = Line("3", Text, new string('x', 2000), Started) })],
            [Write.Update($"{Teams}/e", new() { ["LastUpdateTime"] = Started + 3600 })],
            [Write.Set($"{Teams}/f", [])],
            [Write.Update(Team, new() { ["LastUpdateTime"] = Started })],
            [Write.Set($"{GlobalChat}/1", new(documentsOfAnn[$"{GlobalChat}/1"].Reverse()))],
            // Writes in another player's name or at their cost, and invalid data.
            [Write.Merge($"{ChatOf("e")}/1", new() { [Ago(0)] = "RequestToJoinTeamType:Ann" })],
            [Write.Update($"{GlobalChat}/1", new() { [Ago(8)] = Line("1", Request, "1/5/{1_3:7},", Started - 8) })],
            [Write.Update($"{Players}/1", new() { [LivesReceived] = Fields.Increment(1) })],
            [Write.Merge($"{Lives}/1", new() { [Ago(0)] = "3:Eve" }), Write.Update($"{Players}/1", new() { [LivesReceived] = 99 })],
            [Write.Set($"{Friends}/2", new(FriendList()) { ["x"] = Padding })],
            [Write.Set($"{Friends}/2", FriendList(requests: """{"sentFromUser":"1","sentToUser":"2"}"""))],
            [Write.Set($"{Friendships}/g", [])],
            [Write.Set($"{Friends}/3", FriendList(friends: """{"userID":"3","friendshipUniqueID":"g"}""")),
                Write.Set($"{Friendships}/g", Friendship("3", "1"))],
            [Write.Set($"{Inbox}/1", new(documentsOfAnn[$"{Inbox}/1"]) { ["claimedBy"] = new[] { "3" } })],
            .. new[] { $"{Teams}/e", $"{StarTournament}/3", $"{Jackpot}/SpinRootData" }.Select(path =>
                (Write[])[Write.Merge(path, new() { ["UserId"] = "3", ["DisplayName"] = TooLongName })]),
            [Write.Update($"{Players}/3", new() { [LivesReceived] = "many" })],
            [Write.Update($"{Players}/1", new() { [LivesReceived] = 5, ["DisplayName"] = "Fool" })],
            // Eve's own team, changed into an invalid one, or moved over another.
            [Write.Update($"{Teams}/e", new() { ["TeamUserIDs"] = "3,3" })],
            [Write.Update($"{Teams}/e", new() { ["TeamID"] = "t" })],
            [Write.Update($"{Teams}/e", new() { ["Leader"] = "1" })],
            MoveTeam("t"),
            MoveTeam("f", coLeader: "3"),
            // If Eve could leave a team behind without a leader, she could found any number of them.
            [.. MoveTeam("f"), Write.Update($"{Teams}/f", new() { ["Leader"] = Fields.Delete })],
        ];
        Assert.All(tricks, trick => Assert.Equal(CloudStatus.Refused, eve.Try(trick)));

        // Queries that would take the server long, or reveal hidden fields.
        var all = new Query(Players);
        var latest = all.OrderByDescending("LastUpdateTime");
        Query[] costly =
        [
            all.WhereEqual("EmailId", Secret), all.WhereContains("ReachLevel", "x"), all.WhereContains("DisplayName", "x"),
            all.OrderBy("ReachLevel"), latest, latest.OrderBy("ReachLevel"), all.WhereGreater("ReachLevel", 1),
            all.WhereEqual("Country", "Peru"), new Query(Chat).WhereEqual("x", 1),
            all.WhereGreater("ReachLevel", 1).OrderByDescending("Country").OrderByDescending("ReachLevel"),
        ];
        Assert.All(costly, query => Assert.Equal(CloudStatus.Refused, eve.Await(eve.Cloud.Find(query)).Status));
        Assert.Equal(CloudStatus.Refused, eve.Await(eve.Cloud.Read($"{Saves}/99")).Status);
        Assert.All([Lives, Friends, Friendships], collection =>
            Assert.Equal(CloudStatus.Refused, eve.Await(eve.Cloud.Find(new(collection))).Status));

        Assert.Equal(before, documentsOfAnn.Keys.Select(path => staff.Read(path)!.ToString()));
        // A refusal names the rule, and the condition that isn't met.
        Assert.Contains(eve.Faults, fault => fault.Contains("a joining: WasOpenToAll"));

        static Write[] HelpInGlobalChat(int ago, string line) =>
        [
            Write.Merge($"{Lives}/1", new() { [Ago(0)] = "3:Eve" }),
            Write.Merge($"{GlobalChat}/1", new() { [Ago(ago)] = line }),
        ];

        static Write[] MoveTeam(string team, string coLeader = "") =>
        [
            Write.Delete($"{Teams}/e"), Write.Set($"{Players}/3", new() { ["TeamID"] = team }),
            Write.Set($"{Teams}/{team}",
                new() { ["Leader"] = "3", ["TeamUserIDs"] = "3", ["Member"] = 1, ["TeamScore"] = 0, ["CoLeader"] = coLeader }),
        ];
    }

    [Fact]
    public void Hidden_fields_cannot_be_guessed_by_deleting_and_restoring_a_record()
    {
        Fields guess = new(documentsOfAnn[$"{Players}/1"]) { ["EmailId"] = "a guess", ["ViewedUsers"] = "3" };
        // Together, the two writes only add Eve's visit. Her guess is dropped.
        eve.Commit(Write.Delete($"{Players}/1"), Write.Set($"{Players}/1", guess));
        Assert.Equal(Secret, ann.Read($"{Players}/1")!.Text("EmailId"));
    }

    [Fact]
    public void A_member_has_no_leaders_rights_and_a_friend_cannot_write_for_the_other()
    {
        Write[] overreach =
        [
            Write.Update(Team, new() { ["Leader"] = "2" }),
            Write.Update(Team, new() { ["TeamUserIDs"] = "2" }),
            Write.Update(Team, new() { ["TeamUserIDs"] = "1,2,3" }),
            Write.Delete(Team),
            // A score must be a whole number.
            Write.Update(Team, new() { ["TeamScore"] = "9" }),
            Write.Update(Team, new() { ["TeamScore"] = 9.5 }),
            Write.Update(Team, new() { ["TeamUserIDs"] = $"1,2{Padding}" }),
            Write.Update($"{Players}/1", new() { ["TeamID"] = "" }),
            Write.Update($"{Players}/2", new() { ["DisplayName"] = TooLongName }),
            Write.Update($"{Chat}/1", new() { ["100"] = Fields.Delete }),
            Write.Update($"{Chat}/1", new() { ["101"] = "ChatType:I am a fool" }),
            Write.Update($"{Chat}/1", new() { ["103"] = "ChatType:I am a fool" }),
            Write.Merge($"{Chat}/1", new() { [Ago(0)] = RequestForLives }),
            Write.Merge($"{Chat}/1", new() { [Ago(0)] = "LeaveType:Ann" }),
            Write.Merge($"{Chat}/3", new() { [Ago(0)] = "LeaveType:Eve" }),
            Write.Update($"{Chat}/1", new() { ["101"] = "RequestingHeartType:1/5/{1_2:7}," }),
            Write.Update($"{Chat}/1", new() { ["102"] = "RiveZuraType:Coin/50/1,2,3" }),
            Write.Update($"{Chat}/1", new() { ["102"] = "RiveZuraType:Coin/1/1,2" }),
            Write.Update($"{Chat}/1", new() { ["102"] = "RiveZuraType:Mallet/50/1,2" }),
            Write.Merge($"{Chat}/2", new() { [Ago(0)] = "RiveZuraType:Coin/50/2" }),
            Write.Merge($"{Chat}/2", new() { [Ago(0)] = new string('x', 2001) }),
            Write.Merge($"{Chat}/2", new() { [Ago(3600)] = "ChatType:I said it first" }),
            Write.Merge($"{Chat}/2", new() { [Ago(-3600)] = "ChatType:I have the last word" }),
            Write.Update($"{Players}/2", new() { ["LastUpdateTime"] = Started + 3600 }),
            Write.Update($"{Friendships}/f", Friendship("1", "2", Line("2", Text, "the last word", Started + 3600))),
            Write.Update($"{Friendships}/f", Friendship("1", "2", Line("1", Text, "I am a fool"))),
            Write.Update($"{Friendships}/f", Friendship("1", "2", Line("1", Text, Secret), Line("1", Text, Secret))),
            Write.Update($"{Friendships}/f", new(Friendship("1", "2", Line("1", Text, Secret))) { ["x"] = Padding }),
            Write.Update($"{Friendships}/f", new()
            {
                ["UserGameFriendShipData"] = $$"""{"friendshipUniqueID":"{{Padding}}","friendIds":["1","2"]}""",
            }),
            Write.Update($"{Friendships}/f", Friendship("3", "2", Line("1", Text, Secret))),
            Write.Update($"{Friendships}/f", Friendship("1", "2", Line("1", Text, Secret), Line("2", Text, new string('x', 2001)))),
            Write.Update($"{Inbox}/1", new() { ["claimedBy"] = Fields.Union("1") }),
            Write.Update($"{Inbox}/1", new() { ["claimedBy"] = Fields.Union("2"), ["sendTo"] = Fields.Union("3") }),
            Write.Update($"{Inbox}/1", new() { ["claimedBy"] = Fields.Union("2"), ["sendTo"] = new[] { "1", "2" } }),
        ];
        Assert.All(overreach, write => Assert.Equal(CloudStatus.Refused, bob.Try(write)));

        var life = Write.Merge($"{Lives}/1", new() { [Ago(0)] = "2:Bob" });
        // The last four have a time that the game can't read or would write differently. That would spoil the request for later helpers.
        string[] texts =
            ["5/5/", "1/5/{1_3:7},", "1/1/{1_2:7},", "1/5/{1_2:},", "1/5/{1_2:07},", "1/5/{1_2:7;;", $"1/5/{{1_2:{new('9', 20)}}},"];
        foreach (var text in texts)
            Assert.Equal(CloudStatus.Refused, bob.Try(life, Write.Update($"{Chat}/1", new() { ["101"] = $"RequestingHeartType:{text}" })));
        Assert.Equal(CloudStatus.Refused, bob.Try(
            life, Write.Update($"{Friendships}/f", Friendship("1", "2", Line("1", Text, Secret), Line("1", Text, "I am a fool")))));
        bob.Commit(life, Write.Update($"{Friendships}/f", Friendship("1", "2", Line("1", Request, "1/1/{1_2:7},", Started - 3600))));
        // Only buyers of the season pass may send its gifts, but every member of the team may claim them.
        bob.Commit(Write.Update($"{Players}/2", new() { ["IsPurchasedRiveZura"] = true }));
        bob.Commit(
            Write.Merge($"{Chat}/2", new() { [Ago(0)] = "RiveZuraType:Coin/50/2" }),
            Write.Update($"{Chat}/1", new() { ["102"] = "RiveZuraType:Coin/50/1,2" }));
        // If Bob's id were in the list twice, all later claims would be refused, because a game writes each id once.
        Assert.Equal(CloudStatus.Refused, bob.Try(Write.Update($"{Chat}/1", new() { ["102"] = "RiveZuraType:Coin/50/1,2,2" })));

        // The leader may delete a member's messages, but not change them. The number of lives that a member has received is reset only when
        // they join or leave.
        eve.Set($"{Players}/3", []);
        Write[] forbiddenToLeader =
        [
            Write.Update($"{Chat}/2", new() { [Ago(0)] = "LeaveType:Bob" }),
            Write.Merge($"{Chat}/2", new() { [Ago(1)] = "ChatType:I am a fool" }),
            Write.Merge($"{Chat}/2", new() { [Ago(1)] = "LeaveType:Bob" }),
            Write.Update($"{Players}/2", new() { [LivesReceived] = 0 }),
            Write.Update($"{Players}/3", new() { [LivesReceived] = 0 }),
        ];
        Assert.All(forbiddenToLeader, write => Assert.Equal(CloudStatus.Refused, ann.Try(write)));
        // A leader who removes a member may neither raise that member's number of lives nor fill up the record.
        foreach (var farewell in (Fields[])[new() { ["TeamID"] = "", [LivesReceived] = 99 }, new() { ["TeamID"] = new[] { Padding } }])
            Assert.Equal(CloudStatus.Refused, ann.Try(
                Write.Update(Team, new() { ["TeamUserIDs"] = "1" }), Write.Update($"{Players}/2", farewell)));
        ann.Commit(Write.Update(Team, new() { ["CoLeader"] = "2" }));
        Assert.Equal(CloudStatus.Refused, bob.Try(Write.Update(Team, new() { ["TeamName"] = "Bakers" })));
        Assert.Equal(CloudStatus.Refused, bob.Try(Write.Update($"{Chat}/1", new() { ["100"] = Fields.Delete })));
        // The first eight of Bob's writes above are refused to a co-leader, too.
        Assert.All(overreach[..8], write => Assert.Equal(CloudStatus.Refused, bob.Try(write)));
        // A co-leader can't leave the team and keep that role.
        Assert.Equal(CloudStatus.Refused, bob.Try(Write.Update(Team, new() { ["TeamUserIDs"] = "1" })));
        // Eve is not a member.
        Assert.Equal(CloudStatus.Refused, ann.Try(Write.Update(Team, new() { ["CoLeader"] = "3" })));
    }

    [Fact]
    public void One_life_answers_one_request_and_a_player_answers_a_request_once_a_day()
    {
        staff.Commit(Write.Merge($"{Chat}/1", new() { ["104"] = RequestForLives }));
        Write Life(int ago, string name = "Bob") => Write.Merge($"{Lives}/1", new() { [Ago(ago)] = $"2:{name}" });
        Write HelpInTeam(string request, string answers = "1/5/{1_2:7},") =>
            Write.Update($"{Chat}/1", new() { [request] = $"RequestingHeartType:{answers}" });
        Write HelpInGlobalChat(string answers = "1/5/{1_2:7},") =>
            Write.Update($"{GlobalChat}/1", new() { [Ago(8)] = Line("1", Request, answers, Started - 8) });
        void Refuse(params Write[] writes) => Assert.Equal(CloudStatus.Refused, bob.Try(writes));

        Refuse(Life(2), HelpInTeam("101"), HelpInTeam("104"));
        Refuse(Life(2), HelpInTeam("101"), HelpInGlobalChat());
        var helpBetweenFriends = Friendship("1", "2", Line("1", Request, "1/1/{1_2:7},", Started - 3600));
        Refuse(Life(2), HelpInGlobalChat(), Write.Update($"{Friendships}/f", helpBetweenFriends));
        // A gift with ":TIME" instead of a name belongs to the giver's help in the global chat at that time. Each help has only one gift.
        Refuse(Life(2, $":{Ago(0)}"), Life(3, $":{Ago(0)}"), HelpInGlobalChat());
        bob.Commit(Life(2, $":{Ago(0)}"), HelpInGlobalChat());
        // With a leading zero, it is still the same time, so this would be a second gift.
        Refuse(Life(3, $":0{Ago(0)}"), HelpInTeam("101"));
        // Gifts of a player called ":3" look similar, but there may be several.
        bob.Commit(Life(3, ":3"), Life(4, ":3"), HelpInTeam("101"));
        // Request 101 is from 1970, so Bob may have answered it on several days.
        bob.Commit(Life(5), HelpInTeam("101", "2/5/{1_2:7},{2_2:8},"));
        foreach (var help in (Func<string, Write>[])[HelpInGlobalChat, answers => HelpInTeam(Ago(7), answers)])
        {
            // Bob may have answered once before midnight and once after it, but not three times.
            staff.Commit(help("2/5/{1_2:7},{2_2:8},"));
            Refuse(Life(6), help("3/5/{1_2:7},{2_2:8},{3_2:9},"));
        }
    }

    [Fact]
    public void A_team_has_as_many_places_as_in_the_game_and_a_player_keeps_twenty_gifts_from_one_giver()
    {
        void Fill(int members) => staff.Commit(Write.Update(Team, new()
        {
            ["Leader"] = "m0",
            ["TeamType"] = "Public",
            ["TeamUserIDs"] = string.Join(',', Enumerable.Range(0, members).Select(n => $"m{n}")),
            ["Member"] = members,
        }));
        CloudStatus Join() => eve.Try(Write.Set($"{Players}/3", new() { ["TeamID"] = "t" }), Write.Update(
            Team, new() { ["TeamUserIDs"] = $"{staff.Read(Team)!.Text("TeamUserIDs")},3", ["Member"] = Fields.Increment(1) }));
        Fill(Globalvariables.PlacesInTeam);
        Assert.Equal(CloudStatus.Refused, Join());
        Fill(Globalvariables.PlacesInTeam - 1);
        Assert.Equal(CloudStatus.Done, Join());

        Write Gifts(int first, int count) => Write.Merge($"{Lives}/2", new(
            Enumerable.Range(first, count).Select(n => KeyValuePair.Create(Ago(n + 10), (object?)"3:Eve"))));
        eve.Commit(Gifts(first: 0, count: 20));
        Assert.Equal(CloudStatus.Refused, eve.Try(Gifts(first: 20, count: 1)));
        // Further help gives no life, but still counts.
        eve.Commit(Write.Update($"{Players}/2", new() { [LivesReceived] = Fields.Increment(1) }));

        // A friend's help counts, too, when 79 large gifts from four others have left no room for another.
        staff.Set($"{Lives}/2", new(
            Enumerable.Range(0, 79).Select(n => KeyValuePair.Create(Ago(n), (object?)$"x{n % 4}:{new string('x', 190)}"))));
        var full = staff.Read($"{Lives}/2")!.Body.ToString();
        ann.Commit(
            Write.Merge($"{Lives}/2", new() { [Ago(0)] = "1:Ann" }),
            Write.Update($"{Players}/2", new() { [LivesReceived] = Fields.Increment(1) }));
        Assert.Equal(full, staff.Read($"{Lives}/2")!.Body.ToString());
    }

    [Fact]
    public void No_player_is_in_two_teams()
    {
        ann.Commit(Write.Update(Team, new() { ["TeamType"] = "Public" }));
        Write CreateTeam(string team) => Write.Set($"{Teams}/{team}", new() { ["Leader"] = "3", ["TeamUserIDs"] = "3" });
        Write SetTeamInRecord(string team) => Write.Set($"{Players}/3", new() { ["TeamID"] = team });
        var join = Write.Update(Team, new() { ["TeamUserIDs"] = "1,2,3" });
        eve.Commit(CreateTeam("e"), SetTeamInRecord("e"));

        Write[][] tricks =
        [
            [join], [join, SetTeamInRecord("t")], [CreateTeam("f")], [CreateTeam("f"), SetTeamInRecord("f")], [SetTeamInRecord("")],
            [Write.Delete($"{Players}/3")],
        ];
        Assert.All(tricks, trick => Assert.Equal(CloudStatus.Refused, eve.Try(trick)));
        eve.Commit(Write.Delete($"{Teams}/e"), join, SetTeamInRecord("t"));
    }

    [Fact]
    public void Joining_leaving_helping_and_removing_change_no_other_players_membership()
    {
        // Cat is a member of the team. Dan has been removed from it, but his record still names it.
        staff.Commit(
            Write.Set($"{Players}/3", new() { ["TeamID"] = "" }), Write.Set($"{Players}/dan", new() { ["TeamID"] = "t" }),
            Write.Update(Team, new() { ["TeamType"] = "Public", ["TeamUserIDs"] = "1,2,cat", ["Member"] = 3 }));
        Write Members(string ids) => Write.Update(Team, new() { ["TeamUserIDs"] = ids, ["Member"] = ids.Split(',').Length });
        void Refuse(Visitor who, params Write[] writes) => Assert.Equal(CloudStatus.Refused, who.Try(writes));

        Refuse(eve, Write.Update(Team, new() { ["TeamScore"] = 0 }));
        Refuse(eve, Members("1,2,3"), Write.Update($"{Players}/3", new() { ["TeamID"] = "t" }));
        Refuse(ann, Members("1,2,cat,dan"));
        Refuse(bob, Members("1,2"));
        Refuse(bob, Members("1,cat"), Write.Update(Team, new() { ["TeamName"] = "Bob was here" }));
        foreach (var coLeader in (string[])["", "2"])
        {
            ann.Commit(Write.Update(Team, new() { ["CoLeader"] = coLeader }));
            Refuse(bob, Members("1,2,cat,dan"));
            Refuse(bob, Members("1,cat,dan"), Write.Update(Team, new() { ["CoLeader"] = "" }));
            // To every game, a team without members no longer exists.
            Refuse(bob, Write.Update(Team, new() { ["Member"] = 0 }));
            Refuse(bob, Write.Update(Team, new() { ["CoLeader"] = "cat" }));
            Refuse(bob, Members("1,cat"), Write.Update(Team, new() { ["CoLeader"] = new[] { Padding } }));
        }
        // Bob is the co-leader now, so he may remove Cat.
        bob.Commit(Members("1,2"));
        bob.Commit(Members("1"), Write.Update(Team, new() { ["CoLeader"] = "" }));
    }

    [Fact]
    public void Players_can_join_help_leave_and_delete_a_team_and_removed_members_get_no_more_news()
    {
        eve.Set($"{Players}/3", new() { ["TeamID"] = "" });
        eve.Commit(Write.Merge($"{Chat}/3", new() { [Ago(5)] = "RequestToJoinTeamType:Eve wants to join the Team" }));
        Write[] admission =
        [
            Write.Update($"{Chat}/3", new() { [Ago(5)] = Fields.Delete, [Ago(4)] = "JoinedTeamType:Eve" }),
            Write.Update($"{Players}/3", new() { ["TeamID"] = "t" }),
            Write.Update(Team, new() { ["TeamUserIDs"] = "1,2,3", ["Member"] = 3 }),
        ];
        Assert.Equal(CloudStatus.Refused, ann.Try([.. admission, Write.Update($"{Players}/3", new() { [LivesReceived] = 99 })]));
        // If the request remained, Eve could use it to return after she has left.
        Assert.Equal(CloudStatus.Refused, ann.Try(admission[1..]));
        ann.Commit(admission);
        CloudStatus? ended = null;
        var chat = eve.Cloud.Listen(new Query(Chat), _ => { }, failed: status => ended = status);
        eve.Commit(
            Write.Update($"{Chat}/1", new() { ["101"] = "RequestingHeartType:1/5/{1_3:7}," }),
            Write.Merge($"{Chat}/3", new() { [Ago(3)] = "HelpType:1" }),
            Write.Update($"{Players}/1", new() { [LivesReceived] = Fields.Increment(1) }),
            Write.Merge($"{Lives}/1", new() { [Ago(1)] = "3:Eve" }),
            Write.Update(Team, new() { ["Help"] = Fields.Increment(1) }));
        // Ann already has a gift with the same time, so Eve's gift gets the next second.
        Assert.Equal($$"""{"{{Ago(1)}}":"2:{{Secret}}","{{Ago(0)}}":"3:Eve"}""", ann.Read($"{Lives}/1")!.Body.ToString());
        Assert.Equal(Secret, ann.Read($"{Players}/1")!.Text("EmailId"));
        Assert.True(chat.IsLoaded);

        ann.Commit(
            Write.Merge($"{Chat}/3", new() { [Ago(2)] = "LeaveType:Eve" }),
            Write.Update($"{Players}/3", new() { ["TeamID"] = "" }),
            Write.Update(Team, new() { ["TeamUserIDs"] = "1,2", ["Member"] = 2, ["TeamType"] = "Public" }));
        eve.WaitUntil(() => ended == CloudStatus.Refused);

        eve.Commit(
            Write.Update(Team, new() { ["TeamUserIDs"] = "1,2,3", ["Member"] = 3, ["TeamScore"] = Fields.Increment(5) }),
            Write.Update($"{Players}/3", new() { ["TeamID"] = "t" }),
            Write.Merge($"{Chat}/3", new() { [Ago(1)] = "JoinedTeamType:Eve" }));
        eve.Commit(Write.Merge($"{Chat}/3", new() { [Ago(0)] = "LeaveType:Eve" }), Write.Update(Team, new() { ["TeamUserIDs"] = "1,2" }));
        // Anybody may correct the number of members.
        eve.Commit(Write.Update(Team, new() { ["Member"] = 2 }));
        ann.Commit(Write.Update(Team, new() { ["TeamUserIDs"] = "2", ["Member"] = 1, ["Leader"] = "2" }));
        bob.Commit(Write.Delete($"{Chat}/1"), Write.Delete($"{Chat}/3"), Write.Delete(Team));
    }

    [Fact]
    public void Too_many_requests_to_join_push_out_neither_the_first_nor_the_last_nor_those_of_old_players()
    {
        staff.Set($"{Chat}/2030", new() { [Ago(9)] = "LeaveType:Dan" });
        eve.Commit(Write.Merge($"{Chat}/3", new() { [Ago(0)] = "RequestToJoinTeamType:Eve" }));
        // Accounts have ascending numbers, so 900 is the oldest account in the crowd.
        int[] crowd = [.. Enumerable.Range(2000, 50), 900, .. Enumerable.Range(1000, 50)];
        foreach (var player in crowd) staff.Commit(Write.Merge($"{Chat}/{player}", new() { [Ago(0)] = "RequestToJoinTeamType:x" }));

        var asking = staff.Find(new(Chat)).Where(sender => $"{sender}".Contains("RequestToJoin")).Select(sender => sender.Id).ToList();
        // Once 60 players are asking, only these requests stay: the first 15, the last 15, and those of the 15 oldest accounts.
        Assert.InRange(asking.Count, 30, 60);
        Assert.Superset(new HashSet<string> { "3", "2000", "900", "1049" }, asking.ToHashSet());
        // A player whose request was pushed out keeps their other messages.
        Assert.Equal($$"""{"{{Ago(9)}}":"LeaveType:Dan"}""", staff.Read($"{Chat}/2030")!.Body.ToString());
        eve.Commit(Write.Update($"{Chat}/3", new() { [Ago(0)] = Fields.Delete }));
        Assert.Null(staff.Read($"{Chat}/3"));
    }

    [Fact]
    public void A_player_removed_from_a_team_while_away_is_told_on_returning()
    {
        CloudStatus? ended = null;
        var chat = bob.Cloud.Listen(new Query(Chat), _ => { }, failed: status => ended = status);
        bob.WaitUntil(() => chat.IsLoaded);
        bob.Cloud.IsUnplugged = true;
        ann.Commit(
            Write.Merge($"{Chat}/2", new() { [Ago(0)] = "LeaveType:Bob" }),
            Write.Update($"{Players}/2", new() { ["TeamID"] = "" }),
            Write.Update(Team, new() { ["TeamUserIDs"] = "1", ["Member"] = 1 }));

        bob.Cloud.IsUnplugged = false;
        bob.WaitUntil(() => ended == CloudStatus.Refused);
        Assert.Empty(bob.Faults);
    }

    [Fact]
    public void Strangers_visit_befriend_help_and_claim_without_access_to_other_players_data()
    {
        eve.Set($"{Players}/3", []);
        eve.Commit(Write.Update($"{Players}/1", new() { ["ViewedUsers"] = "3" }));
        Assert.Equal(CloudStatus.Refused, eve.Try(Write.Update($"{Players}/1", new() { ["ViewedUsers"] = "3,3" })));
        const string request = """{"sentFromUser":"3","sentToUser":"1","requestDateTime":5}""";
        // The server doesn't replace Ann's list, but adds Eve's request to it.
        eve.Commit(Write.Set($"{Friends}/1", FriendList(request)), Write.Set($"{Friends}/3", FriendList(request)));
        Assert.Equal(
            FriendList($"{RequestToDan},{request}", FriendBob)["UserGameFriendsData"],
            ann.Read($"{Friends}/1")!.Text("UserGameFriendsData"));
        // Ann can't accept with the id of an existing chat, without deleting the request, or with an id that fills Eve's list of friends.
        Write Befriend(string chat, string remainingRequest = "") =>
            Write.Merge($"{Friends}/3", FriendList(remainingRequest, $$"""{"userID":"1","friendshipUniqueID":"{{chat}}"}"""));
        Assert.Equal(CloudStatus.Refused, ann.Try(Befriend("f"), Write.Set($"{Friendships}/f", Friendship("3", "1"))));
        Assert.Equal(CloudStatus.Refused, ann.Try(Befriend("h", request), Write.Set($"{Friendships}/h", Friendship("3", "1"))));
        Assert.Equal(CloudStatus.Refused, ann.Try(Befriend(new('h', 600))));
        ann.Commit(Befriend("g"), Write.Set($"{Friendships}/g", Friendship("3", "1", Line("1", Request, "0/1/"))));
        Write GiveLife(int ago) => Write.Merge($"{Lives}/1", new() { [Ago(ago)] = "3:Eve" });
        var help = Write.Set($"{Friendships}/g", Friendship("3", "1", Line("1", Request, "1/1/{1_3:7},"), Line("3", Help, "1")));
        Assert.Equal(CloudStatus.Refused, eve.Try(help));
        eve.Commit(GiveLife(2), help);
        eve.Commit(Write.Delete($"{Friendships}/g"), Write.Merge($"{Friends}/1", FriendList()));
        Assert.Equal(documentsOfAnn[$"{Friends}/1"]["UserGameFriendsData"], ann.Read($"{Friends}/1")!.Text("UserGameFriendsData"));
        // Ann can leave Eve's list of friends even after Eve's record is gone.
        eve.Commit(Write.Delete($"{Players}/3"));
        ann.Commit(Write.Delete($"{Friendships}/g"), Write.Merge($"{Friends}/3", FriendList()));

        staff.Commit(Write.Merge($"{GlobalChat}/1", new() { ["100"] = Line("1", Text, "long ago", 100) }));
        // Anybody may delete an old message, but not change it.
        var changedLine = new Fields { ["100"] = Line("1", Text, "I am a fool", 100) };
        Assert.Equal(CloudStatus.Refused, eve.Try(Write.Update($"{GlobalChat}/1", changedLine)));
        eve.Commit(GiveLife(0), Write.Update(
            $"{GlobalChat}/1", new() { [Ago(8)] = Line("1", Request, "1/5/{1_3:7},", Started - 8), ["100"] = Fields.Delete }));
        eve.Commit(
            Write.Set($"{Jackpot}/SpinRootData", new() { ["UserId"] = "3" }),
            Write.Set($"{StarTournament}/3", new() { ["ReachTruck"] = 1 }));
        Assert.Single(eve.Find(new Query(StarTournament).OrderByDescending("ReachTruck")));

        string[] everybodyOnAndroid = ["Android"];
        staff.Set($"{Inbox}/2", new() { ["sendTo"] = everybodyOnAndroid });
        // Bob claims twice. The server accepts that, and notes it once.
        foreach (var (who, message) in new[] { (ann, 1), (bob, 1), (bob, 1), (eve, 2) })
            who.Commit(Write.Update($"{Inbox}/{message}", new() { ["claimedBy"] = Fields.Union(who.Id) }));
        Assert.EndsWith("""["1","2"],"claimedBy":["1","2"]}""", staff.Read($"{Inbox}/1")!.Body.ToString());
        Assert.Equal(["2"], eve.Find(new(Inbox)).Select(message => message.Id));
    }

    private static void TryEverything(Visitor stranger, string path, IEnumerable<string> keys)
    {
        var learned = new List<Document>();
        foreach (var query in (Query[])[Query.One(path), new(DocumentPath.CollectionOf(path))])
        {
            using var listener = stranger.Cloud.Listen(query, changes => learned.AddRange(changes.Select(change => change.Document)));
            learned.AddRange(stranger.Await(stranger.Cloud.Find(query)).Value ?? []);
        }
        Assert.DoesNotContain(Secret, string.Concat(learned));

        stranger.Try(Write.Delete(path));
        stranger.Try(Write.Set(path, []));
        stranger.Try(Write.Merge(path, new() { [Ago(7)] = "ChatType:mine" }));
        stranger.Try(Write.Delete(path), Write.Set(path, new() { ["Leader"] = "3", ["TeamUserIDs"] = "3" }));
        foreach (var key in keys)
        {
            // Eve may name herself as the jackpot's winner, but not Bob.
            foreach (var value in (object[])[Fields.Delete, key == "UserId" ? "2" : "3", "", Fields.Increment(-1)])
                stranger.Try(Write.Update(path, new() { [key] = value }));
        }
    }

    private static Fields FriendList(string requests = "", string friends = "") =>
        new() { ["UserGameFriendsData"] = $$"""{"gameFriendRequests":[{{requests}}],"gameFriends":[{{friends}}]}""" };

    private static Fields Friendship(string one, string other, params string[] lines) => new()
    {
        ["UserGameFriendShipData"] = $$"""{"friendIds":["{{one}}","{{other}}"],"gameFriendChatDatas":[{{string.Join(',', lines)}}]}""",
    };

    private static string Line(string sender, int kind, string text, long? time = null) =>
        $$"""{"chatUserID":"{{sender}}","chatTime":{{time ?? Started}},"chatMessageType":{{kind}},"chatMessage":"{{text}}"}""";
}

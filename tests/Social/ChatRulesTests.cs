/*
 * Tests the team chat's rules at two levels. The first tests feed stored texts and times to the
 * parsing and formatting methods; most of the others let several players act in one simulated
 * village, where NewTeam gives each member a social side and a chat of their own. Village.Await
 * runs a player's action to its result, Settle lets the consequences arrive, and
 * village.Cloud.Staff reads or writes documents directly to prepare or inspect what is stored.
 * Players see a message through their own chat, so Last takes the player whose view is meant.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Platform.Online;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Tests.Social;

public sealed class ChatRulesTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance of this class for each test case, so no case sees
    /// another's players or teams.
    /// </summary>
    private readonly Village village = new();

    public void Dispose() => village.Dispose();

    /// <summary>
    /// The number at the start is ignored. A helper is complete if the time after the colon is a number, and a comma follows the bracket.
    /// </summary>
    [Theory]
    [InlineData("0/5/", 0, 5)]
    [InlineData("3/5/", 0, 5)]
    [InlineData("1/5/{1_A:42},", 1, 5)]
    [InlineData("0/5/{1_A:5}", 0, 5)]
    [InlineData("hello", 0, 5)]
    [InlineData("9/1/{1_A:7},{1_A:8},{2_B:x},", 1, 1)]
    public void A_request_for_lives_counts_each_complete_helper_once(string text, int count, int total)
    {
        // In the last case, the 9 is ignored and 1 is the total. A appears twice but counts once,
        // and B's time "x" is no number, so the count is 1. A text without any of these parts,
        // such as "hello", gives 0 of 5.
        var request = ChatHandler.GetHeartCountFromStringFormat(text);
        Assert.Equal((count, total), (request.HeartCount, request.Total));
    }

    [Fact]
    public void Requests_and_gifts_keep_their_stored_form()
    {
        // A helped at tick 7. Tick 9 is on the same day, so With returns null for A but accepts B
        // as number 2. TicksPerDay is the first tick of the next day, when A may help again.
        var sameDay = new DateTime(ticks: 9);
        var nextDay = new DateTime(TimeSpan.TicksPerDay);
        var helpedByA = ChatHandler.GetHeartCountFromStringFormat("1/5/{1_A:7},");
        Assert.Equal("2/5/{1_A:7},{2_B:9},", helpedByA.With("B", sameDay));
        Assert.Null(helpedByA.With("A", sameDay));
        Assert.NotNull(helpedByA.With("A", nextDay));
        Assert.Equal("Coin/50/A,B", ChatHandler.SetRiveZuraClaimUsersMsg(RewardTypes.Coin, 50, ["A", "A", "B"]));
        // An id that is repeated at the end leaves a comma.
        Assert.Equal("Coin/50/A,B,", ChatHandler.SetRiveZuraClaimUsersMsg(RewardTypes.Coin, 50, ["A", "B", "B"]));
        string[] stored = ["GasBurst/3/A,B", "Coin/x/A", "Coin/50"];
        var gifts = stored.Select(ChatHandler.GetRiveZuraClaimMsg);
        // Every gift is read as coins, and as 100 if the amount is no number, or the part with the claimers is missing.
        Assert.Equal(["Coin 3 A+B", "Coin 100 A", "Coin 100 "],
            gifts.Select(gift => $"{gift.Kind} {gift.Amount} {string.Join('+', gift.Claimers)}"));
    }

    [Fact]
    public void A_message_shows_its_age()
    {
        var texts = new Texts(new AssetFiles(AssetFolder.Find()).Read("texts/English.json"), Log.Silent);
        // Below a minute, the result stays between 1 and 59: -500 gives 1, 30 gives 31, and 59.9
        // gives 59 instead of 60. From a minute on, parts of a second are dropped, so 3599.9 is
        // still 59m 59s.
        double[] secondsAgo = [-500, 0.5, 30, 59.9, 60, 90, 3599.9, 3600, 86_399.9, 86_400, 90_000];
        // Below a minute, the running second counts, too.
        Assert.Equal(
            [
                "1s ago", "1s ago", "31s ago", "59s ago", "1m 0s ago", "1m 30s ago", "59m 59s ago", "1h 0m ago", "23h 59m ago", "1d 0h ago",
                "1d 1h ago",
            ],
            secondsAgo.Select(seconds => $"{MainMessage.GetPassedTime(texts, TimeSpan.FromSeconds(seconds))}"));
    }

    [Fact]
    public void Of_six_simultaneous_helpers_five_are_paid_and_the_full_request_disappears()
    {
        // One asker and six helpers, one more than the request has room for.
        var members = NewTeam(7);
        var asker = members[0];
        var helpers = members[1..];
        asker.Social.LifeReqSendGetFunctionality.ListenLivesMails();
        Assert.True(village.Await(asker.Chat.SendMessage(MessageType.RequestingHeartType, "0/5/")));
        // One helper's coins stand for those of all six, who start with the same amount.
        var startingCoins = Coins(helpers[0]);

        // WhenAll starts all six calls before any result is awaited, so the helpers compete for
        // the five places with the same request in view.
        var results = village.Await(Task.WhenAll(
            helpers.Select(player => player.Chat.SendHelpAndRequestMessage(Last(player, MessageType.RequestingHeartType)))));

        Assert.Equal(5, results.Count(isDone => isDone));
        // Which helper comes too late isn't fixed, so the expected values follow the results: 5
        // coins and one counted help for a success, and no change for the failure.
        Assert.Equal(results.Select(isDone => isDone ? (Coins: startingCoins + 5, Help: 1) : (Coins: startingCoins, Help: 0)),
            helpers.Select(player => (Coins(player), player.Social.CurrentUser.User.Help)));
        Assert.Equal(5, asker.Social.LifeReqSendGetFunctionality.LivesData.DistinctBy(life => life.GiverId).Count());
        Assert.Equal((5, 5), (asker.Social.CurrentUser.User.Request, asker.Social.CurrentTeam.Team.Help));
        // The asker's game deletes a full request after two seconds.
        asker.Social.Game.Clocks.Advance(3);
        village.Settle();
        Assert.DoesNotContain(helpers[0].Chat.Messages, message => message.Messagetype == MessageType.RequestingHeartType);
    }

    [Fact]
    public void A_gift_pays_each_team_mate_once_and_never_more_than_the_pass_allows()
    {
        var members = NewTeam(3);
        var coins = Coins(members[1]);
        Assert.True(village.Await(
            members[0].Chat.Handler.SendRiveZuraMessage(RewardTypes.Coin, 50_000, passBegan: DateTime.UnixEpoch)));

        // The query is lazy: the claims start when WhenAll runs through it. All three members
        // claim twice, the giver included, so six claims overlap.
        var claims = members.Concat(members).Select(player => player.Chat.ClaimRiveZura(Last(player, MessageType.RiveZuraType)));
        village.Await(Task.WhenAll(claims));
        // The gift names 50,000 coins, but a claim pays 100. The giver gets nothing, and the
        // second claims of the other two add nothing.
        Assert.Equal([coins, coins + 100, coins + 100], members.Select(Coins));

        // Even if the gift's list of claimers is emptied, nobody is paid again.
        var gift = Last(members[1], MessageType.RiveZuraType);
        // A field's name is the message's time, and its value is the kind, a colon and the text.
        // This one names no claimers, so the refusal below has to rest on something other than the
        // gift's own list.
        village.Cloud.Staff.Commit(Write.Update(
            DocumentPaths.GetChatUserDoc(gift.TeamID, gift.UserID), new() { [$"{gift.Messagetime}"] = "RiveZuraType:Coin/50/" }));
        Assert.False(village.Await(members[1].Chat.ClaimRiveZura(gift)));
    }

    [Fact]
    public void Only_the_leader_may_delete_the_messages_of_others_or_clear_the_chat()
    {
        var members = NewTeam(3);
        var leader = members[0];
        var coLeader = members[1];
        var member = members[2];
        // The co-leader needs the rank before the attempts below, which show that it isn't enough
        // for deleting another's message or clearing the chat.
        village.Await(leader.Social.TeamManager.ChangeTeam(leader.Social.CurrentTeam.Team.TeamID, team =>
        {
            team.CoLeader = coLeader.Social.PlayerId!;
            return true;
        }));
        village.Await(member.Chat.SendMessage(MessageType.ChatType, "Hello"));

        // The refused attempts come first, because the leader's deletion takes away the message
        // that they aim at.
        Assert.False(village.Await(coLeader.Chat.Handler.DeleteMessage(Last(coLeader, MessageType.ChatType))));
        Assert.False(village.Await(coLeader.Chat.ClearChatHistory()));
        Assert.True(village.Await(leader.Chat.Handler.DeleteMessage(Last(leader, MessageType.ChatType))));
        Assert.True(village.Await(leader.Chat.ClearChatHistory()));
        // Clearing spares the founding message, and the plain member's own view shows that.
        Assert.Equal([MessageType.StartNewTeamType], member.Chat.Messages.Select(message => message.Messagetype));
    }

    [Fact]
    public void The_founding_message_stays_first_however_much_the_founder_writes()
    {
        var members = NewTeam(2);
        var founding = Last(members[0], MessageType.StartNewTeamType);
        // Even messages dated before the founding come after it.
        var earlier = new Fields();
        // The times run from 1 to 150 ticks before the founding. Merge adds them to the founder's
        // document and leaves the founding message in it.
        for (var i = 1; i <= 150; i++) earlier[$"{founding.Messagetime - i}"] = "ChatType:Hello";
        village.Cloud.Staff.Commit(Write.Merge(DocumentPaths.GetChatUserDoc(founding.TeamID, founding.UserID), earlier));

        Assert.True(village.Await(members[0].Chat.SendMessage(MessageType.ChatType, "Goodbye")));
        var heard = members[1].Chat.Messages.ToList();
        // Read from the other member's chat: the founding message has neither been pushed out by
        // the 150 others nor sorted behind them, and the newest message is last.
        Assert.Equal((MessageType.StartNewTeamType, "Goodbye"), (heard[0].Messagetype, heard[^1].Message));
    }

    /// <summary>
    /// The removal adds a notice to the member's document. The oldest messages make room for it if there are too many, or if they are too
    /// long.
    /// </summary>
    [Theory]
    [InlineData(1, 5)]
    [InlineData(100, 5)]
    [InlineData(60, 900)]
    public void Removing_a_member_deletes_their_requests_but_not_their_messages(int messageCount, int messageLength)
    {
        var members = NewTeam(3);
        var coLeader = members[1].Social;
        var member = members[2].Social;
        var team = members[0].Social.CurrentTeam.Team;
        village.Await(TeamRoles.Appoint(members[0].Social, coLeader.PlayerId!, UserPossibleAction.promote));
        var document = DocumentPaths.GetChatUserDoc(team.TeamID, member.PlayerId!);
        var fields = new Fields();
        // The times are 1 to messageCount, so the last message has messageCount as its time, and
        // the request at 500 is newer than all of them. With 60 messages of 900 letters, each
        // value has 909 characters with its prefix, 54,540 together: few messages, but long ones.
        for (var time = 1; time <= messageCount; time++) fields[$"{time}"] = $"ChatType:{new string('x', messageLength)}";
        var lastMessageTime = messageCount;
        const int requestTime = 500;
        fields[$"{requestTime}"] = "RequestingHeartType:0/5/";
        village.Cloud.Staff.Commit(Write.Set(document, fields));
        // These two writes take the member out of the team: one empties the member's team id, the
        // other leaves just the leader and the co-leader in the list.
        Write[] removal =
        [
            Write.Update(DocumentPaths.GetLBUserData(member.PlayerId!), new() { ["TeamID"] = "" }),
            Write.Update(DocumentPaths.GetLBTeamData(team.TeamID), new() { ["TeamUserIDs"] = $"{team.Leader},{coLeader.PlayerId}" }),
        ];
        Write ChangeMessage(long time, object text) => Write.Merge(document, new() { [$"{time}"] = text });

        // Without the removal in the same commit, a co-leader may not even delete the member's
        // request.
        Assert.Equal(CloudStatus.Refused, village.Await(coLeader.Game.Cloud.Commit([ChangeMessage(requestTime, Fields.Delete)])));
        // Even together with the removal, these stay forbidden: deleting a chat message, turning
        // it into another kind, turning the request into words, and adding new words in the
        // member's name.
        Write[] forbidden =
        [
            ChangeMessage(lastMessageTime, Fields.Delete), ChangeMessage(lastMessageTime, "LeaveType:"),
            ChangeMessage(requestTime, "ChatType:I am a fool"), ChangeMessage(coLeader.Now, "ChatType:I am a fool"),
        ];
        foreach (var write in forbidden)
            Assert.Equal(CloudStatus.Refused, village.Await(coLeader.Game.Cloud.Commit([.. removal, write])));
        Assert.Equal(TeamResult.Done, village.Await(coLeader.TeamMembership.Dismiss(member.PlayerId!)));

        var remaining = village.Cloud.Staff.Read(document)!;
        // The newest message is the one to check, since the oldest may have made room for the
        // notice.
        Assert.Equal((true, false), (remaining.Has($"{lastMessageTime}"), remaining.Has($"{requestTime}")));
    }

    [Fact]
    public void A_removed_member_can_read_only_the_lives_that_the_teams_chat_gave_them()
    {
        var members = NewTeam(2);
        var leader = members[0];
        var social = members[1].Social;
        var team = members[0].Social.CurrentTeam.Team.TeamID;
        // Listens to the chat, and remembers the team as soon as the player asks for a life.
        _ = new TeamChatHelps(social);
        village.Await(members[1].Chat.SendMessage(MessageType.RequestingHeartType, "0/5/"));
        village.Await(leader.Chat.SendHelpAndRequestMessage(Last(leader, MessageType.RequestingHeartType)));
        // The member's game no longer follows the chat, so it has to fetch the messages below.
        social.CurrentTeam_ChatManager.FlusOldChatPanel();
        village.Await(leader.Social.TeamMembership.Dismiss(social.PlayerId!));
        // Both messages are sent after the dismissal. One names the former member and the other
        // somebody else, so the two differ only in whom they help.
        foreach (var whom in new[] { social.PlayerId!, "another" }) village.Await(leader.Chat.SendMessage(MessageType.HelpType, whom));

        var inbox = new LifeSendGetManager(social);
        // A new object, which never heard the chat, so it has to find the team that the first one
        // remembered.
        var helps = new TeamChatHelps(social);
        inbox.Add(helps);
        inbox.UpdateLives();
        // Single fails if the message for "another" can be read as well, so this checks the limit
        // on reading along with the fetching.
        Assert.Equal(social.PlayerId, village.Await(social.Team_Chat_Operations.FetchChatHistory(team))!.Single().Message);
        // The leader's help has sent one life directly, and the message in the chat gives another.
        Assert.Equal(2, inbox.GetLivesCount);

        inbox.Lives.ForEach(inbox.RemoveLifeRequest);
        // A second update must not bring back the removed lives. With none left, the team is
        // forgotten, too, as the empty list of team ids shows.
        inbox.UpdateLives();
        village.Settle();
        Assert.Empty(inbox.Lives);
        Assert.Empty(helps.GetTeamIds);
    }

    [Fact]
    public void A_request_is_allowed_with_ten_waiting_lives_but_not_with_eleven()
    {
        var members = NewTeam(2);
        members[0].Social.LifeReqSendGetFunctionality.ListenLivesMails();
        for (var lives = 1; lives <= 11; lives++)
        {
            // The check follows each new life: after the tenth, asking is still allowed, and after
            // the eleventh, Refusal gives a reason.
            village.Await(members[1].Social.LifeReqSendGetFunctionality.AddLifeRequest(members[0].Social.PlayerId!));
            Assert.Equal(lives <= 10, members[0].Chat.Refusal(ChatAction.AskForLives) is null);
        }
    }

    [Fact]
    public void A_stored_time_in_the_future_does_not_lengthen_the_wait_between_requests()
    {
        var game = village.Enter("Ada", level: 30, loads: false).Game;
        var timer = new AskHeartTimer(game, "Asked", TimeSpan.FromHours(4));
        Assert.True(timer.IsWaitAskHeartOver);
        game.SPrefs.SetString("Asked", $"{long.MaxValue}");
        // The wait shown is cut to the full four hours. A mere cap would show four hours again
        // after the jump below, so the wait also has to run down from the present.
        Assert.Equal(TimeSpan.FromHours(4), timer.Left);
        game.Calendar.Jump(TimeSpan.FromHours(4));
        Assert.True(timer.IsWaitAskHeartOver);
    }

    [Fact]
    public void Each_life_counts_once_even_if_its_source_never_deletes_it_or_two_lives_have_the_same_time()
    {
        var members = NewTeam(2);
        var social = members[0].Social;
        var inbox = new LifeSendGetManager(social);
        inbox.Add(new TeamChatHelps(social));
        // Together with one life sent directly and one given in the chat, this makes three. The
        // help for "somebody else" must not count.
        inbox.Add(new SourceThatDeletesNothing(new(social.Now, GiverId: "x", GiverName: "", HeartHelpSourceChat.GLOBAL_CHAT)));
        inbox.UpdateLives();
        village.Await(members[1].Social.LifeReqSendGetFunctionality.AddLifeRequest(social.PlayerId!));
        village.Await(members[1].Chat.SendMessage(MessageType.HelpType, social.PlayerId!));
        village.Await(members[1].Chat.SendMessage(MessageType.HelpType, "somebody else"));

        for (var left = 3; left > 0; left--)
        {
            Assert.Equal(left, inbox.GetLivesCount);
            // Removing the first life has to lower the count by exactly one, from 3 to 2 to 1 to
            // 0. A life matched by its time alone could take another with it, and the one whose
            // source keeps it must not return.
            inbox.RemoveLifeRequest(inbox.Lives[0]);
            village.Settle();
        }

        Assert.Empty(inbox.Lives);
        Assert.Equal("somebody else", members[1].Chat.Messages.Single(message => message.Messagetype == MessageType.HelpType).Message);
        // The lives sent directly are stored in this document, which is gone once the last of them
        // is removed.
        Assert.Null(village.Cloud.Staff.Read(DocumentPaths.GetLBLifeUserData(social.PlayerId!)));
    }

    private static long Coins((SocialData Social, TeamChat Chat) player) => player.Social.Game.MyDB.GetRewardData(RewardTypes.Coin);

    /// <summary>
    /// Fails if this player's chat holds no message of the kind, so the message must have reached
    /// that player before.
    /// </summary>
    private static MessageTypesClass Last((SocialData Social, TeamChat Chat) player, MessageType kind) =>
        player.Chat.Messages.Last(message => message.Messagetype == kind);

    /// <summary>
    /// The first member founds the team and is its leader, so the tests use members[0] as such. The
    /// others join in order.
    /// </summary>
    private (SocialData Social, TeamChat Chat)[] NewTeam(int size)
    {
        SocialData[] members = [.. Enumerable.Range(0, size).Select(number => village.Enter($"Cook {number}", level: 30))];
        village.CreateTeam(members[0], members[1..]);
        return [.. members.Select(player => (player, new TeamChat(player, player.Game.Figures.Read<TeamChatData>()!)))];
    }

    /// <summary>
    /// Offers the same life at each reading and ignores its deletion, so the inbox itself has to
    /// remember that the life was used.
    /// </summary>
    private sealed class SourceThatDeletesNothing(ReceivedLife life) : ILifeSource
    {
        public IEnumerable<ReceivedLife> heartHelpsChats => [life];

        public void OnDeleteHeartHelpRequest(ReceivedLife life)
        {
        }
    }
}

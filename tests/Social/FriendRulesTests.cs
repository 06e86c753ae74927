/*
 * Checks friendships, private chats, the global chat and gifts of lives by calling the managers
 * directly, with several players in one Village. Tests get a ready player from NewPlayer, or the
 * player's SocialData from village.Enter where they need more than the friends manager. They pass
 * each task to village.Await, which returns its result, and compare what the managers hold with
 * the documents that village.Cloud.Staff reads. Staff also plants documents, such as hundreds of
 * messages, before a player opens the chat. xUnit makes a new instance for each test case, so no
 * case sees another's village.
 */
using System.Text;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Friends;
using Dornapel.Game.Social.Teams;
using Dornapel.Platform.Online;

namespace Dornapel.Tests.Social;

/// <summary>Friendships and the global chat among players without screens, under the server's rules.</summary>
public sealed class FriendRulesTests : IDisposable
{
    // The text of a request for lives: the number given, and the number wanted.
    private const string OneLife = "0/1/";
    private const string FiveLives = "0/5/";

    private readonly Village village = new();

    public void Dispose() => village.Dispose();

    [Fact]
    public void Two_simultaneous_requests_make_one_friendship()
    {
        // Both requests start before either is awaited, so each player asks without having heard
        // of the other's request. Both calls must report success, yet together they make a
        // friendship instead of leaving two open requests.
        var ann = NewPlayer("Ann");
        var bob = NewPlayer("Bob");
        Assert.Equal([true, true], village.Await(Task.WhenAll(ann.SendFriendRequest(bob.UserID), bob.SendFriendRequest(ann.UserID))));

        // Assert.Single fails for no friendship as well as for two, and returns the one that both
        // players must point to.
        var friendship = Assert.Single(village.Cloud.Staff.Find(new(Dornapel.Server.Collections.Friendships)));
        Assert.All([ann, bob], friend =>
        {
            Assert.Equal(friendship.Id, friend.userGameFriendsData.gameFriends.Single().friendshipUniqueID);
            Assert.Empty(friend.userGameFriendsData.gameFriendRequests);
        });
    }

    [Fact]
    public void A_request_sent_before_friends_are_loaded_removes_none_of_them()
    {
        // Two managers are built on one SocialData, so both act for Ann. The second is made after
        // the friendship exists and sends its request without a call to
        // InitializeGameFriendsManagerData. If sending wrote back only the friends which that
        // manager knows, Bob would be lost.
        var social = village.Enter("Ann", level: 30);
        var ann = new GameFriendsManager(social);
        var bob = NewPlayer("Bob");
        var cat = NewPlayer("Cat");
        Befriend(ann, bob);
        var notYetLoaded = new GameFriendsManager(social);
        Assert.True(village.Await(notYetLoaded.SendFriendRequest(cat.UserID)));
        Assert.True(ann.IsUserMyFriend(bob.UserID) && cat.IsHaveRequestFrom(ann.UserID));
    }

    [Fact]
    public void A_withdrawn_request_cannot_be_accepted()
    {
        var ann = NewPlayer("Ann");
        var bob = NewPlayer("Bob");
        Assert.True(village.Await(ann.SendFriendRequest(bob.UserID)));
        village.Await(ann.DeleteSentGameFriendRequest(bob.UserID));
        // The withdrawal has been awaited, so Bob's answer comes too late and must fail instead of
        // making a friendship from his side alone.
        Assert.False(village.Await(bob.AcceptGameFriendRequest(ann.UserID)));
    }

    [Fact]
    public void Players_who_delete_their_data_leave_no_friendship_behind()
    {
        var ann = NewPlayer("Ann");
        var bob = NewPlayer("Bob");
        Befriend(ann, bob);
        // Bob does nothing here. Ann's deletion must take the entry out of his list too, and
        // remove the shared document.
        Assert.True(village.Await(ann.DeleteAll()));
        Assert.Empty(bob.userGameFriendsData.gameFriends);
        Assert.Empty(village.Cloud.Staff.Find(new(Dornapel.Server.Collections.Friendships)));
    }

    [Fact]
    public void Helping_loses_no_simultaneous_message_and_later_ones_count_as_unread()
    {
        var ann = NewPlayer("Ann");
        var bob = NewPlayer("Bob");
        Befriend(ann, bob);
        village.Await(ann.Chats.SendChatToGameFriend(bob.UserID, MessageType.RequestingHeartType, OneLife));
        // The time of a message serves as its key: SendHelpAndRequestMessage finds the request by
        // the other player's id and this time.
        var asked = bob.Chats.GetGameFriendshipDataWithUser(ann.UserID)!.gameFriendChatDatas[0].chatTime;
        // All three calls start together and change the same chat. The text and one help succeed,
        // which gives 2 of 3. The text starts with a space and isn't ASCII, so the check at the
        // end also shows that it is stored unchanged.
        var done = village.Await(Task.WhenAll(ann.Chats.SendChatToGameFriend(bob.UserID, MessageType.ChatType, " Пожалуйста"),
            bob.Chats.SendHelpAndRequestMessage(ann.UserID, asked), bob.Chats.SendHelpAndRequestMessage(ann.UserID, asked)));
        // Ann asked for one life, so Bob's second help is refused.
        Assert.Equal(2, done.Count(isDone => isDone));

        // Both players read everything first, so the counts start from zero. Ann's next text then
        // counts for Bob only, because nobody's own messages are unread to them.
        village.Await(ann.Chats.MarkAsSeen(bob.UserID));
        village.Await(bob.Chats.MarkAsSeen(ann.UserID));
        village.Await(ann.Chats.SendChatToGameFriend(bob.UserID, MessageType.ChatType, "Thanks"));
        Assert.Equal((0, 1), (ann.Chats.NewMessagesCount, bob.Chats.NewMessagesCount));
        Assert.Contains(bob.Chats.GetGameFriendshipDataWithUser(ann.UserID)!.gameFriendChatDatas,
            said => said.chatMessage == " Пожалуйста");
    }

    [Fact]
    public void Only_visible_messages_count_as_unread()
    {
        // The SocialData is kept because the test later switches off chats in its game.
        var social = village.Enter("Ann", level: 30);
        var ann = new GameFriendsManager(social);
        var bob = NewPlayer("Bob");
        Befriend(ann, bob);
        village.Await(ann.Chats.SendChatToGameFriend(bob.UserID, MessageType.RequestingHeartType, OneLife));
        var asked = bob.Chats.GetGameFriendshipDataWithUser(ann.UserID)!.gameFriendChatDatas[0].chatTime;
        village.Await(bob.Chats.SendHelpAndRequestMessage(ann.UserID, asked));
        village.Await(bob.Chats.SendChatToGameFriend(ann.UserID, MessageType.RequestInviteToJoinTeam, "nowhere"));
        // The chat shows neither the help nor an invitation to an unknown team.
        Assert.Equal(0, ann.Chats.NewMessagesCount);

        village.Await(bob.Chats.SendChatToGameFriend(ann.UserID, MessageType.ChatType, "Hello"));
        village.Await(bob.Chats.SendChatToGameFriend(ann.UserID, MessageType.RequestingHeartType, OneLife));
        // The text and the request for a life count, so the result is 2. The help and the
        // invitation sent earlier still add nothing.
        Assert.Equal(2, ann.Chats.NewMessagesCount);
        // No message is sent or read between the two counts. The setting alone takes "Hello" out
        // and leaves the request, so 2 becomes 1.
        social.Game.Globalvariables.IsChatEnabled = false;
        // Without chats, requests for lives are still shown.
        Assert.Equal(1, ann.Chats.NewMessagesCount);
    }

    [Fact]
    public void A_full_private_chat_drops_its_oldest_messages()
    {
        // Each 'ж' takes two bytes in UTF-8, so a text has at least 1000 bytes. With the 300
        // messages below and the appended one that is over 301,000 bytes, more than the 262,144
        // that are allowed, and Append has to drop some.
        var lengthy = new GlobalChatData("1", 5, (int)MessageType.ChatType, new('ж', 500));
        // The two lists belong together by position: player "1" has read nothing, and player "2"
        // has read up to time 5.
        GameFriendshipData chat = new() { friendIds = ["1", "2"], lastSeenMessageTime = [0, 5] };
        chat.gameFriendChatDatas.AddRange(Enumerable.Range(5, 300).Select(time => lengthy with { chatTime = time }));
        // The appended message carries time 5, which is taken. Append must give it a free time
        // after the last one instead of storing two messages under one time.
        chat.Append(lengthy);

        // A server accepts 256 KB, and the chat should use most of that.
        Assert.InRange(Encoding.UTF8.GetByteCount(chat.ToFields().ToJson().GetRawText()), 200 << 10, 256 << 10);
        // The times 5 to 304 were taken.
        Assert.Equal(305, chat.gameFriendChatDatas[^1].chatTime);
        // The other player had read only the first message, which is gone.
        Assert.Equal(chat.gameFriendChatDatas.Count, chat.GetNewMessagesCount("2"));

        // The new message stays, even if the rest of the document is too large.
        GameFriendshipData padded = new() { friendshipUniqueID = new('x', 250_000) };
        padded.Append(lengthy);
        Assert.Single(padded.gameFriendChatDatas);
    }

    [Fact]
    public void Messages_of_the_same_second_are_marked_as_read_together()
    {
        GameFriendshipData chat = new() { friendIds = ["1", "2"], lastSeenMessageTime = [0, 0] };
        // AddRange keeps both messages at time 5. Append would have moved the second one to a
        // later time, and the case would not arise.
        chat.gameFriendChatDatas.AddRange(new[] { "One", "Two" }.Select(text =>
            new GlobalChatData("1", 5, (int)MessageType.ChatType, text)));
        chat.OnGameFriendsShipDataChatVisited("2");
        Assert.Equal(0, chat.GetNewMessagesCount("2"));
        // The read mark is a time and not a number of messages. Deleting one of the two therefore
        // leaves the other one read, and the count stays 0.
        chat.DeleteFriendChatData(chat.gameFriendChatDatas[0]);
        Assert.Equal(0, chat.GetNewMessagesCount("2"));
    }

    [Theory]
    [InlineData(7, 203)]
    [InlineData(203, 203)]
    [InlineData(Query.MaxLimit + 20, Query.MaxLimit + 20)]
    public void The_newest_200_global_messages_are_kept_and_other_players_cannot_delete_them(int senderCount, int messageCount)
    {
        // With 7 senders each one has 203 / 7 = 29 messages, and in the other rows each has a
        // single one. The last row has 20 more senders than Query.MaxLimit, so the chat must be
        // complete even when its documents exceed that limit.
        var senders = Enumerable.Range(1000, senderCount).Select(n => $"{n}").ToList();
        var reader = village.Enter("Reader", level: 30);
        foreach (var id in senders) village.Cloud.Staff.Set(DocumentPaths.GetLBUserData(id), new() { ["DisplayName"] = id });
        // The messages are one second apart and in ascending order, so the end of this list holds
        // the newest ones. The remainder n % senderCount deals them out to the senders in turn.
        var messages = Enumerable.Range(0, messageCount).Select(n =>
            new GlobalChatData(senders[n % senderCount], reader.Now - 600 + n, (int)MessageType.ChatType, $"{n}")).ToList();
        // A sender has one document for all their messages, with the time of each message as the
        // field's name.
        foreach (var own in messages.GroupBy(said => said.chatUserID))
        {
            Fields fields = new(own.Select(said => KeyValuePair.Create($"{said.chatTime}", (object?)said.ToJson())));
            // A field whose name is no time must neither stop the chat from loading nor count as
            // one of the 200 messages.
            if (own.Key == senders[0]) fields["not a time"] = "must be ignored";
            village.Cloud.Staff.Set(DocumentPaths.GetGlobalChatUserDoc(own.Key), fields);
        }

        var chat = new Query(DocumentPaths.GetGlobalChatCollection);
        // Changes a single field of the sender's document on behalf of the reader, who wrote none
        // of the messages. Passing Fields.Delete as the text removes the field.
        bool TryChangeMessage(GlobalChatData said, object text) => TryChangeGlobalChat(reader, change =>
            change.Update(DocumentPaths.GetGlobalChatUserDoc(said.chatUserID), new() { [$"{said.chatTime}"] = text }));
        // messages[0] is old enough to be deleted, but that gives other players no right to put
        // words into its sender's mouth.
        Assert.False(TryChangeMessage(messages[0], "I am a fool"));
        // Opening the chat deletes all but the newest 200 messages.
        var shownMessages = OpenGlobalChat(reader).GetGlobalChatMessagesData;
        Assert.Equal(messages[^200..], shownMessages);
        Assert.Equal(200, village.Cloud.Staff.Find(chat).Sum(sender => SenderDocument.Entries(sender).Count));
        // This is the oldest message that was kept, for example number 3 of 0 to 202. Deleting it
        // would leave 199, so the server must refuse.
        Assert.False(TryChangeMessage(messages[^200], Fields.Delete));
    }

    [Fact]
    public void Flooding_the_global_chat_pushes_out_only_messages_of_the_flooders()
    {
        var loud = village.Enter("Loud", level: 30);
        var chat = new Query(DocumentPaths.GetGlobalChatCollection);
        (string Id, int Messages, int SecondsAgo)[] senders =
            [("Ann", 10, 500), ("Bob", 10, 500), (loud.PlayerId!, 100, 300), ("Lou", 100, 300)];
        foreach (var (id, count, secondsAgo) in senders)
        {
            village.Cloud.Staff.Set(DocumentPaths.GetLBUserData(id), new() { ["DisplayName"] = id });
            var said = new Fields();
            for (var n = 0; n < count; n++)
            {
                var time = loud.Now - secondsAgo + n;
                said[$"{time}"] = new GlobalChatData(id, time, (int)MessageType.ChatType, "x").ToJson();
            }
            village.Cloud.Staff.Set(DocumentPaths.GetGlobalChatUserDoc(id), said);
        }

        // The chat is over its limit at this point, and still a flooder can't make room by
        // deleting the messages of somebody who wrote little.
        Assert.False(TryChangeGlobalChat(loud, change => change.Delete(DocumentPaths.GetGlobalChatUserDoc("Ann"))));
        // Opening the chat deletes all but 200 messages.
        OpenGlobalChat(village.Enter("Reader", level: 30));
        // The two flooders are counted together, so the test doesn't fix how the 20 deletions are
        // divided between them.
        Assert.Equal((10, 10, 200 - 10 - 10), (MessagesOf("Ann"), MessagesOf("Bob"), MessagesOf(loud.PlayerId!, "Lou")));

        // Every field planted in these documents is a message, so the number of keys is the number
        // of messages. A sender without a document adds nothing.
        int MessagesOf(params string[] ids) =>
            village.Cloud.Staff.Find(chat).Where(sender => ids.Contains(sender.Id)).Sum(sender => sender.Keys.Count());
    }

    [Fact]
    public void Simultaneous_helpers_in_the_global_chat_all_count_and_each_life_is_received_once()
    {
        var social = village.Enter("Ann", level: 30);
        var ann = OpenGlobalChat(social);
        var bob = OpenGlobalChat(village.Enter("Bob", level: 30));
        var cat = OpenGlobalChat(village.Enter("Cat", level: 30));
        social.LifeReqSendGetFunctionality.ListenLivesMails();
        // Messages are stored under their second. If the second text didn't move to a free time,
        // it would overwrite the first, and Bob's list below would be too short.
        string[] said = [new('ж', 500), "in the same second"];
        foreach (var text in said) village.Await(ann.SendMessage(MessageType.ChatType, text));
        village.Await(ann.SendMessage(MessageType.RequestingHeartType, FiveLives));
        Assert.Equal([.. said, FiveLives], bob.Messages.Select(message => message.Message));

        // Ann can't help herself, so her own request must stay at 0 of 5.
        Assert.False(village.Await(ann.SendHelpAndRequestMessage(ann.Messages.Last())));
        // Both helpers start from a request that shows 0 lives. If one overwrote the other's
        // change, the count would end at 1 instead of 2.
        village.Await(Task.WhenAll(bob.SendHelpAndRequestMessage(bob.Messages.Last()), cat.SendHelpAndRequestMessage(cat.Messages.Last())));
        Assert.Equal(2, ChatHandler.GetHeartCountFromStringFormat(ann.Messages.Last().Message).HeartCount);
        Assert.Equal(2, ann.heartHelpsChats.Count());
        Assert.Empty(bob.heartHelpsChats);

        // Ann accepts one of the lives.
        ann.OnDeleteHeartHelpRequest(ann.heartHelpsChats.First());
        // Opening the chat again makes a new manager that loads everything afresh. It must find
        // only the life that is still open, so the accepted one can't be taken twice.
        Assert.Single(OpenGlobalChat(social).heartHelpsChats);
    }

    [Fact]
    public void A_life_from_the_global_chat_is_received_once_even_if_the_helper_has_deleted_their_message()
    {
        var asker = village.Enter("Ann", level: 30);
        var helper = village.Enter("Bob", level: 30);
        var ann = OpenGlobalChat(asker);
        var bob = OpenGlobalChat(helper);
        var lives = asker.LifeReqSendGetFunctionality;
        village.Await(ann.SendMessage(MessageType.RequestingHeartType, FiveLives));
        // Ann leaves the chat, and Bob's messages are deleted. Only the copy of the life in Ann's own document is left.
        ann.IsShown = false;
        // The help has to be stored before Bob deletes his messages, and && keeps that order. Ann
        // starts to listen for lives only afterwards, so she hears nothing of the help while it
        // happens.
        Assert.True(village.Await(bob.SendHelpAndRequestMessage(bob.Messages.Last())) && village.Await(bob.DeleteAll()));

        lives.ListenLivesMails();
        village.Settle();
        var life = Assert.Single(ann.heartHelpsChats);
        // The life isn't listed a second time, among the gifts.
        Assert.Empty(lives.LivesData);

        // Ann accepts the life.
        ann.OnDeleteHeartHelpRequest(life);
        village.Settle();
        Assert.Empty(ann.heartHelpsChats);
        // The document goes with its last life. If the life were still in it, Ann could receive it
        // again at the next start.
        Assert.Null(village.Cloud.Staff.Read(DocumentPaths.GetLBLifeUserData(asker.PlayerId!)));
    }

    [Fact]
    public void A_life_arrives_whatever_its_giver_is_called()
    {
        var ann = village.Enter("Ann", level: 30);
        var cat = village.Enter(":3", level: 30);
        var lives = ann.LifeReqSendGetFunctionality;
        var global = OpenGlobalChat(ann);
        // A gift is stored as "giver:name", and a help message from the global chat as "giver::time". Both givers have a name like ":time".
        var nameOfPlayer7 = $":{long.MinValue}";
        // The stored text becomes "7::-9223372036854775808". It has the form of a help message,
        // and its last part is even a valid long, so the form alone can't tell the two kinds
        // apart.
        village.Cloud.Staff.Set(DocumentPaths.GetLBLifeUserData(ann.PlayerId!), new() { ["100"] = $"7:{nameOfPlayer7}" });
        lives.ListenLivesMails();
        // Two gifts from one giver must both be kept, and the second must not replace the first.
        for (var times = 0; times < 2; times++)
            Assert.True(village.Await(cat.Change(change => cat.LifeReqSendGetFunctionality.AddLifeRequest(change, ann.PlayerId!))));
        // One life is from player 7, and two are from Cat.
        Assert.Equal(3, lives.LivesData.Count);
        // None of the three may be taken for help from the global chat, in spite of the double
        // colon.
        Assert.Empty(global.heartHelpsChats);
    }

    /// <summary>Every ten levels unlock a picture. The first two, and all up to the one that the player wears, are open anyway.</summary>
    [Theory]
    [InlineData(1, 20, 55, 5)]
    [InlineData(7, 20, 35, 7)]
    [InlineData(0, 12, 500, 12)]
    [InlineData(0, 12, 1, 2)]
    public void Pictures_unlock_with_the_level(int worn, int count, int level, int unlocked) =>
        Assert.Equal(unlocked, EditProfilePopup.GetMinMaxIndex(worn, count, level));

    private GameFriendsManager NewPlayer(string name)
    {
        // Level 30 is the same for all players here. The friends are loaded before the manager is
        // returned, so tests can read its lists at once.
        var friends = new GameFriendsManager(village.Enter(name, level: 30));
        Assert.True(village.Await(friends.InitializeGameFriendsManagerData()));
        return friends;
    }

    /// <summary>
    /// The order matters: the other player can accept only what has been sent. If sending fails,
    /// &amp;&amp; skips the acceptance and the assertion fails.
    /// </summary>
    private void Befriend(GameFriendsManager one, GameFriendsManager other) =>
        Assert.True(village.Await(one.SendFriendRequest(other.UserID)) && village.Await(other.AcceptGameFriendRequest(one.UserID)));

    /// <summary>Tries to change the global chat. The server counts only messages that the same transaction has read.</summary>
    private bool TryChangeGlobalChat(SocialData player, Action<Transaction> change) => village.Await(player.Change(async transaction =>
    {
        // Without this read, a change could be refused merely because no messages were counted,
        // and a test that expects a refusal would pass for the wrong reason.
        await transaction.Find(new(DocumentPaths.GetGlobalChatCollection));
        change(transaction);
    }));

    private GlobalChatManager OpenGlobalChat(SocialData social)
    {
        // Each call makes a new manager, even for a player who has one already. Settling
        // afterwards lets the messages arrive and the surplus ones be deleted, so callers can
        // check both straight away.
        var chat = new GlobalChatManager(social, social.Game.Figures.Read<GameFriendsManagerData>()!) { IsShown = true };
        village.Settle();
        return chat;
    }
}

/*
 * Prepares a cloud with friendships, chats and a pending request, and enters the game as the
 * player. A derived scene calls EnterWithFriends first in its Build, because Playmates and
 * playerId have no usable value before it. That method fills in the mates, signs in, writes the
 * documents through Befriend and Store, and only then enters and waits for the unseen messages.
 * The other helpers then find users, open profiles or write more data.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.Social.Teams.Scenes;
using Dornapel.Game.UI;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>
/// A small scene with the player, Amara, and four of her friends. Two of them have written to her, and Kenji asks to be her friend.
/// </summary>
public abstract class PlaymatesScene : ChatScene
{
    protected Playmates Playmates { get; private set; } = null!;

    /// <summary>
    /// Set by the sign-in, which has to precede Befriend, since each friendship document lists this
    /// id.
    /// </summary>
    private string playerId = "";

    /// <param name="others">More friends, who have written nothing.</param>
    protected void EnterWithFriends(params IEnumerable<string> others)
    {
        Mates.Add(new() { ID = "Kenji", DisplayName = "Kenji", ReachLevel = 184, AvtarPic = 12, AvtarFrame = 4, Gender = "Male" });
        string[] slogans = ["More butter!", "Chai and cherries", "One more level", "Crumbs everywhere", "Baklava forever", "Mochi master"];
        // This i counts only the extra friends: the first gets level 100 and avatar 5.
        Mates.AddRange(others.Select((id, i) => new LBUserDetail { ID = id, DisplayName = id, ReachLevel = 100 + i, AvtarPic = 5 + i }));
        PlugChat();
        Playmates = App.Plug(new FriendsFeature()).Playmates!;
        // The position in Mates decides the values, so the two leaderboards run in opposite
        // orders: today's score falls by 4 per place, and the week's rises by 1. Kenji, at index
        // 5, gets 47 - 20 = 27 and 90 + 5 = 95.
        foreach (var (i, mate) in Mates.Index())
        {
            mate.UserBio = slogans[i % slogans.Length];
            mate.WinStreak = 31 - 4 * i;
            mate.AreaCompleted = 2;
            mate.Request = 180 - 20 * i;
            mate.UserJoinDate = "11/2025";
            mate.UserZodiacSign = 11 - i;
            mate.DailyLeaderBoardDate = Social.Today;
            mate.DailyLeaderBoardScore = 47 - 4 * i;
            mate.WeeklyLeaderBoardDate = Social.ThisWeek;
            mate.WeeklyLeaderBoardScore = 90 + i;
        }
        Game.SPrefs.SetInt(DBKeys.FrameKey, 1);
        Game.SPrefs.SetInt(DBKeys.ZodiacSigns, (int)ZodiacSign.Leo);
        Game.SPrefs.SetInt(DBKeys.highestLevelWinStreakCount, 12);
        Game.SPrefs.SetString(DBKeys.Gender, nameof(Gender.Female));
        Game.SPrefs.SetString(DBKeys.SloganKey, "Sprinkles fix it all");

        // The request is stored before the player enters. A request that arrives later would open its panel.
        playerId = Await(Game.Cloud.SignIn()).Value!.PlayerId;
        GameFriendRequest request = new("Kenji", playerId, Social.Now);
        UserGameFriendsData kenjisRecord = new() { gameFriendRequests = [request] };
        UserGameFriendsData ownRecord = new() { gameFriendRequests = [request] };
        Store(DocumentPaths.GetFriends("Kenji"), kenjisRecord.ToFields());
        var requestForOneLife = ChatHandler.SetHeartCountIntoStringFormat(count: 0, total: 1);
        Befriend(ownRecord, "Nonno", Line("Nonno", secondsAgo: 300, MessageType.ChatType, "Buongiorno! Any butter left?"),
            Line("Nonno", secondsAgo: 200, MessageType.RequestingHeartType, requestForOneLife));
        Befriend(ownRecord, "Priya");
        Befriend(ownRecord, "Marcus", Line("Marcus", secondsAgo: 60, MessageType.EmojiType, "3"));
        Befriend(ownRecord, "Whiskr");
        foreach (var id in others) Befriend(ownRecord, id);
        // Befriend has added the friends to ownRecord only in memory, so the record is stored
        // after the last of them.
        Store(DocumentPaths.GetFriends(playerId), ownRecord.ToFields());
        Enter();
        // Nonno's two messages and the one from Marcus make 3. Waiting for them lets a scene rely
        // on their having arrived.
        Await(Social.APIHandler.Until(() => Playmates.Manager.Chats.NewMessagesCount == 3));
    }

    protected GlobalChatData Line(string sender, int secondsAgo, MessageType kind, string text) =>
        new(sender, Social.Now - secondsAgo, (int)kind, text);

    protected void Store(string path, Fields fields) => Await(Game.Cloud.Merge(path, fields));

    protected LBUserDetail User(string id) => Social.AllUsers.Users[id];

    protected Vexo_ProfilePanelController OpenProfile(LBUserDetail user)
    {
        var panel = new Vexo_ProfilePanelController(Playmates);
        panel.SetData(user);
        return Ui.Open(panel);
    }

    /// <summary>
    /// Stores the chat as a document of its own, while the player's record gets only the friend's
    /// id and the chat's id, such as withNonno.
    /// </summary>
    private void Befriend(UserGameFriendsData ownRecord, string id, params List<GlobalChatData> messages)
    {
        GameFriendshipData chat = new() { friendshipUniqueID = $"with{id}", friendIds = [id, playerId], gameFriendChatDatas = messages };
        ownRecord.gameFriends.Add(new(id, chat.friendshipUniqueID));
        Store(DocumentPaths.GetFriendship(chat.friendshipUniqueID), chat.ToFields());
    }
}

using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams.Scenes;
using Dornapel.Game.UI;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>A small scene in which the player, Amara, has four friends, two of whom have written, and a request from Kenji.</summary>
public abstract class PlaymatesScene : ChatScene
{
    protected Playmates Playmates { get; private set; } = null!;

    private string me = "";

    /// <param name="others">More friends, who have written nothing.</param>
    protected void EnterWithFriends(params IEnumerable<string> others)
    {
        Mates.Add(new() { ID = "Kenji", DisplayName = "Kenji", ReachLevel = 184, AvtarPic = 12, AvtarFrame = 4, Gender = "Male" });
        string[] slogans = ["More butter!", "Chai and cherries", "One more level", "Crumbs everywhere", "Baklava forever", "Mochi master"];
        Mates.AddRange(others.Select((id, i) => new LBUserDetail { ID = id, DisplayName = id, ReachLevel = 100 + i, AvtarPic = 5 + i }));
        PlugChat();
        Playmates = App.Plug(new FriendsFeature()).Playmates!;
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

        // The request is stored before the player enters, because its panel would open otherwise.
        me = Await(Game.Cloud.SignIn()).Value!.PlayerId;
        UserGameFriendsData ownRecord = new() { gameFriendRequests = [new("Kenji", me, Social.Now)] };
        Store(DocumentPaths.GetFriends("Kenji"), ownRecord.ToFields());
        Befriend(ownRecord, "Nonno", Line("Nonno", 300, MessageType.ChatType, "Buongiorno! Any butter left?"),
            Line("Nonno", 200, MessageType.RequestingHeartType, "0/1/"));
        Befriend(ownRecord, "Priya");
        Befriend(ownRecord, "Marcus", Line("Marcus", 60, MessageType.EmojiType, "3"));
        Befriend(ownRecord, "Whiskr");
        foreach (var id in others) Befriend(ownRecord, id);
        Store(DocumentPaths.GetFriends(me), ownRecord.ToFields());
        Enter();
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

    private void Befriend(UserGameFriendsData ownRecord, string id, params List<GlobalChatData> messages)
    {
        GameFriendshipData chat = new() { friendshipUniqueID = $"with{id}", friendIds = [id, me], gameFriendChatDatas = messages };
        ownRecord.gameFriends.Add(new(id, chat.friendshipUniqueID));
        Store(DocumentPaths.GetFriendship(chat.friendshipUniqueID), chat.ToFields());
    }
}

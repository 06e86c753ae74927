/*
 * Builds the slash-separated paths of cloud documents and collections from constant prefixes and
 * ids. Constants give the fixed parts, and methods append an id through `In`, which checks it
 * first. Nested paths are built by passing one method's result on as the next one's collection.
 * Nothing here reads or writes a document or keeps state.
 */
using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>The paths of the shared documents. For an id that is no valid name, the path is one that the cloud refuses.</summary>
public static partial class DocumentPaths
{
    /// <summary>
    /// Prefix of the leaderboard, team, chat, inbox, lives and tournament paths, so changing it
    /// moves all of them at once.
    /// </summary>
    public const string GetLBLeaderBoardDocument = "FBLeaderBoard/LeaderBoard";
    public const string GetLBDataPath = $"{GetLBLeaderBoardDocument}/LBData";
    public const string GetLBTeamPath = $"{GetLBLeaderBoardDocument}/LBTeam";
    public const string GetLBTeamChatPath = $"{GetLBLeaderBoardDocument}/{LBTeamChat}";
    public const string GetInboxCollection = $"{GetLBLeaderBoardDocument}/{LBInbox}";
    public const string GetLBStartTournamentPath = $"{GetLBLeaderBoardDocument}/LBStartTournament";
    public const string GetSpinJackpotUserRoot = "FBLeaderBoard/SpinRootData";
    public const string GetGlobalChatCollection = $"{GlobalChatRoot}/{GlobalChatDocumentDataID}/{GlobalChatMessagesDataID}";
    /// <summary>
    /// The path is the constant's own name, so renaming the constant would also point `GetBindings`
    /// at other documents.
    /// </summary>
    public const string UniqueIDPlatformRoot = nameof(UniqueIDPlatformRoot);

    private const string LBTeamChat = "LBChat";
    private const string LBTeamChatHistory = "Messages";
    private const string LBInbox = "Inbox";
    private const string GlobalChatRoot = "GlobalChatDataBase";
    private const string GlobalChatDocumentDataID = "GlobalChatDocumentData";
    private const string GlobalChatMessagesDataID = "GlobalChatMessagesData";

    public static string GetLBUserData(string userID) => In(GetLBDataPath, userID);

    public static string GetLBTeamData(string teamID) => In(GetLBTeamPath, teamID);

    public static string GetLBTeamChatHistoryRoot(string teamID) => In(GetLBTeamChatPath, teamID);

    /// <summary>
    /// A refused team id leaves an empty segment in the middle:
    /// "FBLeaderBoard/LeaderBoard/LBChat//Messages".
    /// </summary>
    public static string GetLBTeamChatHistory(string teamID) => $"{GetLBTeamChatHistoryRoot(teamID)}/{LBTeamChatHistory}";

    /// <summary>
    /// Both ids are checked, the team's while the collection is built and the user's when it is
    /// appended.
    /// </summary>
    public static string GetChatUserDoc(string teamID, string userID) => In(GetLBTeamChatHistory(teamID), userID);

    public static string GetLBLifeUserData(string userID) => In($"{GetLBLeaderBoardDocument}/LBLivesData", userID);

    public static string GetInboxDocument(string messageID) => In(GetInboxCollection, messageID);

    /// <summary>
    /// Needs no name check, because the id is a number: 3 gives
    /// ".../LBStartTournament/StartLeaqueID_3/Users". The spelling is part of the path.
    /// </summary>
    public static string GetLBStartTournamentUsers(int collectionNumber) =>
        $"{GetLBStartTournamentPath}/StartLeaqueID_{collectionNumber}/Users";

    public static string GetGlobalChatUserDoc(string chatUserID) => In(GetGlobalChatCollection, chatUserID);

    public static string GetFriends(string userId) => In("UserGameFriendDataBase", userId);

    public static string GetFriendship(string friendshipId) => In("UserGameFriendshipDataBase", friendshipId);

    public static string GetSavaUserDataDetails(string userId) => In("SaveUserDataRoot/SaveData/AllUsers", userId);

    /// <summary>The account's saved games other than the current one, by name.</summary>
    public static string GetOtherSaves(string userId) => In("SaveUserDataRoot/SaveData/GamesLeft", userId);

    /// <summary>The accounts and the device that are linked to a player id.</summary>
    public static string GetBindings(string userId) => In(UniqueIDPlatformRoot, userId);

    /// <summary>
    /// A refused id becomes an empty last segment, as in "UserGameFriendDataBase/", so callers get
    /// a path and no error here.
    /// </summary>
    private static string In(string collection, string id) => $"{collection}/{(DocumentPath.IsName(id) ? id : "")}";
}

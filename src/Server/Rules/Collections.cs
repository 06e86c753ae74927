namespace Dornapel.Server;

/// <summary>The paths of the game's collections. A "*" stands for any id.</summary>
public static class Collections
{
    public const string Saves = "SaveUserDataRoot/SaveData/AllUsers";

    /// <summary>Each player's saves other than the current one.</summary>
    public const string OtherSaves = "SaveUserDataRoot/SaveData/GamesLeft";

    /// <summary>The accounts and the device that belong to each player.</summary>
    public const string Bindings = "UniqueIDPlatformRoot";

    public const string Players = $"{Social}/LBData";
    public const string Teams = $"{Social}/LBTeam";
    public const string TeamChat = $"{Social}/LBChat/*/Messages";

    /// <summary>The lives that wait for each player, given by others.</summary>
    public const string Lives = $"{Social}/LBLivesData";

    public const string Inbox = $"{Social}/Inbox";
    public const string StarGroups = $"{Social}/LBStartTournament/*/Users";

    /// <summary>The collection whose only document is the jackpot of the lucky spin.</summary>
    public const string Jackpot = "FBLeaderBoard";

    public const string GlobalChat = "GlobalChatDataBase/GlobalChatDocumentData/GlobalChatMessagesData";
    public const string Friends = "UserGameFriendDataBase";

    /// <summary>The chats between two friends.</summary>
    public const string Friendships = "UserGameFriendshipDataBase";

    public const string Bundles = "AssetBundle";

    private const string Social = "FBLeaderBoard/LeaderBoard";

    public static string ChatOf(string team) => TeamChat.Replace("*", team);

    internal static bool Fits(string pattern, string collection)
    {
        var asterisk = pattern.IndexOf('*');
        if (asterisk < 0) return pattern == collection;
        var ending = pattern.AsSpan(asterisk + 1);
        return collection.Length >= pattern.Length && collection.AsSpan().StartsWith(pattern.AsSpan(0, asterisk))
            && collection.AsSpan().EndsWith(ending) && !collection.AsSpan()[asterisk..^ending.Length].Contains('/');
    }
}

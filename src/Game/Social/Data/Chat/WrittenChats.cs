using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// The teams whose chats hold a document of the player's, for when the player deletes their data. The list is a part of the save: the
/// words may have been written on another device.
/// </summary>
public sealed class WrittenChats(SocialData social)
{
    public const string Key = "WrittenTeamChats";

    private const char Divider = '$';
    private const int MaxTeams = 100;

    private string[] Teams => social.Prefs.GetString(Key).Split(Divider, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>True once none of the chats holds a word of the player's.</summary>
    internal async Task<bool> TakeBackWords()
    {
        if (social.PlayerId is not { } me) return false;
        foreach (var team in Teams)
            if (!await social.Change(change => TakeBackWords(change, DocumentPaths.GetChatUserDoc(team, me)))) return false;
        return true;
    }

    internal void Remember(string team)
    {
        if (!Teams.Contains(team)) social.Prefs.SetString(Key, string.Join(Divider, Teams.Append(team).TakeLast(MaxTeams)));
    }

    private static async Task TakeBackWords(Transaction change, string path)
    {
        if (await change.Read(path) is not { } written) return;
        // Lives and gifts belong to those who have not accepted them yet.
        var words = written.Keys.Where(key =>
            MessageTypesClass.KindOf(written.Text(key)) is not (MessageType.HelpType or MessageType.RiveZuraType)).ToList();
        if (words.Count == written.Keys.Count()) change.Delete(path);
        else if (words.Count > 0) change.Update(path, new(words.Select(key => KeyValuePair.Create(key, (object?)Fields.Delete))));
    }
}

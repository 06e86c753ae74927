using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// The teams in whose chats the player has written, so that the messages can be deleted with the player's data. The list is part of the
/// save, because the player may have written on another device.
/// </summary>
public sealed class WrittenChats(SocialData social)
{
    public const string Key = "WrittenTeamChats";

    private const char Divider = '$';
    private const int MaxTeams = 100;

    private string[] Teams => social.Prefs.GetString(Key).Split(Divider, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Deletes the player's messages from these chats. Stops at the first chat that fails, and returns false.</summary>
    internal async Task<bool> DeleteOwnMessages()
    {
        if (social.PlayerId is not { } me) return false;
        foreach (var team in Teams)
        {
            var path = DocumentPaths.GetChatUserDoc(team, me);
            var isDone = await social.Change(change => DeleteMessagesIn(path, change));
            if (!isDone) return false;
        }
        return true;
    }

    internal void Remember(string team)
    {
        if (!Teams.Contains(team)) social.Prefs.SetString(Key, string.Join(Divider, Teams.Append(team).TakeLast(MaxTeams)));
    }

    private static async Task DeleteMessagesIn(string path, Transaction change)
    {
        if (await change.Read(path) is not { } written) return;
        // Lives and gifts stay, because they belong to players who may not have accepted them yet.
        var deletable = written.Keys.Where(key =>
            MessageTypesClass.KindOf(written.Text(key)) is not (MessageType.HelpType or MessageType.RiveZuraType)).ToList();
        if (deletable.Count == written.Keys.Count())
        {
            change.Delete(path);
            return;
        }

        if (deletable.Count == 0) return;
        var deletions = deletable.Select(key => KeyValuePair.Create(key, (object?)Fields.Delete));
        change.Update(path, new(deletions));
    }
}

using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Inbox;

/// <summary>Loads the player's messages, and pays each gift once across all their devices.</summary>
public sealed class Vexo_InboxHandler
{
    private const string claimUserFieldName = nameof(Vexo_InboxMessage.claimedBy);

    /// <summary>
    /// The game's own messages first, then notes to all players (newest first), then those to this player (oldest first).
    /// </summary>
    public IReadOnlyList<Vexo_InboxMessage> inboxMessages => [.. local, .. loaded];

    public Signal<Vexo_InboxMessage> onInboxMessageDataAdded { get; }

    public int UnclaimedCount => loaded.Count(message => message.Rewards.Count > 0 && !IsCollected(message));

    /// <summary>The number of database reads in this session: each query and each message counts.</summary>
    public int ReadRequestCount { get; private set; }

    public int UpdateRequestCount { get; private set; }

    private string? PlayerId => game.GameUtilities.IsLoggedIn ? game.Cloud.PlayerId : null;

    private readonly GameRoot game;
    private readonly List<Vexo_InboxMessage> local = [];
    private List<Vexo_InboxMessage> loaded = [];

    public Vexo_InboxHandler(GameRoot game, Life life)
    {
        this.game = game;
        onInboxMessageDataAdded = new(game.Log, nameof(onInboxMessageDataAdded));
        game.Vexo_GameDelegates.onLogin.Listen(Forget, life);
        game.Vexo_GameDelegates.onLogout.Listen(Forget, life);
    }

    public bool IsCollected(Vexo_InboxMessage message) =>
        PlayerId is { } me && message.claimedBy.Contains(me) && !game.SPrefs.HasKey(OwedKey(me, message.Id));

    /// <summary>Returns false if the messages can't be read, and keeps the old ones.</summary>
    public async Task<bool> LoadInboxMessages()
    {
        var me = PlayerId;
        if (await MessagesTo(Vexo_InboxMessage.patchNoteIdDesktopKey) is not { } notes) return false;
        var own = me is null ? [] : await MessagesTo(me);
        // The player may have signed in or out in the meantime.
        if (own is null || me != PlayerId) return false;

        // Only a message whose first receiver is the platform is a note to all players.
        var toAll = notes.Where(note => note.sendTo[0] == Vexo_InboxMessage.patchNoteIdDesktopKey)
            .ExceptBy(own.Select(one => one.Id), one => one.Id);
        loaded = [.. toAll.Reverse(), .. own];
        return true;
    }

    /// <summary>
    /// Adds one of the game's own messages, which stays until the game is closed. A message whose text is already in the inbox is ignored.
    /// </summary>
    public void AddMessage(Vexo_InboxMessage message)
    {
        if (inboxMessages.Any(one => one.messageText == message.messageText)) return;
        local.Insert(0, message);
        onInboxMessageDataAdded.Raise(message);
    }

    /// <summary>Marks the message as claimed and pays its gift. If the gift was paid before, IsDone is true and Granted is null.</summary>
    public async Task<(bool IsDone, Granted? Granted)> MakeUserMessageRewardClaimed(string messageId)
    {
        if (PlayerId is not { } me) return default;
        var path = DocumentPaths.GetInboxDocument(messageId);
        var owedKey = OwedKey(me, messageId);
        var prefs = game.SPrefs;
        var wasOwed = prefs.HasKey(owedKey);

        Vexo_InboxMessage? message = null;
        var status = await game.Cloud.Change(async change =>
        {
            message = await change.Read(path) is { } found ? Vexo_InboxMessage.From(found) : null;
            if (message?.claimedBy.Contains(me) == false)
            {
                // The debt is stored before the claim is sent. If the game ends or the server doesn't answer, the next press still pays.
                prefs.SetInt(owedKey, 1);
                change.Update(path, new() { [claimUserFieldName] = Fields.Union(me) });
            }
            // An earlier run of this transaction may have stored the debt, before another device claimed the gift.
            else if (!wasOwed) prefs.DeleteKey(owedKey);
        });
        ReadRequestCount += 1;
        UpdateRequestCount += 1;

        // After an unknown result, the claim may have arrived, so the debt stays.
        var hasFailed = status is not (CloudStatus.Done or CloudStatus.Unknown);
        if (hasFailed && !wasOwed) prefs.DeleteKey(owedKey);
        if (status != CloudStatus.Done || message is null || me != PlayerId) return default;

        loaded = loaded.ConvertAll(one => one.Id == messageId ? one with { claimedBy = [me] } : one);
        return (true, game.Rewards.Claim(message.Rewards, isDue: () => prefs.HasKey(owedKey), mark: () => prefs.DeleteKey(owedKey)));
    }

    /// <summary>
    /// Lets the staff send a message. An existing message gets the new text and rewards, but keeps the list of players who claimed it.
    /// </summary>
    public async Task<bool> SendInboxMessageTo(Vexo_InboxMessage message)
    {
        var isDone = await game.Cloud.Merge(DocumentPaths.GetInboxDocument(message.Id), message.ToFields()) == CloudStatus.Done;
        game.Log.Debug((isDone ? "Updated Message " : "Cant Update Message ") + message.Id);
        return isDone;
    }

    /// <summary>Lets the staff delete a message.</summary>
    public async Task<bool> DeleteMessage(string id)
    {
        var isDone = await game.Cloud.DeleteExisting(DocumentPaths.GetInboxDocument(id)) == CloudStatus.Done;
        game.Log.Debug(isDone ? $"Deleted InboxMessage {id} Successfully" : $"Fail to delete {id} InboxMessage");
        return isDone;
    }

    /// <summary>Returns the messages to a player or a platform, the oldest first, or null if they can't be read.</summary>
    public async Task<List<Vexo_InboxMessage>?> MessagesTo(string receiver)
    {
        var found = await game.Cloud.Find(new Query(DocumentPaths.GetInboxCollection).WhereContains("sendTo", receiver));
        ReadRequestCount += 1 + (found.IsThere ? found.Value.Count : 0);
        game.Log.Debug(found.IsThere ? $"Message Readed : {found.Value.Count}" : "Cant read Message");
        return found.IsThere ? [.. found.Value.Select(Vexo_InboxMessage.From).OrderBy(message => message.messageSendTime)] : null;
    }

    private static string OwedKey(string player, string messageId) => $"InboxOwed_{player}_{messageId}";

    private void Forget()
    {
        local.Clear();
        loaded = [];
    }
}

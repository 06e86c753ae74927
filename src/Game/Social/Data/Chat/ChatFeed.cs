using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Listens to a chat that has one document for each sender, and reports single messages. It follows the latest senders and, if
/// <c>findMembers</c> is given, all members. Unknown senders are loaded first. Messages of senders who no longer exist are skipped.
/// </summary>
internal sealed class ChatFeed : IDisposable
{
    /// <summary>Whether all messages that existed at the start have been reported.</summary>
    public bool IsLoaded { get; private set; }

    private readonly SocialData social;
    private readonly string collection;
    private readonly int maxSenders;
    private readonly Func<Task<IEnumerable<string>>>? findMembers;
    private readonly Action<ChangeKind, LBUserDetail, long, string> onChange;
    private readonly Action onBatchEnd;
    private readonly Listener listener;
    private readonly Dictionary<string, (LBUserDetail Sender, long Version, Dictionary<long, string> Messages)> ChatHistroyDict = [];

    /// <summary>Listeners for members who are not among the latest senders, by id.</summary>
    private readonly Dictionary<string, Listener> quietMembers = [];
    private bool isStopped;

    /// <param name="maxSenders">The maximum number of the latest senders to follow.</param>
    /// <param name="onChange">Called for each change, with the message's sender, time in seconds, and value.</param>
    /// <param name="onBatchEnd">Called after each batch of changes.</param>
    /// <param name="onRefused">Called when the player may not read this chat.</param>
    /// <param name="findMembers">Returns the members. They are followed even if many others have written since.</param>
    public ChatFeed(
        SocialData social, string collection, int maxSenders, Action<ChangeKind, LBUserDetail, long, string> onChange, Action onBatchEnd,
        Action onRefused, Func<Task<IEnumerable<string>>>? findMembers = null)
    {
        this.social = social;
        this.collection = collection;
        this.maxSenders = maxSenders;
        this.onChange = onChange;
        this.onBatchEnd = onBatchEnd;
        this.findMembers = findMembers;
        var latestSenders = new Query(collection).NewestFirst().Take(maxSenders);
        listener = social.Cloud.Listen(latestSenders, _ => social.Run(Hear()), social.Life, status =>
        {
            if (status == CloudStatus.Refused) onRefused();
        });
    }

    public void Dispose()
    {
        isStopped = true;
        listener.Dispose();
        foreach (var member in quietMembers.Values) member.Dispose();
    }

    private async Task Hear()
    {
        if (findMembers is not null)
        {
            // Below the limit, the listener already follows everyone who has ever written.
            var members = listener.Documents.Count < maxSenders ? [] : await findMembers();
            FollowQuietMembers(members);
        }
        await social.LoadTeamUsers.LoadUsersData(Documents().Select(document => document.Id).Except(ChatHistroyDict.Keys));
        if (isStopped) return;

        var documents = Documents().ToDictionary(document => document.Id);
        // Until a member's listener has loaded, their document only seems to be missing.
        var loadingMembers = quietMembers.Where(member => !member.Value.IsLoaded).Select(member => member.Key).ToList();
        foreach (var id in ChatHistroyDict.Keys.Union(documents.Keys).Except(loadingMembers).ToList())
            ReportChanges(id, documents.GetValueOrDefault(id));
        if (loadingMembers.Count == 0) IsLoaded = true;
        if (!isStopped) onBatchEnd();
    }

    /// <summary>The documents of all senders who are followed.</summary>
    private IEnumerable<Document> Documents() =>
        listener.Documents.Concat(quietMembers.Values.SelectMany(member => member.Documents)).DistinctBy(document => document.Id);

    private void FollowQuietMembers(IEnumerable<string> members)
    {
        if (isStopped) return;
        var quiet = members.Except(listener.Documents.Select(document => document.Id)).ToHashSet();
        foreach (var id in quietMembers.Keys.Except(quiet).ToList())
        {
            if (quietMembers.Remove(id, out var oldListener)) oldListener.Dispose();
        }
        foreach (var id in quiet.Except(quietMembers.Keys).ToList())
            quietMembers[id] = social.Cloud.Listen($"{collection}/{id}", _ => social.Run(Hear()), social.Life);
    }

    /// <summary>Compares a sender's document with the last one, and reports each message that differs.</summary>
    private void ReportChanges(string id, Document? document)
    {
        // Empty for a new sender
        var old = ChatHistroyDict.GetValueOrDefault(id);
        var sender = social.AllUsers.GetUserDetail(id) ?? old.Sender;
        if (sender is null || old.Version == document?.Version) return;
        var messages = SenderDocument.Entries(document).ToDictionary();
        if (document is null) ChatHistroyDict.Remove(id);
        else ChatHistroyDict[id] = (sender, document.Version, messages);

        foreach (var (time, value) in old.Messages ?? [])
        {
            if (!isStopped && !messages.ContainsKey(time)) onChange(ChangeKind.Removed, sender, time, value);
        }
        foreach (var (time, value) in messages)
        {
            var oldValue = old.Messages?.GetValueOrDefault(time);
            var kind = oldValue is null ? ChangeKind.Added : ChangeKind.Modified;
            if (!isStopped && oldValue != value) onChange(kind, sender, time, value);
        }
    }
}

using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Listens to a chat that has one document for each sender, and reports single messages. It follows the latest senders and, if given, all
/// members. Unknown senders are loaded first. Messages of senders who no longer exist are skipped.
/// </summary>
internal sealed class ChatFeed : IDisposable
{
    /// <summary>Whether all messages that existed at the start have been reported.</summary>
    public bool IsLoaded { get; private set; }

    private readonly SocialData social;
    private readonly string collection;
    private readonly int senders;
    private readonly Func<Task<IEnumerable<string>>>? findMembers;
    private readonly Action<ChangeKind, LBUserDetail, long, string> tell;
    private readonly Action told;
    private readonly Listener listener;
    private readonly Dictionary<string, (LBUserDetail Sender, long Version, Dictionary<long, string> Messages)> ChatHistroyDict = [];

    /// <summary>Listeners for members who are not among the latest senders, by id.</summary>
    private readonly Dictionary<string, Listener> quietMembers = [];
    private bool isStopped;

    /// <param name="tell">Called for each change, with the message's sender, time in seconds, and value.</param>
    /// <param name="told">Called after each batch of changes.</param>
    /// <param name="findMembers">Returns the members. They are followed even if many others have written since.</param>
    public ChatFeed(
        SocialData social, string collection, int senders, Action<ChangeKind, LBUserDetail, long, string> tell, Action told, Action refused,
        Func<Task<IEnumerable<string>>>? findMembers = null)
    {
        this.social = social;
        this.collection = collection;
        this.senders = senders;
        this.tell = tell;
        this.told = told;
        this.findMembers = findMembers;
        listener = social.Cloud.Listen(new Query(collection).NewestFirst().Take(senders), _ => social.Run(Hear()), social.Life, status =>
        {
            if (status == CloudStatus.Refused) refused();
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
        if (findMembers is not null) FollowQuietMembers(listener.Documents.Count < senders ? [] : await findMembers());
        await social.LoadTeamUsers.LoadUsersData(Documents().Select(document => document.Id).Except(ChatHistroyDict.Keys));
        if (isStopped) return;
        var documents = Documents().ToDictionary(document => document.Id);
        var awaited = quietMembers.Where(member => !member.Value.IsLoaded).Select(member => member.Key).ToList();
        foreach (var id in ChatHistroyDict.Keys.Union(documents.Keys).Except(awaited).ToList())
            Compare(id, documents.GetValueOrDefault(id));
        IsLoaded |= awaited.Count == 0;
        if (!isStopped) told();
    }

    private IEnumerable<Document> Documents() =>
        listener.Documents.Concat(quietMembers.Values.SelectMany(member => member.Documents)).DistinctBy(document => document.Id);

    private void FollowQuietMembers(IEnumerable<string> members)
    {
        if (isStopped) return;
        var quiet = members.Except(listener.Documents.Select(document => document.Id)).ToHashSet();
        foreach (var id in quietMembers.Keys.Except(quiet).ToList())
            if (quietMembers.Remove(id, out var heardAgain)) heardAgain.Dispose();
        foreach (var id in quiet.Except(quietMembers.Keys).ToList())
            quietMembers[id] = social.Cloud.Listen($"{collection}/{id}", _ => social.Run(Hear()), social.Life);
    }

    private void Compare(string id, Document? document)
    {
        var old = ChatHistroyDict.GetValueOrDefault(id);
        if ((social.AllUsers.GetUserDetail(id) ?? old.Sender) is not { } sender || old.Version == document?.Version) return;
        var now = SenderDocument.Entries(document).ToDictionary();
        if (document is null) ChatHistroyDict.Remove(id);
        else ChatHistroyDict[id] = (sender, document.Version, now);
        foreach (var (time, value) in old.Messages ?? [])
            if (!isStopped && !now.ContainsKey(time)) tell(ChangeKind.Removed, sender, time, value);
        foreach (var (time, value) in now)
        {
            var before = old.Messages?.GetValueOrDefault(time);
            if (!isStopped && before != value) tell(before is null ? ChangeKind.Added : ChangeKind.Modified, sender, time, value);
        }
    }
}

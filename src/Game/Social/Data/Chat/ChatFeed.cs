using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Listens to the documents of the latest senders of a chat, and tells single messages. A sender who is unknown is fetched first;
/// one who is not there is not heard.
/// </summary>
internal sealed class ChatFeed : IDisposable
{
    /// <summary>All that was there at the start has been told.</summary>
    public bool IsLoaded { get; private set; }

    private readonly SocialData social;
    private readonly Action<ChangeKind, LBUserDetail, long, string> tell;
    private readonly Action told;
    private readonly Listener listener;
    private readonly Dictionary<string, (LBUserDetail Sender, long Version, Dictionary<long, string> Messages)> ChatHistroyDict = [];
    private bool isStopped;

    /// <param name="tell">What has become of which sender's message of which second, and its value.</param>
    /// <param name="told">After each round of news.</param>
    public ChatFeed(
        SocialData social, string collection, int senders, Action<ChangeKind, LBUserDetail, long, string> tell, Action told, Action refused)
    {
        (this.social, this.tell, this.told) = (social, tell, told);
        listener = social.Cloud.Listen(new Query(collection).NewestFirst().Take(senders), _ => social.Run(Hear()), social.Life, status =>
        {
            if (status == CloudStatus.Refused) refused();
        });
    }

    public void Dispose()
    {
        isStopped = true;
        listener.Dispose();
    }

    private async Task Hear()
    {
        await social.LoadTeamUsers.LoadUsersData(listener.Documents.Select(document => document.Id).Except(ChatHistroyDict.Keys));
        if (isStopped) return;
        var documents = listener.Documents.ToDictionary(document => document.Id);
        foreach (var id in ChatHistroyDict.Keys.Union(documents.Keys).ToList()) Compare(id, documents.GetValueOrDefault(id));
        IsLoaded = true;
        if (!isStopped) told();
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

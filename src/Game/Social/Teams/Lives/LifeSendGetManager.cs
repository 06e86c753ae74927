using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>The lives that others have sent, from all chats. A life is identified by its source, its sender and its time.</summary>
public sealed class LifeSendGetManager(SocialData social)
{
    /// <summary>The lives that wait for the player, the newest first.</summary>
    public List<ReceivedLife> Lives => social.PlayerId is null
        ? []
        : [.. Document.LivesData.Concat(OfSources()).OrderByDescending(life => life.Time)];

    public int GetLivesCount => Lives.Count;

    private LifeReqSendGetFunctionality Document => social.LifeReqSendGetFunctionality;

    private readonly List<ILifeSource> sources = [];

    // Remembers the accepted lives of all sources, because a source may remove them late, or never.
    private readonly StoredList usedHelpsChats = new(social, "AcceptedChatLives");

    public void Add(ILifeSource source) => sources.Add(source);

    public void UpdateLives()
    {
        Document.ListenLivesMails();
        foreach (var source in sources) source.Refresh();
    }

    /// <summary>Returns the sender's current name, or else the name that came with the life.</summary>
    public string? NameOf(ReceivedLife life)
    {
        var name = social.AllUsers.GetUserDetail(life.GiverId)?.DisplayName ?? life.GiverName;
        return name.Trim() == "" ? null : name;
    }

    /// <summary>Marks a life as accepted. Call this in the write that gives the life.</summary>
    public void RemoveLifeRequest(ReceivedLife life)
    {
        // The caller gives the life itself, so nothing is paid here.
        var wasInDocument = Document.Accept(life, pay: () => { });
        if (wasInDocument) return;
        usedHelpsChats.Add(KeyOf(life));
        social.Prefs.AfterWrite(() => sources.Find(source => source.heartHelpsChats.Contains(life))?.OnDeleteHeartHelpRequest(life));
    }

    private static string KeyOf(ReceivedLife life) => $"{(int)life.Source}:{life.GiverId}:{life.Time}";

    private List<ReceivedLife> OfSources()
    {
        var offered = sources.SelectMany(source => source.heartHelpsChats).ToList();
        return offered is [] ? [] : [.. offered.ExceptBy(usedHelpsChats.All, KeyOf)];
    }
}

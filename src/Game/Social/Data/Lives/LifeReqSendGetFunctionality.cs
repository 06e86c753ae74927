using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>Lives that players give each other: one document for each receiver, one field for each gift.</summary>
public sealed partial class LifeReqSendGetFunctionality(SocialData social)
{
    /// <summary>Gifts that were accepted here and are still in the document, as while the cloud is out of reach.</summary>
    private const string AcceptedKey = "AcceptedLifeGifts";

    /// <summary>A server keeps no more for a player who never takes them. A help beyond these still counts for the helper.</summary>
    private const int MostOfOneGiver = 20;

    /// <summary>A help in the global chat and its copy are of the same moment.</summary>
    private const int MostSecondsApart = 600;

    /// <summary>The gifts that wait for the player, the oldest first.</summary>
    public IReadOnlyList<ReceivedLife> LivesData { get; private set; } = [];

    public int GetLivesDocDataCount => LivesData.Count;

    /// <summary>Copies of helps in the global chat, by their fields: the chat may forget one before it is seen.</summary>
    public Dictionary<string, GlobalChatData> GlobalHelps { get; private set; } = [];

    public bool IsMailsLoaded => LifeDoc_Listener?.IsLoaded == true;

    public Signal onLivesChanged { get; } = new(social.Game.Log);

    private HashSet<string> Accepted
    {
        get => [.. social.Prefs.GetString(AcceptedKey).Split(',', StringSplitOptions.RemoveEmptyEntries)];
        set => social.Prefs.SetString(AcceptedKey, string.Join(',', value));
    }

    private Listener? LifeDoc_Listener;
    private string? LastLoadMailUserID;

    /// <summary>Keeps <see cref="LivesData"/> current until the player signs out. Asking again changes nothing.</summary>
    public void ListenLivesMails()
    {
        if (social.APIHandler.IsCommingSoon || social.PlayerId is not { } id || id == LastLoadMailUserID) return;
        StopListner();
        LifeDoc_Listener = social.Cloud.Listen(DocumentPaths.GetLBLifeUserData(id), Hear, social.Life);
        LastLoadMailUserID = id;
    }

    /// <summary>The same as a part of a greater change, such as the help that is counted in a chat.</summary>
    public Task AddLifeRequest(Transaction change, string userId) => Give(change, userId, social.CurrentUser.User.DisplayName);

    /// <summary>A copy has no name, and after it the second of its message.</summary>
    public Task AddGlobalHelp(Transaction change, GlobalChatData help) =>
        Give(change, help.chatMessage, $":{SenderDocument.Key(help.chatTime)}");

    /// <summary>Accepts a gift, also offline: <paramref name="pay"/> runs in the write that marks it. False when it is gone.</summary>
    public bool Accept(ReceivedLife gift, Action pay)
    {
        if (!LivesData.Contains(gift)) return false;
        social.Prefs.InOneWrite(() =>
        {
            pay();
            Accepted = [.. Accepted, SenderDocument.Key(gift.Time)];
        });
        Show([.. LivesData.Where(other => other != gift)]);
        social.Run(RemoveLifeRequests([SenderDocument.Key(gift.Time)]));
        return true;
    }

    /// <summary>Throws away all gifts that wait for the player.</summary>
    public async Task<bool> DeleteLifeRequestOf() =>
        social.IsInReach && social.PlayerId is { } id && await social.Cloud.Delete(DocumentPaths.GetLBLifeUserData(id)) == CloudStatus.Done;

    internal void StopListner()
    {
        LifeDoc_Listener?.Dispose();
        LifeDoc_Listener = null;
        LastLoadMailUserID = null;
        GlobalHelps = [];
        if (LivesData.Count > 0) Show([]);
    }

    internal Task<bool> RemoveLifeRequests(IReadOnlyCollection<string> keys) => social.Change(async change =>
    {
        if (LastLoadMailUserID is null || await change.Read(DocumentPaths.GetLBLifeUserData(LastLoadMailUserID)) is not { } gifts
            || !keys.Any(gifts.Has)) return;
        var fields = new Fields();
        foreach (var key in keys) fields[key] = Fields.Delete;
        if (gifts.Keys.All(keys.Contains)) change.Delete(gifts.Path);
        else change.Update(gifts.Path, fields);
    });

    private async Task Give(Transaction change, string userId, string words)
    {
        var path = DocumentPaths.GetLBLifeUserData(userId);
        var gifts = await change.Read(path);
        var giver = $"{social.CurrentUser.User.ID}:";
        if ((gifts?.Keys.Count(key => gifts.Text(key).StartsWith(giver, StringComparison.Ordinal)) ?? 0) < MostOfOneGiver)
            change.Merge(path, new() { [SenderDocument.Key(SenderDocument.FreeSecond(gifts, social.Now))] = giver + words });
        change.Stored += social.Game.Vexo_GameDelegates.Raise_SendHeartHelp;
    }

    private void Hear(Document? gifts)
    {
        var accepted = Accepted = [.. Accepted.Where(key => gifts?.Has(key) == true)];
        if (accepted.Count > 0) social.Run(RemoveLifeRequests(accepted));
        List<ReceivedLife> lives = [];
        GlobalHelps = [];
        foreach (var (time, value) in SenderDocument.Entries(gifts, Query.Most))
        {
            var key = SenderDocument.Key(time);
            var parts = value.Split(':');
            // Who is called ":3" gives lives like anybody else.
            if (parts is [var helper, "", var second] && long.TryParse(second, CultureInfo.InvariantCulture, out var said)
                && said - time is >= -MostSecondsApart and <= MostSecondsApart)
                GlobalHelps[key] = new(helper, said, (int)MessageType.HelpType, LastLoadMailUserID!);
            else if (parts.Length > 1 && !accepted.Contains(key))
                lives.Add(new(time, parts[0], PlayerText.Clean(parts[1], PlayerText.LongestName)));
        }
        Show(lives);
    }

    private void Show(IReadOnlyList<ReceivedLife> gifts)
    {
        LivesData = gifts;
        onLivesChanged.Raise();
    }
}

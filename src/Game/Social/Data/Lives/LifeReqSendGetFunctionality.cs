using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>The lives that players give each other. Each receiver has a document, with a field for each gift.</summary>
public sealed partial class LifeReqSendGetFunctionality(SocialData social)
{
    /// <summary>
    /// The key for gifts that were accepted but are still in the document, for instance because the cloud can't be reached.
    /// </summary>
    private const string AcceptedKey = "AcceptedLifeGifts";

    /// <summary>
    /// The maximum number of lives that wait from one giver, so that the document of a player who never accepts any stays small. Further
    /// lives are not stored, but still count as help by the giver.
    /// </summary>
    private const int MaxLivesOfOneGiver = 20;

    /// <summary>The largest difference between the time of a help message in the global chat and the time at which it was copied.</summary>
    private const int MaxSecondsApart = 600;

    /// <summary>The gifts that wait for the player, the oldest first.</summary>
    public IReadOnlyList<ReceivedLife> LivesData { get; private set; } = [];

    public int GetLivesDocDataCount => LivesData.Count;

    /// <summary>Help messages copied from the global chat, by stored key. The chat may drop them before the player sees them.</summary>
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

    /// <summary>Keeps <see cref="LivesData"/> up to date until the player signs out. Further calls change nothing.</summary>
    public void ListenLivesMails()
    {
        if (social.APIHandler.IsCommingSoon || social.PlayerId is not { } id || id == LastLoadMailUserID) return;
        StopListner();
        LifeDoc_Listener = social.Cloud.Listen(DocumentPaths.GetLBLifeUserData(id), Hear, social.Life);
        LastLoadMailUserID = id;
    }

    /// <summary>Sends a life as part of a larger transaction, such as one that also counts the help in a chat.</summary>
    public Task AddLifeRequest(Transaction change, string userId) => Give(change, userId, social.CurrentUser.User.DisplayName);

    /// <summary>Copies a help message to the player who is helped, in the form "giver::time".</summary>
    public Task AddGlobalHelp(Transaction change, GlobalChatData help)
    {
        var helpedPlayerId = help.chatMessage;
        return Give(change, helpedPlayerId, details: $":{SenderDocument.Key(help.chatTime)}");
    }

    /// <summary>
    /// Accepts a gift, also offline. <paramref name="pay"/> runs in the write that marks the gift. Returns false if the gift is gone.
    /// </summary>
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

    /// <summary>Deletes all lives that wait for the player.</summary>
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
        if (LastLoadMailUserID is null) return;
        if (await change.Read(DocumentPaths.GetLBLifeUserData(LastLoadMailUserID)) is not { } gifts) return;
        if (!keys.Any(gifts.Has)) return;
        var fields = new Fields();
        foreach (var key in keys) fields[key] = Fields.Delete;
        if (gifts.Keys.All(keys.Contains)) change.Delete(gifts.Path);
        else change.Update(gifts.Path, fields);
    });

    /// <param name="details">The giver's name, or a colon and the time of a help message.</param>
    private async Task Give(Transaction change, string userId, string details)
    {
        var path = DocumentPaths.GetLBLifeUserData(userId);
        var gifts = await change.Read(path);
        var giver = $"{social.CurrentUser.User.ID}:";
        var waitingLives = gifts?.Keys.Count(key => gifts.Text(key).StartsWith(giver, StringComparison.Ordinal)) ?? 0;
        if (waitingLives < MaxLivesOfOneGiver)
        {
            var time = SenderDocument.FreeSecond(gifts, social.Now);
            change.Merge(path, new() { [SenderDocument.Key(time)] = giver + details });
        }
        change.Stored += social.Game.Vexo_GameDelegates.Raise_SendHeartHelp;
    }

    private void Hear(Document? gifts)
    {
        HashSet<string> accepted = [.. Accepted.Where(key => gifts?.Has(key) == true)];
        Accepted = accepted;
        if (accepted.Count > 0) social.Run(RemoveLifeRequests(accepted));

        List<ReceivedLife> lives = [];
        GlobalHelps = [];
        foreach (var (time, value) in SenderDocument.Entries(gifts, Query.MaxLimit))
        {
            var key = SenderDocument.Key(time);
            var parts = value.Split(':');
            // The time matters, because a gift from a player called ":3" has the same form as a copied help message.
            if (parts is [var helper, "", var lastPart] && long.TryParse(lastPart, CultureInfo.InvariantCulture, out var messageTime)
                && messageTime - time is >= -MaxSecondsApart and <= MaxSecondsApart)
            {
                GlobalHelps[key] = new(helper, messageTime, (int)MessageType.HelpType, LastLoadMailUserID!);
            }
            else if (parts.Length > 1 && !accepted.Contains(key))
            {
                lives.Add(new(time, parts[0], PlayerText.Clean(parts[1], PlayerText.MaxNameLength)));
            }
        }
        Show(lives);
    }

    private void Show(IReadOnlyList<ReceivedLife> gifts)
    {
        LivesData = gifts;
        onLivesChanged.Raise();
    }
}

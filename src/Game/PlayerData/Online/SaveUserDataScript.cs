using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Keeps the player's save and its copy in the cloud in step. There is no blind upload: each reads the copy first, in the same
/// transaction, so whatever is cut off or runs twice, a copy never gives way to a lesser one.
/// </summary>
/// <param name="furthestLevel">To which this game's levels lead.</param>
public sealed class SaveUserDataScript(SPrefs prefs, Cloud cloud, Log log, int furthestLevel)
{
    /// <summary>A digest of the progress on which this device and the cloud last agreed.</summary>
    private const string AgreedKey = "LastSyncedSave";

    /// <summary>In the place of a digest, where it is not known what they agree on.</summary>
    private const string Unanswered = "unanswered";

    /// <summary>What a player earns, spends, buys and builds. Much else changes when the game is only started on a new day.</summary>
    private static readonly string[] Belongings =
    [
        DBKeys.Level, DBKeys.CoinsStorage, DBKeys.BuildStorage, DBKeys.DecorationSaveData, DBKeys.PetDecorationSaveData,
        DBKeys.FlyingWhiskStorageKey, DBKeys.TNTAndKnifeStorageKey, DBKeys.MagicBowlStorageKey, DBKeys.GasBurstBoosterStorageKey,
        DBKeys.TapBreakerBoosterStorageKey, DBKeys.CrossCutterBoosterStorageKey, DBKeys.PowerGloveBoosterStorageKey,
        DBKeys.NoAds_PurchasedKey, DBKeys.SeasonPassPurchaseIDs, DBKeys.VipOfferPlayerDataKey,
    ];

    /// <summary>They change without the player's doing.</summary>
    private static readonly string[] Restless = [DBKeys.GlobalAnalyticsDataKey, DBKeys.LifeStorage];

    public UserData UserData { get; } = new(prefs);

    public SaveSwap Swap { get; } = new(prefs);

    /// <summary>The id of the player who is signed in, and whose progress the store holds; null for nobody.</summary>
    public string? PlayerId => cloud.PlayerId is { } id && prefs.GetInt(TeamChatModuleCommonStringKeys.IsLoggedIn) == 1
        && prefs.GetString(DBKeys.UserUniqueIDForDataSave) == id && !Swap.IsReady ? id : null;

    public bool IsRunning => running > 0;

    private int running;
    private bool isDeleting;

    /// <summary>Uploads the save, unless the cloud's copy is ahead.</summary>
    /// <param name="restores">Asked when the cloud's copy is ahead. True lays it ready to be swapped in: the game must start anew.</param>
    public async Task<SyncResult> DataSyncNew(Func<bool>? restores = null)
    {
        if (PlayerId is not { } id) return SyncResult.Failed;
        var (path, result, copy) = (DocumentPaths.GetSavaUserDataDetails(id), SyncResult.Failed, new Fields());
        running++;
        var status = await cloud.Change(async change =>
        {
            result = SyncResult.Failed;
            var stored = await change.Read(path);
            if (PlayerId != id || isDeleting) return;
            var local = UserData.GetUserData();
            if (IsNewer(stored))
            {
                result = SyncResult.CloudIsNewer;
                return;
            }
            var (found, agreed) = (SoundPartOf(stored), prefs.GetString(AgreedKey));
            // What was bought for good stays bought, whichever side wins.
            const string noAds = DBKeys.NoAds_PurchasedKey;
            copy = local[noAds] is 1 ? new(found) { [noAds] = 1 } : found;
            result = IsAhead(copy, local, agreed) ? SyncResult.CloudIsAhead : SyncResult.Uploaded;
            if (result == SyncResult.CloudIsAhead) return;
            if (found.GetValueOrDefault(noAds) is 1 && local[noAds] is not 1 && Digest(found) != agreed)
            {
                prefs.SetInt(noAds, 1);
                local[noAds] = 1;
            }
            // The answer may never come. From here on this device is no stranger to the cloud, whatever it finds there next.
            if (!prefs.HasKey(AgreedKey)) prefs.SetString(AgreedKey, Unanswered);
            if (!found.SequenceEqual(local)) change.Set(path, local);
            copy = local;
        });
        running--;
        if (status != CloudStatus.Done) log.Info($"{id}==> UserData doest not been set in the cloud! :: {status}");
        if (status != CloudStatus.Done || PlayerId != id) return SyncResult.Failed;
        if (result == SyncResult.Uploaded) prefs.SetString(AgreedKey, Digest(copy));
        if (result == SyncResult.CloudIsAhead && restores?.Invoke() == true) Swap.LayReady(Agreed(copy), wipes: false);
        return result;
    }

    /// <summary>
    /// Lays ready another player's save, or a new account's when he has none. False when that can't be found out. What the one before
    /// him has not synced can't go to the cloud without his session: it waits on this device until he signs in here again.
    /// </summary>
    /// <param name="owners">The account that the store belongs to now, and the one that it will.</param>
    /// <param name="marks">Says in the new store who has signed in.</param>
    public async Task<bool> MoveTo(string id, (string Leaving, string Coming) owners, Fields marks)
    {
        var stored = await cloud.Read(DocumentPaths.GetSavaUserDataDetails(id));
        if (stored.HasFailed || IsNewer(stored.Value)) return false;
        var (copy, save, aside) = (SoundPartOf(stored.Value), UserData.GetDefaultValues(), Swap.PutAside);
        var own = Swap.PutAsideFor(owners.Coming);
        if (own is not null && IsAhead(copy, UserData.Accept(own), own.Text(AgreedKey))) own = null;
        foreach (var (key, value) in marks.Concat(own is null ? copy : UserData.Accept(own))) save[key] = value;
        save[AgreedKey] = own?.Text(AgreedKey, Unanswered) ?? Digest(UserData.Accept(AsDocument(save)));

        var (waiting, left) = (aside.ToFields(), UserData.GetUserData());
        waiting.Remove(owners.Coming);
        if (owners.Leaving != "" && prefs.GetString(AgreedKey, Unanswered) is var agreed && agreed != Digest(left))
            waiting[owners.Leaving] = new Fields(left) { [AgreedKey] = agreed };
        Swap.LayReady(save, wipes: true, waiting);
        return true;
    }

    /// <summary>A save of this account waits on this device, and is further than the one in the store.</summary>
    public bool IsMorePutAside(string owner) => Swap.PutAsideFor(owner)?.Int(DBKeys.Level) > prefs.GetInt(DBKeys.Level);

    /// <summary>
    /// Makes the cloud's copy a new account's, and only then lays the same ready here. False, and all stays, when it can't.
    /// </summary>
    /// <param name="between">Whatever else the cloud is to forget. If that fails, the next sync brings the copy back.</param>
    public async Task<bool> ResetMyUserData(Func<Task<bool>> between)
    {
        if (PlayerId is not { } id || isDeleting) return false;
        isDeleting = true;
        try
        {
            if (await cloud.Set(DocumentPaths.GetSavaUserDataDetails(id), UserData.GetDefaultValues()) != CloudStatus.Done) return false;
            prefs.SetString(AgreedKey, Unanswered);
            if (!await between()) return false;
            Swap.LayReady(UserData.GetDefaultValues(), wipes: true);
            return true;
        }
        finally
        {
            isDeleting = false;
        }
    }

    /// <summary>The store belongs to no player and no team any more.</summary>
    public void LogoutKeyChange() => prefs.InOneWrite(() =>
    {
        prefs.SetInt(TeamChatModuleCommonStringKeys.IsLoggedIn, 0);
        prefs.DeleteKey(DBKeys.UserUniqueIDForDataSave);
        prefs.DeleteKey(TeamChatModuleCommonStringKeys.CurrentUser_TeamID);
    });

    /// <summary>The store has been signed in under another id: nothing is agreed with that one yet.</summary>
    public void ForgetLastSync() => prefs.DeleteKey(AgreedKey);

    /// <summary>
    /// The higher level wins. At the same level this device does, unless nothing has happened on it since they agreed, or the player
    /// has only looked in here, and has earned, spent or built elsewhere.
    /// </summary>
    private static bool IsAhead(Fields copy, Fields local, string agreed)
    {
        if (copy.GetValueOrDefault(DBKeys.Level) is not int level) return false;
        var order = Math.Max(level, 1).CompareTo(Math.Max(local.GetValueOrDefault(DBKeys.Level) as int? ?? 1, 1));
        if (order != 0) return order > 0;
        var differing = copy.Keys.Where(key => !Equals(copy[key], local.GetValueOrDefault(key)));
        return agreed == "" || agreed == Digest(local) ? differing.Except(Restless).Any()
            : agreed.EndsWith(Hash(local, Belongings.Contains), StringComparison.Ordinal) && differing.Intersect(Belongings).Any();
    }

    /// <summary>Its player has levels that this game does not know, and is not yet as far here.</summary>
    private bool IsNewer(Document? copy) => copy is not null && !UserData.IsDamaged(copy)
        && copy.Long(DBKeys.Level) > Math.Max(furthestLevel, prefs.GetInt(DBKeys.Level));

    private Fields SoundPartOf(Document? copy) => copy is null || UserData.IsDamaged(copy) ? [] : UserData.Accept(copy);

    private Fields Agreed(Fields save)
    {
        var whole = UserData.GetUserData();
        foreach (var (key, value) in save) whole[key] = value;
        // A feature's key that the copy lacks was deleted there. Were it left here, or made anew before the swap, a result that is paid
        // would wait once more.
        foreach (var key in UserData.OptionalKeys.Except(save.Keys).ToList())
        {
            whole.Remove(key);
            save[key] = "";
        }
        save[AgreedKey] = Digest(UserData.Accept(AsDocument(whole)));
        return save;
    }

    private static Document AsDocument(Fields save) => new("", 0, save.ToJson());

    private static string Digest(Fields save) => $"{Hash(save, key => !Restless.Contains(key))} {Hash(save, Belongings.Contains)}";

    private static string Hash(Fields save, Func<string, bool> counts) =>
        Secrets.Hash(string.Join('\n', save.Keys.Where(counts).Select(key => $"{key}={save[key]}")));
}

using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Keeps the player's save and its copy in the cloud in step. There is no blind upload: each reads the copy first, in the same
/// transaction, and sends what both are together (<see cref="SaveJoin"/>). So nothing is lost that was done elsewhere, whatever is cut off
/// or runs twice.
/// </summary>
/// <param name="furthestLevel">To which this game's levels lead.</param>
/// <param name="now">Null until the server has said it.</param>
public sealed class SaveUserDataScript(SPrefs prefs, Cloud cloud, Log log, int furthestLevel, Func<DateTime?> now)
{
    /// <summary>The host and the account under which the store was last signed in.</summary>
    public const string OwnerKey = "AccountOfSave";

    public UserData UserData { get; } = new(prefs);

    public SaveSwap Swap { get; } = new(prefs);

    /// <summary>The id of the player who is signed in, and whose progress the store holds; null for nobody.</summary>
    public string? PlayerId => cloud.PlayerId is { } id && prefs.GetInt(TeamChatModuleCommonStringKeys.IsLoggedIn) == 1
        && prefs.GetString(DBKeys.UserUniqueIDForDataSave) == id && !Swap.IsReady ? id : null;

    public bool IsRunning => running > 0;

    private SaveHistory History => field ??= new(prefs, UserData);

    private int running;
    private bool isDeleting;

    /// <summary>Brings the cloud's copy and this device's save together.</summary>
    /// <param name="restores">
    /// Asked when the copy has what this device lacks. True lays it ready to be swapped in: the game must start anew.
    /// </param>
    public async Task<SyncResult> DataSyncNew(Func<bool>? restores = null)
    {
        if (PlayerId is not { } id) return SyncResult.Failed;
        var (path, result, isOther) = (DocumentPaths.GetSavaUserDataDetails(id), SyncResult.Failed, false);
        Fields local = [], joined = [];
        Document? stored = null;
        running++;
        var status = await cloud.Change(async change =>
        {
            result = SyncResult.Failed;
            stored = await change.Read(path);
            if (PlayerId != id || isDeleting) return;
            if (IsNewer(stored))
            {
                result = SyncResult.CloudIsNewer;
                return;
            }
            var copy = SoundPartOf(stored);
            local = joined = UserData.GetUserData();
            isOther = copy.Count > 0 && History.IsOtherGame(stored!);
            if (isOther)
            {
                joined = copy;
                // A second read makes the cloud look at the session: what was deleted must not pass for a game chosen elsewhere.
                await change.Read(DocumentPaths.GetBindings(id));
            }
            else if (copy.Count > 0)
            {
                // What can't be read there has not changed.
                var (common, whole) = (History.CommonWith(stored!), new Fields(copy));
                foreach (var row in UserData.Rows.Where(row => !row.IsOptional))
                    whole.TryAdd(row.Key, (common ?? local).GetValueOrDefault(row.Key));
                joined = SaveJoin.Join(UserData.Rows, common, local, whole, now());
            }
            result = IsNews(joined, local) ? SyncResult.CloudIsAhead : SyncResult.Uploaded;
            if (!isOther && !AreSame(joined, copy)) change.Set(path, CopyOf(joined, stored, History.Send(stored, local)));
        });
        running--;
        if (status != CloudStatus.Done) log.Info($"{id}==> UserData doest not been set in the cloud! :: {status}");
        if (status != CloudStatus.Done || PlayerId != id) return SyncResult.Failed;
        if (result is SyncResult.Failed or SyncResult.CloudIsNewer) return result;
        if (!isOther) History.Agree(local);
        if (result != SyncResult.CloudIsAhead || restores?.Invoke() != true) return result;
        if (isOther) TakeWhole(stored!, joined);
        else Swap.LayReady(UserData.Rows, common: local, copy: joined);
        return result;
    }

    /// <summary>
    /// Two games between which the player has to choose: his, which nobody has signed in to, and the account's; or the account's, and the
    /// one that he has not chosen earlier. Missing: there is nothing to choose.
    /// </summary>
    /// <param name="owner">The account.</param>
    /// <param name="isHis">The store belongs to it.</param>
    public async Task<Answer<(Fields Device, Fields Account)>> FindTwoGames(string id, string owner, bool isHis)
    {
        var mine = UserData.GetUserData();
        if (isHis) return Swap.PutAsideFor(OtherGameOf(owner)) is { } kept
            ? new(CloudStatus.Done, (UserData.Accept(kept), mine)) : new(CloudStatus.Missing);
        var stored = await cloud.Read(DocumentPaths.GetSavaUserDataDetails(id));
        if (stored.HasFailed || IsNewer(stored.Value)) return new(stored.HasFailed ? stored.Status : CloudStatus.Missing);
        // He has chosen, and only the answer was lost.
        if (Swap.PutAsideFor(OtherGameOf(owner)) is { } left && SaveHistory.AreOneGame(left, stored.Value)) return new(CloudStatus.Missing);
        var its = Swap.PutAsideFor(owner) is { } own ? UserData.Accept(own) : SoundPartOf(stored.Value);
        return IsPlayed(mine) && IsPlayed(its) && IsNews(mine, its) ? new(CloudStatus.Done, (mine, its)) : new(CloudStatus.Missing);
    }

    /// <summary>
    /// A game of this device takes the place of the account's, which is kept. False, and all stays, when it can't. Another game than the
    /// store's lies ready then.
    /// </summary>
    /// <param name="marks">Says in the store who has signed in.</param>
    public async Task<bool> TakeOver(string id, string owner, Fields marks, Fields game)
    {
        var (path, local) = (DocumentPaths.GetSavaUserDataDetails(id), UserData.GetUserData());
        var (left, leftHistory) = (local, prefs.GetString(SaveHistory.Key));
        var isHere = AreSame(game, local);
        // One that comes back is known to the devices on which it has been played.
        var mark = isHere ? SaveHistory.NewGame() : SaveHistory.SameGame(Swap.PutAsideFor(OtherGameOf(owner))?.Text(SaveHistory.Key));
        var status = await cloud.Change(async change =>
        {
            var stored = await change.Read(path);
            if (SoundPartOf(stored) is { Count: > 0 } copy && (isHere || !History.IsOtherGame(stored!)))
            {
                left = isHere ? copy : SaveJoin.Join(UserData.Rows, History.CommonWith(stored!), local, copy, now());
                leftHistory = SaveHistory.Of(SaveHistory.MarkOf(stored), copy);
            }
            change.Set(path, CopyOf(game, stored, mark));
            if (!isHere) return;
            // The account's game is only there, and the answer may never come.
            Swap.PutAside = With(new(left) { [SaveHistory.Mark] = mark });
            prefs.Save();
        });
        if (status != CloudStatus.Done) return false;
        var history = SaveHistory.Of(mark, game);
        if (!isHere) Swap.LayReady(new(StoreOf(marks, game)) { [SaveHistory.Key] = history }, wipes: true, With(left));
        else prefs.InOneWrite(() =>
        {
            Swap.PutAside = With(left);
            prefs.SetString(SaveHistory.Key, history);
            Sign(marks);
        });
        return true;

        Fields With(Fields other) => new(
        [
            .. Swap.PutAside.Where(one => one.Key != OtherGameOf(owner)),
            new(OtherGameOf(owner), new Fields(other) { [SaveHistory.Key] = leftHistory }),
        ]);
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
        var (copy, own, waiting) = (SoundPartOf(stored.Value), Swap.PutAsideFor(owners.Coming), Swap.PutAside);
        var save = StoreOf(marks, own is null ? copy : UserData.Accept(own));
        save[SaveHistory.Key] = own?.Text(SaveHistory.Key) ?? SaveHistory.Of(SaveHistory.MarkOf(stored.Value), copy);

        waiting.Remove(owners.Coming);
        // Also what he played here before he deleted his data.
        foreach (var gone in waiting.Keys.Where(owner => SaveOwner.IsDeleted(owner, owners.Coming)).ToList()) waiting.Remove(gone);
        if (owners.Leaving != "" && UserData.GetUserData() is var left && IsNews(left, History.LastCommon))
            waiting[owners.Leaving] = new Fields(left) { [SaveHistory.Key] = prefs.GetString(SaveHistory.Key) };
        Swap.LayReady(save, wipes: true, waiting);
        return true;
    }

    /// <summary>A save of this account waits on this device, and is further than the one in the store.</summary>
    public bool IsMorePutAside(string owner) => Swap.PutAsideFor(owner)?.Int(DBKeys.Level) > prefs.GetInt(DBKeys.Level);

    /// <summary>Under which <see cref="SaveSwap.PutAside"/> keeps the game that the player has not chosen.</summary>
    public static string OtherGameOf(string owner) => $"{owner} other";

    /// <summary>
    /// Makes the cloud's copy a new account's, and only then lays the same ready here. False, and the progress stays, when it can't.
    /// </summary>
    /// <param name="before">Whatever else the cloud is to forget.</param>
    public async Task<bool> ResetMyUserData(Func<Task<bool>> before)
    {
        if (PlayerId is not { } id || isDeleting) return false;
        isDeleting = true;
        try
        {
            if (!await before()) return false;
            var copy = new Fields(UserData.GetDefaultValues()) { [SaveHistory.Mark] = SaveHistory.NewGame() };
            if (await cloud.DeletePlayer(Write.Set(DocumentPaths.GetSavaUserDataDetails(id), copy)) != CloudStatus.Done) return false;
            BeginAnew();
            return true;
        }
        finally
        {
            isDeleting = false;
        }
    }

    /// <summary>Lays a new player's save ready: what the store has is deleted.</summary>
    public void BeginAnew() => Swap.LayReady(UserData.GetDefaultValues(), wipes: true);

    /// <summary>The store belongs to no player and no team any more.</summary>
    public void LogoutKeyChange() => prefs.InOneWrite(() =>
    {
        prefs.SetInt(TeamChatModuleCommonStringKeys.IsLoggedIn, 0);
        prefs.DeleteKey(DBKeys.UserUniqueIDForDataSave);
        prefs.DeleteKey(TeamChatModuleCommonStringKeys.CurrentUser_TeamID);
    });

    /// <summary>The store has been signed in under another id: nothing is agreed with that one yet.</summary>
    public void ForgetLastSync() => History.Forget();

    /// <summary>The store belongs to this player from now on.</summary>
    public void Sign(Fields marks) => prefs.InOneWrite(() =>
    {
        foreach (var (key, value) in marks)
        {
            if (value is int number) prefs.SetInt(key, number);
            else prefs.SetString(key, (string)value!);
        }
    });

    private static bool IsPlayed(Fields save) => SaveJoin.LevelOf(save) > 1;

    private static bool AreSame(Fields one, Fields other) =>
        one.Count == other.Count && one.All(field => Equals(field.Value, other.GetValueOrDefault(field.Key)));

    /// <summary>Its player has levels that this game does not know, and is not yet as far here.</summary>
    private bool IsNewer(Document? copy) => copy is not null && !UserData.IsDamaged(copy)
        && copy.Long(DBKeys.Level) > Math.Max(furthestLevel, prefs.GetInt(DBKeys.Level));

    private Fields SoundPartOf(Document? copy) => copy is null || UserData.IsDamaged(copy) ? [] : UserData.Accept(copy);

    /// <summary>One has something of the player's doing that the other lacks.</summary>
    private bool IsNews(Fields save, Fields other) => UserData.Rows.Any(row => !row.IsRestless && row.Way != JoinWay.Machine
        && (save.GetValueOrDefault(row.Key), other.GetValueOrDefault(row.Key)) is var (one, another)
        && (row.Way == JoinWay.Deeds ? PaidDeeds.IsNews(one, another) : !Equals(one, another)));

    /// <summary>A whole store: what a new account has, who has signed in, and his game.</summary>
    private Fields StoreOf(Fields marks, Fields game)
    {
        var save = UserData.GetDefaultValues();
        foreach (var (key, value) in marks.Concat(game)) save[key] = value;
        return save;
    }

    /// <summary>What a newer version of the game keeps there stays as it is.</summary>
    private Fields CopyOf(Fields save, Document? stored, Fields mark)
    {
        var known = UserData.Rows.Select(row => row.Key).Append(SaveHistory.Mark).ToHashSet();
        var unknown = stored is null || UserData.IsDamaged(stored) ? [] : stored.ToFields().Where(field => !known.Contains(field.Key));
        return new([.. save, .. unknown, new(SaveHistory.Mark, mark)]);
    }

    /// <summary>The account goes on with another game, by what the player has chosen elsewhere. The one that was here is kept.</summary>
    private void TakeWhole(Document stored, Fields copy)
    {
        var (other, aside, save) = (OtherGameOf(prefs.GetString(OwnerKey)), Swap.PutAside, copy);
        // It may be the one that was set aside here, and further than where it was chosen.
        if (Swap.PutAsideFor(other) is { } kept && SaveHistory.CommonOf(kept.Text(SaveHistory.Key), stored) is { } common)
            save = SaveJoin.Join(
                UserData.Rows, UserData.Accept(common) is { Count: > 0 } known ? known : null, UserData.Accept(kept), copy, now());
        var values = new Fields(save) { [SaveHistory.Key] = SaveHistory.Of(SaveHistory.MarkOf(stored), copy) };
        foreach (var row in UserData.Rows) values.TryAdd(row.Key, "");
        // A deleted account is not offered again.
        if (IsPlayed(copy)) aside[other] = new Fields(UserData.GetUserData()) { [SaveHistory.Key] = prefs.GetString(SaveHistory.Key) };
        Swap.LayReady(values, wipes: false, aside);
    }
}

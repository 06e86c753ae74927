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
        var (path, result, isOther, isThere) = (DocumentPaths.GetSavaUserDataDetails(id), SyncResult.Failed, false, false);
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
            local = UserData.GetUserData();
            isOther = SoundPartOf(stored).Count > 0 && History.IsOtherGame(stored);
            isThere = !isOther;
            if (isOther)
            {
                joined = SoundPartOf(stored);
                // What was done here still belongs to the game that was left. This second read also makes the cloud look at the session:
                // what was deleted must not pass for a game chosen elsewhere.
                var left = await change.Read(DocumentPaths.GetGameLeft(id));
                isThere = left is null || (History.IsSameGame(left) && !IsNewer(left));
                if (isThere) Upload(DocumentPaths.GetGameLeft(id), left);
            }
            else joined = Upload(path, stored);
            result = IsNews(joined, local) ? SyncResult.CloudIsAhead : SyncResult.Uploaded;

            Fields Upload(string to, Document? copy)
            {
                var both = JoinWith(copy, History, local);
                if (!AreSame(both, SoundPartOf(copy))) change.Set(to, CopyOf(both, copy, History.Send(copy, local)));
                return both;
            }
        });
        running--;
        if (status != CloudStatus.Done) log.Info($"{id}==> UserData doest not been set in the cloud! :: {status}");
        if (status != CloudStatus.Done || PlayerId != id) return SyncResult.Failed;
        if (result is SyncResult.Failed or SyncResult.CloudIsNewer) return result;
        if (isThere) History.Agree(local);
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
        var (path, pathOfLeft) = (DocumentPaths.GetSavaUserDataDetails(id), DocumentPaths.GetGameLeft(id));
        var (local, mark) = (UserData.GetUserData(), SaveHistory.NewGame());
        var (left, chosen, isHere) = (local, game, AreSame(game, local));
        var history = HistoryOf(Swap.PutAsideFor(OtherGameOf(owner)));
        var (historyOfLeft, isNewer) = ("", false);
        var status = await cloud.Change(async change =>
        {
            var (stored, other) = (await change.Read(path), await change.Read(pathOfLeft));
            if (isHere)
            {
                if (SoundPartOf(stored) is { Count: > 0 } copy)
                {
                    left = copy;
                    historyOfLeft = SaveHistory.Of(SaveHistory.MarkOf(stored), copy);
                    change.Set(pathOfLeft, stored!.ToFields());
                }
                change.Set(path, CopyOf(game, stored, mark));
                // The answer may never come.
                Swap.PutAside = With(new(left) { [SaveHistory.Mark] = mark }, historyOfLeft);
                prefs.Save();
                return;
            }
            // Another device may have changed over already.
            var isBack = history.IsSameGame(stored);
            var copyOfChosen = isBack ? stored : history.IsSameGame(other) ? other : null;
            if (isNewer = IsNewer(copyOfChosen)) return;
            var copyOfLeft = !isBack && !History.IsOtherGame(stored) ? stored : History.IsSameGame(other) ? other : null;
            (chosen, left) = (JoinWith(copyOfChosen, history, game), JoinWith(copyOfLeft, History, local));
            change.Set(path, CopyOf(chosen, copyOfChosen, history.Send(copyOfChosen, game)));
            Swap.PutAside = With(game, history.Text);
            change.Set(pathOfLeft, CopyOf(left, copyOfLeft, History.Send(copyOfLeft, local)));
        });
        if (status != CloudStatus.Done || isNewer) return false;
        if (isHere) prefs.InOneWrite(() =>
        {
            Swap.PutAside = With(left, historyOfLeft);
            prefs.SetString(SaveHistory.Key, SaveHistory.Of(mark, game));
            Sign(marks);
        });
        else
        {
            var leaving = new SaveHistory(prefs, UserData, History.Text);
            leaving.Agree(local);
            history.Agree(chosen);
            var store = new Fields(StoreOf(marks, chosen)) { [SaveHistory.Key] = history.Text };
            Swap.LayReady(store, wipes: true, With(local, leaving.Text), OtherGameOf(owner), UserData.Rows);
        }
        return true;

        Fields With(Fields other, string itsHistory) => new(
        [
            .. Swap.PutAside.Where(one => one.Key != OtherGameOf(owner)),
            new(OtherGameOf(owner), new Fields(other) { [SaveHistory.Key] = itsHistory }),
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
        Swap.LayReady(save, wipes: true, waiting, owners.Leaving, UserData.Rows);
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
            var status = await cloud.DeletePlayer(
                Write.Set(DocumentPaths.GetSavaUserDataDetails(id), copy), Write.Delete(DocumentPaths.GetGameLeft(id)));
            if (status != CloudStatus.Done) return false;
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

    private SaveHistory HistoryOf(Document? kept) => new(prefs, UserData, kept?.Text(SaveHistory.Key) ?? "");

    /// <summary>What a game of this device and its copy in the cloud are together.</summary>
    private Fields JoinWith(Document? stored, SaveHistory history, Fields save)
    {
        if (SoundPartOf(stored) is not { Count: > 0 } copy) return save;
        var common = history.CommonWith(stored!);
        // What can't be read there has not changed.
        foreach (var row in UserData.Rows.Where(row => !row.IsOptional))
            copy.TryAdd(row.Key, (common ?? save).GetValueOrDefault(row.Key));
        return SaveJoin.Join(UserData.Rows, common, save, copy, now());
    }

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
        var (kept, entry) = (Swap.PutAsideFor(other), SaveHistory.Of(SaveHistory.MarkOf(stored), copy));
        // It may be the one that was set aside here.
        if (HistoryOf(kept) is var history && history.IsSameGame(stored))
        {
            save = JoinWith(stored, history, UserData.Accept(kept!));
            history.Agree(copy);
            entry = history.Text;
        }
        var values = new Fields(save) { [SaveHistory.Key] = entry };
        foreach (var row in UserData.Rows) values.TryAdd(row.Key, "");
        // A deleted account is not offered again.
        if (IsPlayed(copy)) aside[other] = new Fields(UserData.GetUserData()) { [SaveHistory.Key] = prefs.GetString(SaveHistory.Key) };
        Swap.LayReady(values, wipes: false, aside, IsPlayed(copy) ? other : "", UserData.Rows);
    }
}

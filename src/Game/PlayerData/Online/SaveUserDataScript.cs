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
    public string? PlayerId =>
        IsOfSession && prefs.GetInt(TeamChatModuleCommonStringKeys.IsLoggedIn) == 1 && !Swap.IsReady ? cloud.PlayerId : null;

    /// <summary>The store is that of the session. Every host counts its players from 1, so their number alone says nothing.</summary>
    public bool IsOfSession => cloud.PlayerId is { } id && prefs.GetString(DBKeys.UserUniqueIDForDataSave) == id
        && SaveOwner.IsAt(cloud.HostName, prefs.GetString(OwnerKey, $"{cloud.HostName} "));

    public bool IsRunning => running > 0;

    // With the one that goes on, as many as a message can carry at their largest.
    private const int MostLeft = 2;
    private const string Chosen = "ChosenGame";

    private SaveHistory History => field ??= new(prefs, UserData);

    private int running;
    private bool isDeleting;
    private string arrived = "";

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
                var left = await change.Read(DocumentPaths.GetGamesLeft(id));
                var copy = CopyIn(left, History);
                isThere = !IsNewer(copy);
                if (isThere) Upload(copy, its => change.Set(DocumentPaths.GetGamesLeft(id), WithLeft(left?.ToFields(), its)));
            }
            else joined = Upload(stored, its => change.Set(path, its));
            result = IsNews(joined, local) ? SyncResult.CloudIsAhead : SyncResult.Uploaded;

            Fields Upload(Document? copy, Action<Fields> set)
            {
                var both = JoinWith(copy, History, local);
                if (!AreSame(both, SoundPartOf(copy))) set(CopyOf(both, copy, History.Send(copy, local)));
                return both;
            }
        });
        running--;
        if (status != CloudStatus.Done) log.Info($"{id}==> UserData doest not been set in the cloud! :: {status}");
        if (status != CloudStatus.Done || PlayerId != id) return SyncResult.Failed;
        if (result is SyncResult.Failed or SyncResult.CloudIsNewer) return result;
        if (isThere) History.Agree(local, stored);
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
        if (isHis) await FetchOthers();
        // Where he has changed over elsewhere, that one comes first.
        if (isHis) return OthersOf(owner).FirstOrDefault() is { } kept
            && !History.IsOtherGame((await cloud.Read(DocumentPaths.GetSavaUserDataDetails(id))).Value)
            ? new(CloudStatus.Done, (UserData.Accept(kept), mine)) : new(CloudStatus.Missing);
        var stored = await cloud.Read(DocumentPaths.GetSavaUserDataDetails(id));
        if (stored.HasFailed || IsNewer(stored.Value)) return new(stored.HasFailed ? stored.Status : CloudStatus.Missing);
        // He has chosen, and only the answer was lost. The next game that is begun here is another.
        if (OthersOf(owner) is var others && others.Find(left => SaveHistory.AreOneGame(left, stored.Value)) is { } lost)
        {
            arrived = lost.Text(Chosen);
            Swap.PutAside = WithOthers(
                owner, others.Select(one => one.With(new(one.ToFields().Where(field => field.Key is not (SaveHistory.Mark or Chosen))))));
            return new(CloudStatus.Missing);
        }
        var its = Swap.PutAsideFor(owner) is { } own ? UserData.Accept(own) : SoundPartOf(stored.Value);
        return IsPlayed(mine) && IsPlayed(its) && IsNews(mine, its) ? new(CloudStatus.Done, (mine, its)) : new(CloudStatus.Missing);

        // The device on which he has left a game may be gone.
        async Task FetchOthers()
        {
            var (known, left) = (OthersOf(owner), await cloud.Read(DocumentPaths.GetGamesLeft(id)));
            var unknown = (left.Value?.Keys ?? []).Except(known.Select(one => HistoryOf(one).NameOfGame).Append(History.NameOfGame))
                .Select(game => new Document("", 0, left.Value![game])).Where(copy => IsPlayed(SoundPartOf(copy)) && !IsNewer(copy))
                .Select(copy => Aside(SoundPartOf(copy), SaveHistory.Of(SaveHistory.MarkOf(copy), SoundPartOf(copy)))).ToList();
            if (unknown.Count > 0) Swap.PutAside = WithOthers(owner, [.. known, .. unknown]);
        }
    }

    /// <summary>
    /// A game of this device takes the place of the account's, which is kept. False, and all stays, when it can't. Another game than the
    /// store's lies ready then.
    /// </summary>
    /// <param name="marks">Says in the store who has signed in.</param>
    /// <param name="isAside">The next of those set aside; else the store's own, which may have changed since he was asked.</param>
    public async Task<bool> TakeOver(string id, string owner, Fields marks, bool isAside)
    {
        var (path, pathOfLeft) = (DocumentPaths.GetSavaUserDataDetails(id), DocumentPaths.GetGamesLeft(id));
        var (local, others, isNewer) = (UserData.GetUserData(), OthersOf(owner), false);
        if (!isAside) return await Establish();
        if (others is not [var next, ..]) return false;
        var (game, history) = (UserData.Accept(next), HistoryOf(next));
        var chosen = game;
        var status = await cloud.Change(async change =>
        {
            var (stored, left) = (await change.Read(path), await change.Read(pathOfLeft));
            // Another device may have changed over already, to this one or a third.
            var (isBack, isThird) = (history.IsSameGame(stored), History.IsOtherGame(stored));
            var copyOfChosen = isBack ? stored : CopyIn(left, history);
            var copyOfLocal = isBack || isThird ? CopyIn(left, History) : stored;
            if (isNewer = IsNewer(copyOfChosen) || IsNewer(copyOfLocal)) return;
            chosen = JoinWith(copyOfChosen, history, game);
            change.Set(path, CopyOf(chosen, copyOfChosen, history.Send(copyOfChosen, game)));
            Swap.PutAside = WithOthers(owner, [Aside(game, history.Text), .. others.Skip(1)]);
            var its = CopyOf(JoinWith(copyOfLocal, History, local), copyOfLocal, History.Send(copyOfLocal, local));
            var rest = left?.ToFields() ?? [];
            rest.Remove(history.NameOfGame);
            change.Set(pathOfLeft, WithLeft(isThird && !isBack ? WithLeft(rest, stored!.ToFields()) : rest, its));
        });
        if (status != CloudStatus.Done || isNewer) return false;
        var leaving = new SaveHistory(prefs, UserData, History.Text);
        leaving.Agree(local);
        history.Agree(chosen);
        LayReady(new(StoreOf(marks, chosen)) { [SaveHistory.Key] = history.Text }, wipes: true, owner, others.Skip(1), leaving.Text);
        return true;

        // The device's own game, to which nobody has signed in, becomes the account's.
        async Task<bool> Establish()
        {
            var (mark, known) = (SaveHistory.NewGame(), (Document?)null);
            var done = await cloud.Change(async change =>
            {
                var (stored, left) = (await change.Read(path), await change.Read(pathOfLeft));
                change.Set(path, CopyOf(local, stored, mark));
                if (SoundPartOf(stored) is not { Count: > 0 } copy) return;
                if (SaveHistory.NameOfGameIn(stored) != "") change.Set(pathOfLeft, WithLeft(left?.ToFields(), stored!.ToFields()));
                known = Aside(copy, SaveHistory.Of(SaveHistory.MarkOf(stored), copy));
                // The answer may never come.
                Fields choice = new(known.ToFields()) { [SaveHistory.Mark] = mark, [Chosen] = SaveHistory.Of(mark, local) };
                Swap.PutAside = WithOthers(owner, [.. others, known.With(choice)]);
                prefs.Save();
            });
            if (done != CloudStatus.Done) return false;
            prefs.InOneWrite(() =>
            {
                if (known is not null) Swap.PutAside = WithOthers(owner, [.. others, known]);
                prefs.SetString(SaveHistory.Key, SaveHistory.Of(mark, local));
                Sign(marks);
            });
            return true;
        }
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
        var (copy, own, left) = (SoundPartOf(stored.Value), Swap.PutAsideFor(owners.Coming), UserData.GetUserData());
        var save = StoreOf(marks, own is null ? copy : UserData.Accept(own));
        save[SaveHistory.Key] = own?.Text(SaveHistory.Key) ?? SaveHistory.Of(SaveHistory.MarkOf(stored.Value), copy);

        var isOther = owners.Leaving == OtherGameOf(owners.Coming);
        // What was synced at another server is still unknown at this one.
        var waiting = !isOther ? Swap.PutAside : WithOthers(
            owners.Coming, OthersOf(owners.Coming).Where(one => !IsAllIn(one, stored.Value)).Append(Aside(left, History.Text)));
        waiting.Remove(owners.Coming);
        // Also what he played here before he deleted his data.
        foreach (var gone in waiting.Keys.Where(owner => SaveOwner.IsDeleted(owner, owners.Coming)).ToList()) waiting.Remove(gone);
        if (!isOther && owners.Leaving != "" && IsNews(left, History.LastCommon)) waiting[owners.Leaving] = Aside(left, History.Text).Body;
        Swap.LayReady(save, wipes: true, waiting, isOther ? waiting.Keys.Last() : owners.Leaving, UserData.Rows);
        return true;
    }

    /// <summary>A save of this account waits on this device, and is further than the one in the store.</summary>
    public bool IsMorePutAside(string owner) => Swap.PutAsideFor(owner)?.Int(DBKeys.Level) > prefs.GetInt(DBKeys.Level);

    /// <summary>
    /// Under which <see cref="SaveSwap.PutAside"/> keeps the game that the player has not chosen. Of several, it is the one that has waited
    /// longest, and the next to be offered.
    /// </summary>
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
                Write.Set(DocumentPaths.GetSavaUserDataDetails(id), copy), Write.Delete(DocumentPaths.GetGamesLeft(id)));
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

    /// <summary>
    /// The store has been signed in under another id: nothing is agreed with that one yet, but for a choice that has arrived there without
    /// an answer.
    /// </summary>
    public void ForgetLastSync()
    {
        if (arrived == "") History.Forget();
        else prefs.SetString(SaveHistory.Key, arrived);
        arrived = "";
    }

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

    private static string KeyOfOther(string owner, int index) => index == 0 ? OtherGameOf(owner) : $"{OtherGameOf(owner)} {index + 1}";

    private static Document Aside(Fields save, string history) => new("", 0, new Fields(save) { [SaveHistory.Key] = history }.ToJson());

    /// <summary>The account's games that are set aside here.</summary>
    private List<Document> OthersOf(string owner) =>
        [.. Swap.PutAside.Keys.Where(key => IsOtherOf(owner, key)).Select(Swap.PutAsideFor).OfType<Document>()];

    /// <summary>All that is put aside, with these as the account's games. Of two states of one game, the later goes on.</summary>
    private Fields WithOthers(string owner, IEnumerable<Document> others) => new(
    [
        .. Swap.PutAside.Where(one => !IsOtherOf(owner, one.Key)),
        .. others.Reverse().DistinctBy(one => HistoryOf(one).NameOfGame is { Length: > 0 } name ? name : (object)one).Reverse()
            .Select((one, index) => KeyValuePair.Create(KeyOfOther(owner, index), (object?)one.Body)),
    ]);

    private static bool IsOtherOf(string owner, string key) => key.StartsWith(OtherGameOf(owner), StringComparison.Ordinal);

    /// <summary>Another game of the account. The store's is kept as the last of the others.</summary>
    private void LayReady(Fields values, bool wipes, string owner, IEnumerable<Document> others, string history)
    {
        var aside = WithOthers(owner, [.. others, Aside(UserData.GetUserData(), history)]);
        Swap.LayReady(values, wipes, aside, aside.Last().Key, UserData.Rows);
    }

    /// <summary>The cloud's copy of a game that the account has left.</summary>
    private static Document? CopyIn(Document? left, SaveHistory history) =>
        history.NameOfGame is { Length: > 0 } game && left?.Has(game) == true ? new("", 0, left[game]) : null;

    private static Fields WithLeft(Fields? left, Fields copy)
    {
        var game = SaveHistory.NameOfGameIn(new("", 0, copy.ToJson()));
        return new([.. (left ?? []).Where(one => one.Key != game).TakeLast(MostLeft - 1), new(game, copy)]);
    }

    /// <summary>It was set aside for a choice that never reached the cloud, where it still goes on.</summary>
    private bool IsAllIn(Document kept, Document? copy) =>
        HistoryOf(kept) is var history && history.IsSameGame(copy) && !IsNews(UserData.Accept(kept), history.LastCommon);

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
        var owner = prefs.GetString(OwnerKey);
        var (others, save, entry) = (OthersOf(owner), copy, SaveHistory.Of(SaveHistory.MarkOf(stored), copy));
        // It may be one that was set aside here.
        if (others.Find(one => HistoryOf(one).IsSameGame(stored)) is { } kept)
        {
            var history = HistoryOf(kept);
            save = JoinWith(stored, history, UserData.Accept(kept));
            history.Agree(copy);
            entry = history.Text;
            others.Remove(kept);
        }
        var values = new Fields(save) { [SaveHistory.Key] = entry };
        foreach (var row in UserData.Rows) values.TryAdd(row.Key, "");
        // A deleted account is not offered again.
        if (IsPlayed(copy)) LayReady(values, wipes: false, owner, others, History.Text);
        else Swap.LayReady(values, wipes: false);
    }
}

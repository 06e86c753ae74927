using System.Text.Json;
using Dornapel.Game.Foundation;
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

    public bool IsRunning => turns.IsUnderWay;

    // With the one that goes on, as many as a message can carry at their largest.
    private const int MostLeft = 2;

    private SaveHistory History => field ??= new(prefs, UserData);

    private string Owner => prefs.GetString(OwnerKey);

    private string Account => $"{cloud.HostName} {cloud.PlayerId}";

    /// <summary>The games that were left on this device, each until its owner syncs here.</summary>
    private List<HeldGame> Drawer =>
        [.. Swap.PutAside.Select(one => HeldGame.Parse(one.Key, new("", 0, (JsonElement)one.Value!), prefs, UserData))];

    private readonly WorkInTurn turns = new();

    /// <summary>Brings the cloud's games and this device's together.</summary>
    /// <param name="restores">
    /// Asked when the cloud has what this device lacks. True lays it ready to be swapped in: the game must start anew.
    /// </param>
    public Task<SyncResult> DataSyncNew(Func<bool>? restores = null) => InTurn(async () =>
    {
        if (PlayerId is not { } id || await Send(id, Owner, withStore: true) is not { } found) return SyncResult.Failed;
        if (found.IsNewer) return SyncResult.CloudIsNewer;
        var copy = found.Copies[found.Playing];
        var isOther = found.Playing != History.Name;
        var save = SoundPartOf(copy);
        if (!isOther && !IsNews(save, found.Local)) return SyncResult.Uploaded;
        if (restores?.Invoke() != true) return SyncResult.CloudIsAhead;
        if (!isOther) Swap.LayReady(UserData.Rows, common: found.Local, copy: new(save) { [SaveMark.Key] = SaveMark.In(copy).ToFields() });
        else LayReady(UserData.Rows.ToDictionary(row => row.Key, _ => (object?)""), copy, wipes: false);
        return SyncResult.CloudIsAhead;
    });

    /// <summary>
    /// Two games between which who signs in has to choose: the store's, which is nobody's yet, and the account's; or another one of the
    /// account's, and the store's. Missing: there is nothing to choose.
    /// </summary>
    /// <param name="isHis">The store's game belongs to the account.</param>
    public Task<Answer<(NamedSave Device, NamedSave Account)>> FindTwoGames(string id, string owner, bool isHis) => InTurn(async () =>
    {
        History.TurnTo(Account);
        if (await Send(id, owner, withStore: isHis) is not { } found) return new(CloudStatus.Failed);
        NamedSave mine = new(History.Name, UserData.GetUserData());
        var others = found.Copies.Where(one => !IsNewer(one.Value)).Select(one => new NamedSave(one.Key, SoundPartOf(one.Value)))
            .Where(one => one.Name != mine.Name && IsPlayed(one.Save)).ToList();
        NamedSave? other = null;
        // Where he has changed over on another device, the next sync follows him. Of several others, each has its turn.
        if (isHis && found.Playing == mine.Name)
            other = others.OrderBy(one => string.CompareOrdinal(one.Name, mine.Name) < 0).ThenBy(one => one.Name, StringComparer.Ordinal)
                .FirstOrDefault();
        // Where the cloud knows the game, he has chosen already, and only the answer was lost.
        if (!isHis && !found.Copies.ContainsKey(mine.Name) && IsPlayed(mine.Save))
            other = others.Find(one => one.Name == found.Playing && IsNews(mine.Save, one.Save));
        if (other is null) return new(CloudStatus.Missing);
        return new Answer<(NamedSave, NamedSave)>(CloudStatus.Done, isHis ? (other, mine) : (mine, other));
    });

    /// <summary>The account goes on with this one of its games, or with the store's. The store follows with the next sync.</summary>
    public Task<bool> Choose(string id, string owner, string game) =>
        InTurn(async () => await Send(id, owner, withStore: true, game) is { IsNewer: false });

    /// <summary>
    /// Lays ready another player's save, or a new account's when he has none. What the one before him has not synced can't go to the cloud
    /// without his session: it waits on this device until he signs in here again.
    /// </summary>
    /// <param name="marks">Says in the new store who has signed in.</param>
    public Task<SyncResult> MoveTo(string id, string owner, Fields marks) => InTurn(async () =>
    {
        if (await Send(id, owner, withStore: false) is not { } found) return SyncResult.Failed;
        if (found.IsNewer) return SyncResult.CloudIsNewer;
        LayReady(UserData.GetDefaultValues().Concat(marks), found.Copies.GetValueOrDefault(found.Playing), wipes: true);
        return SyncResult.CloudIsAhead;
    });

    /// <summary>
    /// Makes the cloud's copy a new account's, and only then lays the same ready here. False, and the progress stays, when it can't.
    /// </summary>
    /// <param name="before">Whatever else the cloud is to forget.</param>
    public Task<bool> ResetMyUserData(Func<Task<bool>> before) => InTurn(async () =>
    {
        if (PlayerId is not { } id || !await before()) return false;
        var copy = new Fields(UserData.GetDefaultValues()) { [SaveMark.Key] = SaveMark.New(SaveHistory.NewId()) };
        Write[] writes = [Write.Set(DocumentPaths.GetSavaUserDataDetails(id), copy), Write.Delete(DocumentPaths.GetGamesLeft(id))];
        var status = await cloud.DeletePlayer(writes);
        // An older server knows no place for the others.
        if (status == CloudStatus.Refused && cloud.PlayerId == id) status = await cloud.DeletePlayer(writes[0]);
        if (status != CloudStatus.Done) return false;
        BeginAnew();
        return true;
    });

    /// <summary>Lays a new player's save ready. All that the last one has here is deleted, also what was set aside.</summary>
    public void BeginAnew()
    {
        var others = Drawer.Where(game => !SaveOwner.IsSameAccount(game.Owner, Owner));
        Swap.LayReady(UserData.GetDefaultValues(), wipes: true, HeldGame.ToFields(others), "", []);
    }

    /// <summary>The store belongs to no player and no team any more.</summary>
    public void LogoutKeyChange() => prefs.InOneWrite(() =>
    {
        prefs.SetInt(TeamChatModuleCommonStringKeys.IsLoggedIn, 0);
        prefs.DeleteKey(DBKeys.UserUniqueIDForDataSave);
        prefs.DeleteKey(TeamChatModuleCommonStringKeys.CurrentUser_TeamID);
    });

    /// <summary>The store belongs to this player from now on.</summary>
    public void Sign(Fields marks) => prefs.InOneWrite(() =>
    {
        foreach (var (key, value) in marks)
        {
            if (value is int number) prefs.SetInt(key, number);
            else prefs.SetString(key, (string)value!);
        }
    });

    private Task<T> InTurn<T>(Func<Task<T>> work) => turns.Run(work);

    /// <summary>
    /// The one way to the cloud. Each game that this device holds of an account joins the copy of its own name, and one of them goes on.
    /// That may be said twice, late, and by two devices: so an answer that was lost needs no care.
    /// </summary>
    /// <param name="withStore">The store's game is the account's, or is to be.</param>
    /// <param name="chosen">The name of the game that goes on. Null: the one that does.</param>
    /// <param name="room">How many others the cloud may keep.</param>
    private async Task<Found?> Send(string id, string owner, bool withStore, string? chosen = null, int room = MostLeft)
    {
        var path = DocumentPaths.GetSavaUserDataDetails(id);
        var pathOfLeft = DocumentPaths.GetGamesLeft(id);
        Found? found = null;
        List<HeldGame> arrived = [];
        var status = await cloud.Change(async change =>
        {
            var stored = await change.Read(path);
            var current = NamedCopy(stored, withStore);
            var playing = SaveMark.In(current).Game;
            // Most syncs are of the game that goes on, and need no other.
            var needsOthers = room > 0 && (PlayerId != id || (withStore && History.Name != playing)
                || Drawer.Exists(game => IsHis(game) && game.History.Name != playing));
            var left = needsOthers ? await change.Read(pathOfLeft) : null;
            var drawer = Drawer;
            var local = UserData.GetUserData();
            if (IsNewer(stored))
            {
                found = new("", [], local, IsNewer: true);
                return;
            }
            var held = drawer.FindAll(IsHis);
            if (withStore) held.Add(new("", owner, local, History));
            OrderedDictionary<string, Document> copies = [];
            if (current is not null) copies[playing] = current;
            foreach (var name in left?.Keys ?? []) copies.TryAdd(name, new("", 0, left![name]));
            foreach (var game in held) Join(game, copies, playing);

            if (current is null && held is [.., var last]) playing = last.History.Name;
            if (chosen is not null && copies.ContainsKey(chosen)) playing = chosen;
            // None is pushed out for another: what finds no room waits here.
            var others = copies.Where(one => one.Key != playing).OrderBy(one => left?.Has(one.Key) != true).ToList();
            var waiting = others.Skip(room).ToDictionary();
            arrived = held.FindAll(game => !waiting.ContainsKey(game.History.Name) && !IsNewer(copies[game.History.Name]));
            drawer.AddRange(waiting.Where(one => !held.Exists(game => game.History.Name == one.Key))
                .Select(one => new HeldGame(SaveHistory.NewId(), owner, SoundPartOf(one.Value), HistoryOf(one.Value))));
            if (drawer.Count > 0)
            {
                Swap.PutAside = HeldGame.ToFields(drawer);
                prefs.Save();
            }
            if (copies.GetValueOrDefault(playing) is { } goesOn && goesOn != stored) change.Set(path, goesOn.ToFields());
            Fields kept = new(others.Take(room).Select(one => KeyValuePair.Create(one.Key, (object?)one.Value.Body)));
            if (!JsonElement.DeepEquals(kept.ToJson(), left?.Body ?? new Fields().ToJson())) change.Set(pathOfLeft, kept);
            found = new(playing, copies, local);
        });
        // An older server knows no place for the others.
        if (status == CloudStatus.Refused && room > 0 && cloud.PlayerId == id) return await Send(id, owner, withStore, chosen, room: 0);
        if (status != CloudStatus.Done) log.Info($"{id}==> UserData doest not been set in the cloud! :: {status}");
        if (status != CloudStatus.Done || found is null) return null;
        prefs.InOneWrite(() =>
        {
            if (Drawer is { Count: > 0 } drawer) Swap.PutAside = HeldGame.ToFields(drawer.Where(game =>
                !SaveOwner.IsDeleted(game.Owner, owner) && !arrived.Exists(one => one.Key == game.Key)));
            if (!arrived.Exists(game => game.History == History)) return;
            var copy = found.Copies[History.Name];
            History.Agree(found.Local, copy, isWhole: !IsNews(SoundPartOf(copy), found.Local));
        });
        return found;

        bool IsHis(HeldGame game) => SaveOwner.IsSameAccount(game.Owner, owner) && !SaveOwner.IsDeleted(game.Owner, owner);
    }

    /// <summary>A game of this device goes into the copy of its name, if that is not of a newer version.</summary>
    private void Join(HeldGame game, OrderedDictionary<string, Document> copies, string playing)
    {
        game.History.TurnTo(Account);
        // What nobody has played yet is no game of its own, nor what is the same in all.
        if (!copies.ContainsKey(game.History.Name) && copies.TryGetValue(playing, out var current) && SoundPartOf(current) is var its
            && (!IsPlayed(its) ? its : !IsPlayed(game.Save) || !IsNews(game.Save, its) ? game.Save : null) is { } fresh)
            game.History.Become(playing, fresh, IsPlayed(game.Save));
        var copy = copies.GetValueOrDefault(game.History.Name);
        if (IsNewer(copy)) return;
        game.History.NoteChanges(copy, game.Save);
        var both = JoinWith(copy, game.History, game.Save);
        if (!AreSame(both, SoundPartOf(copy)))
            copies[game.History.Name] = new("", 0, CopyOf(both, copy, game.History.Send(copy, game.Save)).ToJson());
    }

    /// <summary>The cloud's copy. A game has a name: one from before there were any is given one.</summary>
    private Document? NamedCopy(Document? stored, bool isStores)
    {
        if (stored is null) return null;
        var name = SaveMark.In(stored).Game;
        if (isStores) History.NameAfter(name);
        if (name != "") return stored;
        var mark = SaveMark.New(isStores ? History.Name : SaveHistory.NewId());
        return stored.With(new(stored.ToFields()) { [SaveMark.Key] = mark });
    }

    /// <summary>Another game takes the store's place. This one is kept, with what happens in it until then.</summary>
    /// <param name="values">What the store has beside the game.</param>
    private void LayReady(IEnumerable<KeyValuePair<string, object?>> values, Document? copy, bool wipes)
    {
        var save = new Fields();
        foreach (var (key, value) in values.Concat(SoundPartOf(copy))) save[key] = value;
        save[SaveHistory.Key] = copy is null ? "" : HistoryOf(copy).Text;
        // Should it hold too many, those that the cloud has are the first to go.
        var drawer = Drawer.OrderBy(game => IsNews(game.Save, game.History.LastCommon)).ToList();
        drawer.Add(new(SaveHistory.NewId(), Owner, UserData.GetUserData(), new(prefs, UserData, History.Text)));
        Swap.LayReady(save, wipes, HeldGame.ToFields(drawer), drawer[^1].Key, UserData.Rows);
    }

    private SaveHistory HistoryOf(Document copy) => new(prefs, UserData, History.Of(copy, SoundPartOf(copy), Account));

    private static bool IsPlayed(Fields save) => SaveJoin.LevelOf(save) > 1;

    private static bool AreSame(Fields one, Fields other) =>
        one.Count == other.Count && one.All(field => Equals(field.Value, other.GetValueOrDefault(field.Key)));

    /// <summary>Its player has levels that this game does not know, and is not yet as far here.</summary>
    private bool IsNewer(Document? copy) => copy is not null && !UserData.IsDamaged(copy)
        && copy.Long(DBKeys.Level) > Math.Max(furthestLevel, prefs.GetInt(DBKeys.Level));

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

    /// <summary>What a newer version of the game keeps there stays as it is.</summary>
    private Fields CopyOf(Fields save, Document? stored, Fields mark)
    {
        var known = UserData.Rows.Select(row => row.Key).Append(SaveMark.Key).ToHashSet();
        var unknown = stored?.ToFields().Where(field => !known.Contains(field.Key)) ?? [];
        return new([.. save, .. unknown, new(SaveMark.Key, mark)]);
    }

    /// <param name="Playing">The name of the game that goes on.</param>
    /// <param name="Copies">All of the account's games, by their names.</param>
    /// <param name="Local">The store's, as it was sent.</param>
    /// <param name="IsNewer">The account's game goes on in a newer version. Nothing was sent.</param>
    private sealed record Found(string Playing, OrderedDictionary<string, Document> Copies, Fields Local, bool IsNewer = false);
}

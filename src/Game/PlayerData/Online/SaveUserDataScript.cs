using System.Text.Json;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Syncs the player's save with its copy in the cloud. An upload never simply overwrites the copy: in one transaction, it reads the copy,
/// joins it with the save (<see cref="SaveJoin"/>) and writes the result. So progress on other devices is never lost, even if a sync is
/// interrupted or runs twice.
/// </summary>
/// <param name="furthestLevel">The level that follows this version's last one.</param>
/// <param name="now">Returns the server's time. Null while it is not known.</param>
public sealed class SaveUserDataScript(SPrefs prefs, Cloud cloud, Log log, int furthestLevel, Func<DateTime?> now)
{
    /// <summary>The key for the host and the account that last signed in on this device.</summary>
    public const string OwnerKey = "AccountOfSave";

    public UserData UserData { get; } = new(prefs);

    public SaveSwap Swap { get; } = new(prefs);

    /// <summary>
    /// The id of the signed-in player whose progress is on this device. Null if there is none, or if another save is about to replace it.
    /// </summary>
    public string? PlayerId =>
        IsOfSession && prefs.GetInt(TeamChatModuleCommonStringKeys.IsLoggedIn) == 1 && !Swap.IsReady ? cloud.PlayerId : null;

    /// <summary>
    /// Whether the data on this device belongs to the signed-in player. Every host counts its players from 1, so the id alone is not
    /// enough. A save without an owner counts as this host's.
    /// </summary>
    public bool IsOfSession => cloud.PlayerId is { } id && prefs.GetString(DBKeys.UserUniqueIDForDataSave) == id && IsOfHost;

    /// <summary>Whether the owner of the data on this device has their account at the current host.</summary>
    public bool IsOfHost => SaveOwner.IsAt(cloud.HostName, prefs.GetString(OwnerKey, $"{cloud.HostName} "));

    public bool IsRunning => turns.IsUnderWay;

    // The number of other saved games that the cloud keeps. They have to fit into one call to the server, together with the current one.
    private const int MaxOtherGames = 2;

    private SaveHistory History => field ??= new(prefs, UserData);

    private string Owner => prefs.GetString(OwnerKey);

    /// <summary>
    /// The account, as the save's history calls it. All folders on this device share one history, so that it knows the saves in each.
    /// </summary>
    private string HostAndPlayer => $"{cloud.SharedHostName} {cloud.PlayerId}";

    /// <summary>The account in the current folder only. The same as <see cref="HostAndPlayer"/> at a server.</summary>
    private string FolderAndPlayer => $"{cloud.HostName} {cloud.PlayerId}";

    /// <summary>The saved games that were put aside on this device, until their owners sync here.</summary>
    private List<SavedGame> GamesAside =>
        [.. Swap.PutAside.Select(one => SavedGame.Parse(one.Key, new(Path: "", Version: 0, (JsonElement)one.Value!), prefs, UserData))];

    private readonly TaskQueue turns = new();

    /// <summary>Syncs this device's saved games with the cloud's.</summary>
    /// <param name="restores">
    /// Called when the cloud has something that this device lacks. If it returns true, the cloud's save is prepared, and the game must
    /// restart to swap it in.
    /// </param>
    public Task<SyncResult> DataSyncNew(Func<bool>? restores = null) => InTurn(async () =>
    {
        if (PlayerId is not { } id || await Send(id, Owner, withLocalGame: true) is not { } found) return SyncResult.Failed;
        if (found.IsFromNewerVersion) return SyncResult.NeedsNewerVersion;
        var copy = found.Copies[found.CurrentGame];
        var isSameGame = found.CurrentGame == History.Name;
        var save = ValidPartOf(copy);
        if (isSameGame && !IsNews(save, found.Local)) return SyncResult.Uploaded;
        if (restores?.Invoke() != true) return SyncResult.CloudIsAhead;
        if (isSameGame)
        {
            Swap.Prepare(UserData.Rows, common: found.Local, copy: new(save) { [SaveMark.Key] = SaveMark.In(copy).ToFields() });
        }
        else
        {
            // An empty text deletes its key. So nothing of this device's game stays where the other one has no value.
            var emptyTexts = UserData.Rows.ToDictionary(row => row.Key, _ => (object?)"");
            Prepare(emptyTexts, copy, wipes: false);
        }
        return SyncResult.CloudIsAhead;
    });

    /// <summary>
    /// Finds the two saved games between which the player has to choose when signing in. <c>Account</c> is the account's current game.
    /// <c>Device</c> is this device's game or, if that is the current one already, another game of the account. The status is Missing if
    /// there is nothing to choose.
    /// </summary>
    /// <param name="isOfAccount">Whether this device's game already belongs to the account.</param>
    public Task<Answer<(NamedSave Device, NamedSave Account)>> FindTwoGames(string id, string owner, bool isOfAccount) => InTurn(async () =>
    {
        History.TurnTo(HostAndPlayer, FolderAndPlayer);
        if (await Send(id, owner, withLocalGame: isOfAccount) is not { } found) return new(CloudStatus.Failed);
        NamedSave mine = new(History.Name, UserData.GetUserData());
        var others = found.Copies.Where(one => !IsFromNewerVersion(one.Value)).Select(one => new NamedSave(one.Key, ValidPartOf(one.Value)))
            .Where(one => one.Name != mine.Name && IsPlayed(one.Save)).ToList();
        NamedSave? other = null;
        // If the player has switched games on another device, nothing is offered, because the next sync switches this device too.
        if (isOfAccount && found.CurrentGame == mine.Name)
        {
            // Each sign-in offers the next game in the order of names, so that the player can get to all of them.
            var byName = others.OrderBy(one => one.Name, StringComparer.Ordinal).ToList();
            var next = byName.Find(one => string.CompareOrdinal(one.Name, mine.Name) > 0);
            other = next ?? byName.FirstOrDefault();
        }
        // If the cloud already has this game, it was chosen before, and only the answer was lost. Then nothing is left to choose.
        if (!isOfAccount && !found.Copies.ContainsKey(mine.Name) && IsPlayed(mine.Save))
            other = others.Find(one => one.Name == found.CurrentGame && IsNews(mine.Save, one.Save));
        if (other is null) return new(CloudStatus.Missing);
        return new Answer<(NamedSave Device, NamedSave Account)>(
            CloudStatus.Done, isOfAccount ? (Device: other, Account: mine) : (Device: mine, Account: other));
    });

    /// <summary>Makes one of the games the account's current one. This device switches to it with the next sync.</summary>
    public Task<bool> Choose(string id, string owner, string game) =>
        InTurn(async () => await Send(id, owner, withLocalGame: true, game) is { IsFromNewerVersion: false });

    /// <summary>
    /// Prepares the save of another player, or a new one if they have none. Only the previous player's own session can upload their
    /// unsynced progress, so it waits on this device until they sign in here again.
    /// </summary>
    /// <param name="marks">Entries that identify the new player.</param>
    public Task<SyncResult> MoveTo(string id, string owner, Fields marks) => InTurn(async () =>
    {
        if (await Send(id, owner, withLocalGame: false) is not { } found) return SyncResult.Failed;
        if (found.IsFromNewerVersion) return SyncResult.NeedsNewerVersion;
        Prepare(UserData.GetDefaultValues().Concat(marks), found.Copies.GetValueOrDefault(found.CurrentGame), wipes: true);
        return SyncResult.CloudIsAhead;
    });

    /// <summary>
    /// Resets the cloud's copy to the save of a new account, and only then prepares such a save here. On failure, returns false and keeps
    /// the player's progress.
    /// </summary>
    /// <param name="before">Deletes everything else that the cloud has of the player.</param>
    public Task<bool> ResetMyUserData(Func<Task<bool>> before) => InTurn(async () =>
    {
        if (PlayerId is not { } id || !await before()) return false;
        var copy = new Fields(UserData.GetDefaultValues()) { [SaveMark.Key] = SaveMark.New(SaveHistory.NewId()) };
        Write[] writes = [Write.Set(DocumentPaths.GetSavaUserDataDetails(id), copy), Write.Delete(DocumentPaths.GetOtherSaves(id))];
        var status = await cloud.DeletePlayer(writes);
        // Older servers have no place for other saved games.
        if (status == CloudStatus.Refused && cloud.PlayerId == id) status = await cloud.DeletePlayer(writes[0]);
        if (status != CloudStatus.Done) return false;
        BeginAnew();
        return true;
    });

    /// <summary>
    /// Prepares a new player's save. Everything that this account has on the device is deleted, including games put aside.
    /// </summary>
    public void BeginAnew()
    {
        var others = GamesAside.Where(game => !SaveOwner.IsSameAccount(game.Owner, Owner));
        Swap.Prepare(UserData.GetDefaultValues(), wipes: true, SavedGame.ToFields(others), leaving: "", rows: []);
    }

    /// <summary>Makes this device forget who is signed in, and their team.</summary>
    public void LogoutKeyChange() => prefs.InOneWrite(() =>
    {
        prefs.SetInt(TeamChatModuleCommonStringKeys.IsLoggedIn, 0);
        prefs.DeleteKey(DBKeys.UserUniqueIDForDataSave);
        prefs.DeleteKey(TeamChatModuleCommonStringKeys.CurrentUser_TeamID);
    });

    /// <summary>Stores the entries that identify the player whose progress is on this device.</summary>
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
    /// Joins this device's saved games of the account with the cloud's copies of the same names, and makes one of them the current game.
    /// Every exchange with the cloud, except a reset, goes through here. Sending the same games again changes nothing, so a lost answer
    /// needs no special care.
    /// </summary>
    /// <param name="withLocalGame">Whether to send this device's current game, because it belongs to the account or is about to.</param>
    /// <param name="chosen">The name of the new current game. Null keeps the current one.</param>
    /// <param name="room">The number of other games that the cloud may keep.</param>
    private async Task<Found?> Send(string id, string owner, bool withLocalGame, string? chosen = null, int room = MaxOtherGames)
    {
        var path = DocumentPaths.GetSavaUserDataDetails(id);
        var pathOfOthers = DocumentPaths.GetOtherSaves(id);
        Found? found = null;
        List<SavedGame> ownGamesInCloud = [];
        // The transaction repeats this function whenever another device has written at the same time.
        //
        // The function also writes to this device, and does so before the commit on purpose: it stores what is being sent (in
        // SaveHistory), and any saved games that the cloud has no room for. If the power fails right after the commit, the device must
        // still know what it has sent, or its changes would count twice. And a game that the cloud has just dropped would exist nowhere
        // else. Repeating these writes, or failing after them, does no harm: the next sync joins everything by name.
        var status = await cloud.Change(async change =>
        {
            var stored = await change.Read(path);
            var current = NamedCopy(stored, withLocalGame);
            var currentName = SaveMark.In(current).Game;
            var isSigningIn = PlayerId != id;
            // Most syncs only concern the current game, and don't need the account's other games.
            var needsOthers = room > 0 && (isSigningIn || (withLocalGame && History.Name != currentName)
                || GamesAside.Exists(game => IsOwn(game) && game.History.Name != currentName));
            var storedOthers = needsOthers ? await change.Read(pathOfOthers) : null;
            var gamesAside = GamesAside;
            var local = UserData.GetUserData();
            if (IsFromNewerVersion(stored))
            {
                found = new(CurrentGame: "", Copies: [], local, IsFromNewerVersion: true);
                return;
            }
            var ownGames = gamesAside.FindAll(IsOwn);
            if (withLocalGame) ownGames.Add(new(Key: "", owner, local, History));
            OrderedDictionary<string, Document> copies = [];
            if (current is not null) copies[currentName] = current;
            foreach (var name in storedOthers?.Keys ?? []) copies.TryAdd(name, new(Path: "", Version: 0, storedOthers![name]));
            foreach (var game in ownGames) Join(game, copies, currentName);

            // Without a current game in the cloud, this device's takes its place. If that isn't sent, a game that was put aside does.
            if (current is null && ownGames is [.., var last]) currentName = last.History.Name;
            if (chosen is not null && copies.ContainsKey(chosen)) currentName = chosen;
            // The other games in the cloud keep their places. Those that don't fit wait on this device.
            var others = copies.Where(one => one.Key != currentName).OrderByDescending(one => storedOthers?.Has(one.Key) == true).ToList();
            var waiting = others.Skip(room).ToDictionary();
            ownGamesInCloud = ownGames.FindAll(
                game => !waiting.ContainsKey(game.History.Name) && !IsFromNewerVersion(copies[game.History.Name]));
            var onlyInCloud = waiting.Where(one => !ownGames.Exists(game => game.History.Name == one.Key));
            gamesAside.AddRange(
                onlyInCloud.Select(one => new SavedGame(SaveHistory.NewId(), owner, ValidPartOf(one.Value), HistoryOf(one.Value))));
            if (gamesAside.Count > 0)
            {
                Swap.PutAside = SavedGame.ToFields(gamesAside);
                prefs.Save();
            }
            if (copies.GetValueOrDefault(currentName) is { } newCurrent && newCurrent != stored) change.Set(path, newCurrent.ToFields());
            Fields kept = new(others.Take(room).Select(one => KeyValuePair.Create(one.Key, (object?)one.Value.Body)));
            if (!JsonElement.DeepEquals(kept.ToJson(), storedOthers?.Body ?? new Fields().ToJson())) change.Set(pathOfOthers, kept);
            found = new(currentName, copies, local);
        });
        // Older servers have no place for other saved games.
        if (status == CloudStatus.Refused && room > 0 && cloud.PlayerId == id) return await Send(id, owner, withLocalGame, chosen, room: 0);
        if (status != CloudStatus.Done) log.Info($"{id}==> UserData doest not been set in the cloud! :: {status}");
        if (status != CloudStatus.Done || found is null) return null;
        prefs.InOneWrite(() =>
        {
            if (GamesAside is { Count: > 0 } gamesAside) Swap.PutAside = SavedGame.ToFields(gamesAside.Where(HasToWait));
            var isLocalGameInCloud = ownGamesInCloud.Exists(game => game.History == History);
            if (!isLocalGameInCloud) return;
            var copy = found.Copies[History.Name];
            History.Agree(found.Local, copy, isWhole: !IsNews(ValidPartOf(copy), found.Local));
        });
        return found;

        bool IsOwn(SavedGame game) => SaveOwner.IsSameAccount(game.Owner, owner) && !SaveOwner.IsDeleted(game.Owner, owner);

        bool HasToWait(SavedGame game) =>
            !SaveOwner.IsDeleted(game.Owner, owner) && !ownGamesInCloud.Exists(one => one.Key == game.Key);
    }

    /// <summary>Joins a game of this device into the copy of the same name, unless the copy needs a newer version of the program.</summary>
    private void Join(SavedGame game, OrderedDictionary<string, Document> copies, string currentName)
    {
        game.History.TurnTo(HostAndPlayer, FolderAndPlayer);
        // This game takes the current one's name, and so is joined with it, if either was never played, or if the current one already has
        // all of this game's progress.
        if (!copies.ContainsKey(game.History.Name) && copies.TryGetValue(currentName, out var current))
        {
            var currentSave = ValidPartOf(current);
            Fields? ancestor = null;
            if (!IsPlayed(currentSave)) ancestor = currentSave;
            else if (!IsPlayed(game.Save) || !IsNews(game.Save, currentSave)) ancestor = game.Save;
            if (ancestor is not null) game.History.Become(currentName, ancestor, IsPlayed(game.Save), FolderAndPlayer);
        }

        var copy = copies.GetValueOrDefault(game.History.Name);
        if (IsFromNewerVersion(copy)) return;
        game.History.CompleteDeeds(copy, game.Save);
        var both = JoinWith(copy, game.History, game.Save);
        if (AreSame(both, ValidPartOf(copy))) return;
        var mark = game.History.StoreSent(copy, game.Save);
        copies[game.History.Name] = new(Path: "", Version: 0, CopyOf(both, copy, mark).ToJson());
    }

    /// <summary>The cloud's copy, with a name. Copies from older versions have no name, and get one here.</summary>
    private Document? NamedCopy(Document? stored, bool withLocalGame)
    {
        if (stored is null) return null;
        var name = SaveMark.In(stored).Game;
        if (withLocalGame) History.NameAfter(name);
        if (name != "") return stored;
        var mark = SaveMark.New(withLocalGame ? History.Name : SaveHistory.NewId());
        return stored.With(new(stored.ToFields()) { [SaveMark.Key] = mark });
    }

    /// <summary>Prepares a copy to replace this device's game, which is put aside with any progress made until the swap.</summary>
    /// <param name="values">Entries for the keys that the copy lacks.</param>
    private void Prepare(IEnumerable<KeyValuePair<string, object?>> values, Document? copy, bool wipes)
    {
        var save = new Fields();
        foreach (var (key, value) in values.Concat(ValidPartOf(copy))) save[key] = value;
        save[SaveHistory.Key] = copy is null ? "" : HistoryOf(copy).Text;
        // Only the last few games of this list are kept, so those that the cloud also has come first.
        var gamesAside = GamesAside.OrderBy(game => IsNews(game.Save, game.History.LastCommon)).ToList();
        gamesAside.Add(new(SaveHistory.NewId(), Owner, UserData.GetUserData(), new(prefs, UserData, History.Text)));
        Swap.Prepare(save, wipes, SavedGame.ToFields(gamesAside), gamesAside[^1].Key, UserData.Rows);
    }

    private SaveHistory HistoryOf(Document copy) => new(prefs, UserData, History.Of(copy, ValidPartOf(copy), HostAndPlayer));

    private static bool IsPlayed(Fields save) => SaveJoin.LevelOf(save) > 1;

    private static bool AreSame(Fields one, Fields other) =>
        one.Count == other.Count && one.All(field => Equals(field.Value, other.GetValueOrDefault(field.Key)));

    /// <summary>Whether the copy is at a level that this version lacks, and that this device hasn't reached either.</summary>
    private bool IsFromNewerVersion(Document? copy) => copy is not null && !UserData.IsDamaged(copy)
        && copy.Long(DBKeys.Level) > Math.Max(furthestLevel, prefs.GetInt(DBKeys.Level));

    /// <summary>Joins a game of this device with its copy in the cloud.</summary>
    private Fields JoinWith(Document? stored, SaveHistory history, Fields save)
    {
        if (ValidPartOf(stored) is not { Count: > 0 } copy) return save;
        var common = history.CommonWith(stored!);
        // Unreadable values in the copy count as unchanged.
        foreach (var row in UserData.Rows.Where(row => !row.IsOptional))
            copy.TryAdd(row.Key, (common ?? save).GetValueOrDefault(row.Key));
        return SaveJoin.Join(UserData.Rows, common, save, copy, now());
    }

    private Fields ValidPartOf(Document? copy) => copy is null || UserData.IsDamaged(copy) ? [] : UserData.Accept(copy);

    /// <summary>Whether a save contains something that the player did and that the other save lacks.</summary>
    private bool IsNews(Fields save, Fields other)
    {
        return UserData.Rows.Any(row => !row.ChangesByItself && row.Way != JoinWay.PerDevice && Differs(row));

        bool Differs(SaveRow row)
        {
            var value = save.GetValueOrDefault(row.Key);
            var otherValue = other.GetValueOrDefault(row.Key);
            return row.Way == JoinWay.Deeds ? PaidDeeds.IsNews(value, otherValue) : !Equals(value, otherValue);
        }
    }

    /// <summary>Builds the new copy. Fields that only a newer version knows stay as they are.</summary>
    private Fields CopyOf(Fields save, Document? stored, Fields mark)
    {
        var known = UserData.Rows.Select(row => row.Key).Append(SaveMark.Key).ToHashSet();
        var unknown = stored?.ToFields().Where(field => !known.Contains(field.Key)) ?? [];
        return new([.. save, .. unknown, new(SaveMark.Key, mark)]);
    }

    /// <param name="CurrentGame">The name of the account's current game.</param>
    /// <param name="Copies">All of the account's saved games, by name.</param>
    /// <param name="Local">This device's current save, as it was sent.</param>
    /// <param name="IsFromNewerVersion">Whether a newer version has stored the current game. Nothing was sent then.</param>
    private sealed record Found(
        string CurrentGame, OrderedDictionary<string, Document> Copies, Fields Local, bool IsFromNewerVersion = false);
}

using System.Text.Json;
using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Replaces the player's save with another at the next start. The new save is first stored beside the old one, and swapped in later, each
/// in one write. So no feature sees half of it or overwrites it with old data, and nothing is lost if the game is killed in between.
/// </summary>
public sealed class SaveSwap(SPrefs prefs)
{
    private const string ReadyKey = "SaveToSwapIn";
    private const string AsideKey = "SavesPutAside";
    private const int MaxPutAside = 8;
    private const string Wipes = "wipes", Values = "values", Rows = "rows", Common = "common", Copy = "copy", Leaving = "leaving";

    // Entries that belong to this device, and stay when its player changes
    private static readonly string[] Volumes = [DBKeys.MusicVolume, DBKeys.SoundVolume];
    private static readonly string[] Texts = ["Language", DBKeys.Country, DBKeys.lastGameVersion, DBKeys.JoinsAfterSignIn, AsideKey];
    private static readonly string[] Switches =
        [.. Enum.GetNames<PlayerSwitch>(), DBKeys.IsShowedLanguagePopup, DBKeys.MultiLagSelect];
    private static readonly string[] Unencrypted =
        [DBKeys.currntLangaugeId, DBKeys.ConsentFormOpenOnce, DBKeys.ConsentStatistics, DBKeys.ConsentPersonalAds];

    /// <summary>Whether a new save waits to replace the current data at the next start.</summary>
    public bool IsReady => prefs.HasKey(ReadyKey);

    /// <summary>Whether this run has started with a swap.</summary>
    public bool HasSwapped { get; private set; }

    /// <summary>Whether the waiting save has reached a higher level than this device.</summary>
    public bool LeadsFurther => ReadyLevel > SaveJoin.LevelOf(prefs.GetInt(DBKeys.Level));

    /// <summary>Whether the waiting save is still at the first level.</summary>
    public bool BeginsAnew => ReadyLevel == 1;

    /// <summary>Whether the waiting save is another game of the same account, which the player has chosen on another device.</summary>
    public bool IsOtherGame
    {
        get
        {
            if (ReadySwap is not { } swap) return false;
            var isSameGame = swap.Has(Copy);
            var isOfAnotherPlayer = swap.Flag(Wipes);
            return !isSameGame && !isOfAnotherPlayer;
        }
    }

    private int? ReadyLevel
    {
        get
        {
            if (ReadySwap is not { } swap) return null;
            var save = AsDocument(swap[swap.Has(Copy) ? Copy : Values]);
            return SaveJoin.LevelOf(save.Long(DBKeys.Level));
        }
    }

    private Document? ReadySwap => prefs.GetString(ReadyKey) is { Length: > 0 } text ? AsDocument(JsonElement.Parse(text)) : null;

    /// <summary>Saved games that were put aside on this device, the oldest first.</summary>
    internal Fields PutAside
    {
        get => new((prefs.GetRecord<OrderedDictionary<string, JsonElement>>(AsideKey) ?? [])
            .Where(one => one.Value.ValueKind == JsonValueKind.Object).Select(one => KeyValuePair.Create(one.Key, (object?)one.Value)));
        set => prefs.SetString(AsideKey, TextOfLatest(value));
    }

    /// <param name="values">The new values by their keys. An empty text deletes its key.</param>
    /// <param name="wipes">Whether everything else is deleted too, except this device's settings.</param>
    /// <param name="putAside">The new value of <see cref="PutAside"/>.</param>
    /// <param name="leaving">
    /// The key of the current save in <paramref name="putAside"/>. The swap updates that entry. Empty if the current save isn't kept.
    /// </param>
    internal void Prepare(Fields values, bool wipes, Fields putAside, string leaving, IEnumerable<SaveRow> rows)
    {
        values[AsideKey] = TextOfLatest(putAside);
        Store(new() { [Wipes] = wipes, [Values] = values, [Leaving] = leaving, [Rows] = TextsOf(rows) });
    }

    public void Prepare(Fields values, bool wipes) => Store(new() { [Wipes] = wipes, [Values] = values });

    /// <summary>Prepares a save from the cloud. Changes on this device until the swap are joined with it.</summary>
    /// <param name="common">This device's save before it was joined into the copy. The swap compares with it to find later changes.</param>
    /// <param name="copy">The cloud's copy, with its <see cref="SaveMark"/>.</param>
    internal void Prepare(IEnumerable<SaveRow> rows, Fields common, Fields copy) => Store(new()
    {
        [Rows] = TextsOf(rows),
        [Common] = common,
        [Copy] = copy,
    });

    /// <param name="begin">Fills an empty store with the data of a new player.</param>
    internal void SwapIn(Action begin)
    {
        if (ReadySwap is not { } swap) return;
        prefs.InOneWrite(() =>
        {
            var rows = RowsOf(swap);
            var oldSave = UserData.Collect(rows, row => row.In(prefs));
            if (swap.Flag(Wipes)) Wipe(begin);
            if (swap.Has(Copy)) Join(swap);
            else Put(swap[Values]);
            // If the old save was put aside, the new values contain it as it was when the swap was prepared. It is updated here.
            if (PutAside.GetValueOrDefault(swap.Text(Leaving)) is JsonElement oldEntry)
            {
                var ownerAndHistory = AsDocument(oldEntry).ToFields().Where(field => rows.All(row => row.Key != field.Key));
                PutAside = new(PutAside) { [swap.Text(Leaving)] = new Fields([.. oldSave, .. ownerAndHistory]) };
            }
            prefs.DeleteKey(ReadyKey);
        });
        HasSwapped = true;
    }

    private static Document AsDocument(JsonElement fields) => new(Path: "", Version: 0, fields);

    private static string TextOfLatest(Fields aside) => new Fields(aside.TakeLast(MaxPutAside)).ToJson().GetRawText();

    private static Fields TextsOf(IEnumerable<SaveRow> rows) =>
        new(rows.Select(row => KeyValuePair.Create(row.Key, (object?)$"{row}")));

    private static List<SaveRow> RowsOf(Document swap) =>
        swap.Has(Rows) ? [.. swap[Rows].EnumerateObject().Select(row => SaveRow.Parse(row.Name, row.Value.GetString()!))] : [];

    private void Store(Fields swap)
    {
        prefs.SetString(ReadyKey, swap.ToJson().GetRawText());
        prefs.Save();
    }

    private void Put(JsonElement values)
    {
        foreach (var entry in values.EnumerateObject())
        {
            prefs.DeleteKey(entry.Name);
            if (entry.Value.ValueKind == JsonValueKind.Number) prefs.SetInt(entry.Name, entry.Value.GetInt32());
            else if (entry.Value.ValueKind != JsonValueKind.String) prefs.SetBool(entry.Name, entry.Value.GetBoolean());
            else if (entry.Value.GetString() is { Length: > 0 } value) prefs.SetString(entry.Name, value);
        }
    }

    private void Join(Document swap)
    {
        var rows = RowsOf(swap);
        var copy = From(swap[Copy]);
        var mine = UserData.Collect(rows, row => row.In(prefs));
        var joined = SaveJoin.Join(rows, From(swap[Common]), mine, copy, Timers.LastSeen(prefs));
        foreach (var row in rows.Where(row => !Equals(joined.GetValueOrDefault(row.Key), mine.GetValueOrDefault(row.Key))))
            row.Put(prefs, joined.GetValueOrDefault(row.Key));
        new SaveHistory(prefs, new UserData(prefs)).Agree(copy, AsDocument(swap[Copy]), isWhole: true);

        Fields From(JsonElement save) => UserData.Collect(rows, row => row.In(AsDocument(save)));
    }

    private void Wipe(Action begin)
    {
        List<Action> putBack =
        [
            .. ActionsToRestore(Volumes, key => prefs.GetFloat(key), prefs.SetFloat),
            .. ActionsToRestore(Texts, key => prefs.GetString(key), prefs.SetString),
            .. ActionsToRestore(Switches, key => prefs.GetInt(key), prefs.SetInt),
        ];
        prefs.DeleteAll(exceptPlain: Unencrypted);
        putBack.ForEach(put => put());
        begin();
    }

    private IEnumerable<Action> ActionsToRestore<T>(string[] keys, Func<string, T> get, Action<string, T> set) =>
        from key in keys where prefs.HasKey(key) let value = get(key) select (Action)(() => set(key, value));
}

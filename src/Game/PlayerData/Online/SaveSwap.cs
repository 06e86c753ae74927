using System.Text.Json;
using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Puts another save in the place of the player's. It is laid ready in one write and swapped in, in another, when the game next
/// starts: no feature ever sees half of it, none writes its old state over it, and a kill in between loses nothing.
/// </summary>
public sealed class SaveSwap(SPrefs prefs)
{
    private const string ReadyKey = "SaveToSwapIn";
    private const string AsideKey = "SavesPutAside";
    private const int MostPutAside = 8;
    private const string Wipes = "wipes", Values = "values", Rows = "rows", Common = "common", Copy = "copy", Leaving = "leaving";

    // What belongs to this device, whoever plays on it.
    private static readonly string[] Volumes = [DBKeys.MusicVolume, DBKeys.SoundVolume];
    private static readonly string[] Names = ["Language", DBKeys.Country, DBKeys.lastGameVersion, DBKeys.JoinsAfterSignIn, AsideKey];
    private static readonly string[] Switches =
        [.. Enum.GetNames<PlayerSwitch>(), DBKeys.IsShowedLanguagePopup, DBKeys.MultiLagSelect];

    private static readonly string[] Plain =
        [DBKeys.currntLangaugeId, DBKeys.ConsentFormOpenOnce, DBKeys.ConsentStatistics, DBKeys.ConsentPersonalAds];

    /// <summary>What the store says now is about to be replaced.</summary>
    public bool IsReady => prefs.HasKey(ReadyKey);

    /// <summary>This run has begun with a swap.</summary>
    public bool HasSwapped { get; private set; }

    /// <summary>What lies ready leads to a higher level than the player has reached here.</summary>
    public bool LeadsFurther => ReadyLevel > SaveJoin.LevelOf(prefs.GetInt(DBKeys.Level));

    /// <summary>What lies ready has yet to win its first level.</summary>
    public bool BeginsAnew => ReadyLevel == 1;

    /// <summary>What lies ready is another game of the same account, which the player has chosen on another device.</summary>
    public bool IsOtherGame => Ready is { } ready && ready.Has(Values) && !ready.Flag(Wipes);

    private int? ReadyLevel => Ready is { } ready
        ? SaveJoin.LevelOf(new Document("", 0, ready[ready.Has(Copy) ? Copy : Values]).Long(DBKeys.Level)) : null;

    private Document? Ready => prefs.GetString(ReadyKey) is { Length: > 0 } text ? new("", 0, JsonElement.Parse(text)) : null;

    /// <summary>Saves of others who have played here, by their owners, the oldest first.</summary>
    internal Fields PutAside
    {
        get => new((prefs.GetRecord<OrderedDictionary<string, JsonElement>>(AsideKey) ?? [])
            .Where(one => one.Value.ValueKind == JsonValueKind.Object).Select(one => KeyValuePair.Create(one.Key, (object?)one.Value)));
        set => prefs.SetString(AsideKey, TextOf(value));
    }

    /// <param name="values">Whole numbers, texts and switches by their keys. An empty text deletes its key.</param>
    /// <param name="wipes">All else goes too, but for this device's settings.</param>
    /// <param name="putAside">Takes the place of <see cref="PutAside"/>.</param>
    /// <param name="leaving">Under which of them the store is kept, with what happens here until the swap. Empty: it goes.</param>
    internal void LayReady(Fields values, bool wipes, Fields putAside, string leaving, IEnumerable<SaveRow> rows)
    {
        values[AsideKey] = TextOf(putAside);
        LayReady(new() { [Wipes] = wipes, [Values] = values, [Leaving] = leaving, [Rows] = TextsOf(rows) });
    }

    public void LayReady(Fields values, bool wipes) => LayReady(new() { [Wipes] = wipes, [Values] = values });

    /// <summary>What happens here until the swap joins in.</summary>
    /// <param name="common">This device's save, as it went into the copy.</param>
    /// <param name="copy">What the cloud has, with its mark.</param>
    internal void LayReady(IEnumerable<SaveRow> rows, Fields common, Fields copy) => LayReady(new()
    {
        [Rows] = TextsOf(rows),
        [Common] = common,
        [Copy] = copy,
    });

    /// <param name="begin">Gives an empty store what a new player has.</param>
    internal void SwapIn(Action begin)
    {
        if (Ready is not { } ready) return;
        prefs.InOneWrite(() =>
        {
            var rows = RowsOf(ready);
            var left = UserData.Collect(rows, row => row.In(prefs));
            if (ready.Flag(Wipes)) Wipe(begin);
            if (ready.Has(Copy)) Join(ready);
            else Put(ready[Values]);
            if (PutAside.GetValueOrDefault(ready.Text(Leaving)) is JsonElement kept)
            {
                var rest = new Document("", 0, kept).ToFields().Where(field => rows.All(row => row.Key != field.Key));
                PutAside = new(PutAside) { [ready.Text(Leaving)] = new Fields([.. left, .. rest]) };
            }
            prefs.DeleteKey(ReadyKey);
        });
        HasSwapped = true;
    }

    private static string TextOf(Fields aside) => new Fields(aside.TakeLast(MostPutAside)).ToJson().GetRawText();

    private static Fields TextsOf(IEnumerable<SaveRow> rows) =>
        new(rows.Select(row => KeyValuePair.Create(row.Key, (object?)$"{row}")));

    private static List<SaveRow> RowsOf(Document ready) =>
        ready.Has(Rows) ? [.. ready[Rows].EnumerateObject().Select(row => SaveRow.Parse(row.Name, row.Value.GetString()!))] : [];

    private void LayReady(Fields ready)
    {
        prefs.SetString(ReadyKey, ready.ToJson().GetRawText());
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

    private void Join(Document ready)
    {
        var rows = RowsOf(ready);
        var copy = From(ready[Copy]);
        var mine = UserData.Collect(rows, row => row.In(prefs));
        var joined = SaveJoin.Join(rows, From(ready[Common]), mine, copy, Timers.LastSeen(prefs));
        foreach (var row in rows.Where(row => !Equals(joined.GetValueOrDefault(row.Key), mine.GetValueOrDefault(row.Key))))
            row.Put(prefs, joined.GetValueOrDefault(row.Key));
        new SaveHistory(prefs, new(prefs)).Agree(copy, new("", 0, ready[Copy]), isWhole: true);

        Fields From(JsonElement save) => UserData.Collect(rows, row => row.In(new Document("", 0, save)));
    }

    private void Wipe(Action begin)
    {
        List<Action> putBack =
        [
            .. Keep(Volumes, key => prefs.GetFloat(key), prefs.SetFloat),
            .. Keep(Names, key => prefs.GetString(key), prefs.SetString),
            .. Keep(Switches, key => prefs.GetInt(key), prefs.SetInt),
        ];
        prefs.DeleteAll(Plain);
        putBack.ForEach(put => put());
        begin();
    }

    private IEnumerable<Action> Keep<T>(string[] keys, Func<string, T> get, Action<string, T> set) =>
        from key in keys where prefs.HasKey(key) let value = get(key) select (Action)(() => set(key, value));
}

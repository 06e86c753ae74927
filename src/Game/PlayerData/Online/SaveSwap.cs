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

    // What belongs to this device, whoever plays on it.
    private static readonly string[] Volumes = [DBKeys.MusicVolume, DBKeys.SoundVolume];
    private static readonly string[] Names = ["Language", DBKeys.Country, DBKeys.lastGameVersion, AsideKey];
    private static readonly string[] Switches =
        [DBKeys.HintSetting, DBKeys.NotificationSetting, DBKeys.ChatSetting, DBKeys.IsShowedLanguagePopup, DBKeys.MultiLagSelect];

    /// <summary>What the store says now is about to be replaced.</summary>
    public bool IsReady => prefs.HasKey(ReadyKey);

    /// <summary>Saves of others who have played here, by their owners, the oldest first.</summary>
    internal Document PutAside => new("", 0, JsonElement.Parse(prefs.GetString(AsideKey, "{}")));

    internal Document? PutAsideFor(string owner) => PutAside[owner] is { ValueKind: JsonValueKind.Object } save ? new("", 0, save) : null;

    /// <param name="values">Whole numbers, texts and switches by their keys. An empty text deletes its key.</param>
    /// <param name="wipes">All else goes too, but for this device's settings.</param>
    /// <param name="putAside">Takes the place of <see cref="PutAside"/>.</param>
    public void LayReady(Fields values, bool wipes, Fields? putAside = null)
    {
        if (putAside is not null) values[AsideKey] = new Fields(putAside.TakeLast(MostPutAside)).ToJson().GetRawText();
        prefs.SetString(ReadyKey, new Fields { ["wipes"] = wipes, ["values"] = values }.ToJson().GetRawText());
        prefs.Save();
    }

    /// <param name="begin">Gives an empty store what a new player has.</param>
    internal void SwapIn(Action begin)
    {
        if (prefs.GetString(ReadyKey) is not { Length: > 0 } text) return;
        var ready = JsonElement.Parse(text);
        prefs.InOneWrite(() =>
        {
            if (ready.GetProperty("wipes").GetBoolean()) Wipe(begin);
            foreach (var entry in ready.GetProperty("values").EnumerateObject())
            {
                prefs.DeleteKey(entry.Name);
                if (entry.Value.ValueKind == JsonValueKind.Number) prefs.SetInt(entry.Name, entry.Value.GetInt32());
                else if (entry.Value.ValueKind != JsonValueKind.String) prefs.SetBool(entry.Name, entry.Value.GetBoolean());
                else if (entry.Value.GetString() is { Length: > 0 } value) prefs.SetString(entry.Name, value);
            }
            prefs.DeleteKey(ReadyKey);
        });
    }

    private void Wipe(Action begin)
    {
        List<Action> putBack =
        [
            .. Keep(Volumes, key => prefs.GetFloat(key), prefs.SetFloat),
            .. Keep(Names, key => prefs.GetString(key), prefs.SetString),
            .. Keep(Switches, key => prefs.GetInt(key), prefs.SetInt),
        ];
        prefs.DeleteAll();
        putBack.ForEach(put => put());
        begin();
    }

    private IEnumerable<Action> Keep<T>(string[] keys, Func<string, T> get, Action<string, T> set) =>
        from key in keys where prefs.HasKey(key) let value = get(key) select (Action)(() => set(key, value));
}

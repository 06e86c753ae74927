using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>A saved game on this device: the current one, or one that was put aside.</summary>
/// <param name="Key">The key under which it was put aside. Empty for the current game.</param>
/// <param name="Owner">The owner, in the form of <see cref="SaveOwner"/>.</param>
internal sealed record SavedGame(string Key, string Owner, Fields Save, SaveHistory History)
{
    /// <summary>Reads a game that was put aside. In older entries, only the key names the owner, as in "OWNER other 2".</summary>
    public static SavedGame Parse(string key, Document entry, SPrefs prefs, UserData data) => new(
        key, entry.Text(SaveUserDataScript.OwnerKey, key.Split(" other")[0]), data.Accept(entry),
        new(prefs, data, entry.Text(SaveHistory.Key)));

    public static Fields ToFields(IEnumerable<SavedGame> games) => new(games.Select(game => KeyValuePair.Create<string, object?>(
        game.Key, new Fields(game.Save) { [SaveHistory.Key] = game.History.Text, [SaveUserDataScript.OwnerKey] = game.Owner })));
}

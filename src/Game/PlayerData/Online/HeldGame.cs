using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>A game that this device holds: the store's, or one that was left here.</summary>
/// <param name="Key">Under which it lies in the drawer.</param>
/// <param name="Owner">As <see cref="SaveOwner"/> writes it.</param>
internal sealed record HeldGame(string Key, string Owner, Fields Save, SaveHistory History)
{
    /// <summary>What was left before games had names says only by its key whose it is: "HOST ACCOUNT other 2".</summary>
    public static HeldGame Parse(string key, Document entry, SPrefs prefs, UserData data) => new(
        key, entry.Text(SaveUserDataScript.OwnerKey, key.Split(" other")[0]), data.Accept(entry),
        new(prefs, data, entry.Text(SaveHistory.Key)));

    public static Fields ToFields(IEnumerable<HeldGame> games) => new(games.Select(game => KeyValuePair.Create<string, object?>(
        game.Key, new Fields(game.Save) { [SaveHistory.Key] = game.History.Text, [SaveUserDataScript.OwnerKey] = game.Owner })));
}

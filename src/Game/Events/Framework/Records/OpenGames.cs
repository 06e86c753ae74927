using Dornapel.Game.PlayerData;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Events.Framework;

/// <summary>
/// The open games of an event: those that the player still plays, or has won but not claimed. The save merges the games of all devices, so
/// that a game on one device never replaces a game on another.
/// </summary>
public sealed class OpenGames<T> where T : class
{
    private readonly GameRoot game;
    private readonly string key;
    private readonly Func<T, long?> idOf;
    private readonly Func<T, string> claimOf;

    public IReadOnlyList<T> All =>
        [.. Stored.Values.Select(JsonForms.Stored.Read<T>).OfType<T>()
            .Where(one => idOf(one) is not null && !game.PaidDeeds.IsDone(claimOf(one)))];

    // Each game is stored as a single text, because merging halves of two games would give a broken one.
    private Dictionary<long, string> Stored => game.SPrefs.GetRecord<Dictionary<long, string>>(key) ?? [];

    /// <param name="idOf">Returns null for invalid data, because a save may come from anywhere.</param>
    /// <param name="claimOf">The key of the game's payment in <see cref="PaidDeeds"/>. A game that another device has claimed is
    /// dropped.</param>
    public OpenGames(GameRoot game, string eventName, string key, Func<T, long?> idOf, Func<T, string> claimOf)
    {
        this.game = game;
        this.key = key;
        this.idOf = idOf;
        this.claimOf = claimOf;
        game.CloudSave.UserData.Follow(eventName, texts: [key], way: JoinWay.Grows);
    }

    public void Put(T openGame)
    {
        if (idOf(openGame) is { } id) Store(new(Stored) { [id] = JsonForms.Stored.Write(openGame) });
    }

    public void Remove(long id)
    {
        var all = Stored;
        if (all.Remove(id)) Store(all);
    }

    /// <summary>
    /// Removes games that were claimed on another device. Otherwise they would return once the record of their payment expires.
    /// </summary>
    public void CatchUp()
    {
        var openIds = All.Select(idOf).ToHashSet();
        foreach (var id in Stored.Keys.Where(id => !openIds.Contains(id)).ToList()) Remove(id);
    }

    private void Store(Dictionary<long, string> all)
    {
        if (all.Count > 0) game.SPrefs.SetRecord(key, all);
        else game.SPrefs.DeleteKey(key);
    }
}

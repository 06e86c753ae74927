using Dornapel.Game.PlayerData;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Events.Framework;

/// <summary>
/// Games of an event that the player has begun or won, until he is done with them. The save keeps those of all his devices, so none goes
/// because he has played another one elsewhere.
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

    // Each as one text: half of one device's game and half of the other's would be none.
    private Dictionary<long, string> Stored => game.SPrefs.GetRecord<Dictionary<long, string>>(key) ?? [];

    /// <param name="idOf">Null for what can't be a game: the save may come from anywhere.</param>
    /// <param name="claimOf">The deed that pays for a game. One that another device has claimed is gone.</param>
    public OpenGames(GameRoot game, string eventName, string key, Func<T, long?> idOf, Func<T, string> claimOf)
    {
        this.game = game;
        this.key = key;
        this.idOf = idOf;
        this.claimOf = claimOf;
        game.CloudSave.UserData.Follow(eventName, texts: [key], way: JoinWay.Grows);
    }

    public void Put(T one)
    {
        if (idOf(one) is { } id) Store(new(Stored) { [id] = JsonForms.Stored.Write(one) });
    }

    public void Remove(long id)
    {
        var all = Stored;
        if (all.Remove(id)) Store(all);
    }

    /// <summary>What was claimed on another device goes, before its payment is forgotten.</summary>
    public void CatchUp()
    {
        var open = All.Select(idOf).ToHashSet();
        foreach (var id in Stored.Keys.Where(id => !open.Contains(id)).ToList()) Remove(id);
    }

    private void Store(Dictionary<long, string> all)
    {
        if (all.Count > 0) game.SPrefs.SetRecord(key, all);
        else game.SPrefs.DeleteKey(key);
    }
}

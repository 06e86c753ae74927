using Dornapel.Game.PlayerData;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Events.Framework;

/// <summary>
/// Games of an event that the player has begun or won, until he is done with them. The save keeps those of all his devices, so none goes
/// because he has played another one elsewhere.
/// </summary>
/// <param name="claimOf">The deed that pays for a game. One that another device has claimed is gone.</param>
public sealed class OpenGames<T> where T : class
{
    private readonly GameRoot game;
    private readonly string key;
    private readonly Func<T, long> startOf;
    private readonly Func<T, string> claimOf;

    /// <summary>The oldest first.</summary>
    public IReadOnlyList<T> All =>
        [.. Stored.Values.Select(JsonForms.Stored.Read<T>).OfType<T>().Where(one => !game.PaidDeeds.IsDone(claimOf(one))).OrderBy(startOf)];

    // Each as one text: half of one device's game and half of the other's would be none.
    private Dictionary<long, string> Stored => game.SPrefs.GetRecord<Dictionary<long, string>>(key) ?? [];

    public OpenGames(GameRoot game, string eventName, string key, Func<T, long> startOf, Func<T, string> claimOf)
    {
        (this.game, this.key, this.startOf, this.claimOf) = (game, key, startOf, claimOf);
        game.CloudSave.UserData.Follow(eventName, texts: [key], way: JoinWay.Grows);
    }

    public void Put(T one) => Store(new(Stored) { [startOf(one)] = JsonForms.Stored.Write(one) });

    public void Remove(long start)
    {
        var all = Stored;
        if (all.Remove(start)) Store(all);
    }

    /// <summary>What was claimed on another device goes, before its payment is forgotten.</summary>
    public void CatchUp()
    {
        var open = All.Select(startOf).ToHashSet();
        foreach (var start in Stored.Keys.Where(start => !open.Contains(start)).ToList()) Remove(start);
    }

    private void Store(Dictionary<long, string> all)
    {
        if (all.Count > 0) game.SPrefs.SetRecord(key, all);
        else game.SPrefs.DeleteKey(key);
    }
}

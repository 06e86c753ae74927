using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Says which saves are in a copy: every device numbers those that it sends, and the mark has the last number of each. So a copy from a
/// backup, or in another folder, is known to be old.
/// </summary>
/// <param name="Game">The name of the copy's game.</param>
/// <param name="Numbers">By the names of the devices. Whoever has sent one last stands last.</param>
internal sealed record SaveMark(string Game, OrderedDictionary<string, long> Numbers)
{
    /// <summary>The field of the copy.</summary>
    public const string Key = "SavedBy";

    private const string GameKey = "game";
    private const int MaxDevices = 16;

    /// <summary>Of a copy that no device has sent.</summary>
    public static Fields New(string game) => new SaveMark(game, []).ToFields();

    public static SaveMark In(Document? copy)
    {
        var mark = new Document("", 0, copy is null ? default : copy[Key]);
        return new(mark.Text(GameKey), new(mark.Keys.Where(key => key != GameKey)
            .Select(device => KeyValuePair.Create(device, mark.Long(device)))));
    }

    /// <summary>0 for a device that has sent none.</summary>
    public long NumberOf(string device) => Numbers.GetValueOrDefault(device);

    /// <summary>The other has a save that this one has not. A full mark has dropped the devices that were away the longest.</summary>
    public bool Lacks(SaveMark other) => other.Numbers.Any(one =>
        one.Value > NumberOf(one.Key) && (Numbers.ContainsKey(one.Key) || Numbers.Count < MaxDevices));

    /// <summary>That of a copy with all that is in both.</summary>
    public SaveMark Join(SaveMark other) => this with
    {
        Numbers = new(Numbers.Where(one => !other.Numbers.ContainsKey(one.Key))
            .Concat(other.Numbers.Select(one => KeyValuePair.Create(one.Key, Math.Max(one.Value, NumberOf(one.Key)))))),
    };

    /// <summary>That of a copy with a further save.</summary>
    public SaveMark With(string device, long number) =>
        this with { Numbers = new([.. Numbers.Where(one => one.Key != device), new(device, number)]) };

    public Fields ToFields() => new([new(GameKey, Game),
        .. Numbers.TakeLast(MaxDevices).Select(one => KeyValuePair.Create<string, object?>(one.Key, one.Value))]);
}

using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Tells which saves a copy contains. Every device numbers the saves that it sends, and the mark holds the last number of each device. So
/// an outdated copy is recognised, for instance one from a backup.
/// </summary>
/// <param name="Game">The name of the saved game.</param>
/// <param name="Numbers">The last number of each device, by the device's id. The device that was the last to send comes last.</param>
internal sealed record SaveMark(string Game, OrderedDictionary<string, long> Numbers)
{
    /// <summary>The field of the copy that contains the mark.</summary>
    public const string Key = "SavedBy";

    private const string GameKey = "game";
    private const int MaxDevices = 16;

    /// <summary>The mark of a copy that no device has sent yet.</summary>
    public static Fields New(string game) => new SaveMark(game, []).ToFields();

    public static SaveMark In(Document? copy)
    {
        var mark = new Document("", 0, copy is null ? default : copy[Key]);
        return new(mark.Text(GameKey), new(mark.Keys.Where(key => key != GameKey)
            .Select(device => KeyValuePair.Create(device, mark.Long(device)))));
    }

    /// <summary>The number of the last save that a device has sent; 0 if it has sent none.</summary>
    public long NumberOf(string device) => Numbers.GetValueOrDefault(device);

    /// <summary>
    /// Whether the other copy contains a save that this one lacks. Once this mark is full, devices that it lacks don't count, because a
    /// full mark drops the devices that have not sent for the longest time.
    /// </summary>
    public bool Lacks(SaveMark other) => other.Numbers.Any(one =>
        one.Value > NumberOf(one.Key) && (Numbers.ContainsKey(one.Key) || Numbers.Count < MaxDevices));

    /// <summary>The mark of a copy that contains everything in this copy and the other.</summary>
    public SaveMark Join(SaveMark other) => this with
    {
        Numbers = new(Numbers.Where(one => !other.Numbers.ContainsKey(one.Key))
            .Concat(other.Numbers.Select(one => KeyValuePair.Create(one.Key, Math.Max(one.Value, NumberOf(one.Key)))))),
    };

    /// <summary>The mark of this copy with one more save.</summary>
    public SaveMark With(string device, long number) =>
        this with { Numbers = new([.. Numbers.Where(one => one.Key != device), new(device, number)]) };

    public Fields ToFields() => new([new(GameKey, Game),
        .. Numbers.TakeLast(MaxDevices).Select(one => KeyValuePair.Create<string, object?>(one.Key, one.Value))]);
}

using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Tells which saves the cloud's copy contains. Every save that a device sends gets a number above all those in the copy, and the mark
/// holds the last number of each device. So an outdated copy is recognised, for instance one from a backup.
/// </summary>
/// <param name="Game">The name of the saved game, which is a random id.</param>
/// <param name="Numbers">The last number of each device, by the device's id.</param>
internal sealed record SaveMark(string Game, IReadOnlyDictionary<string, long> Numbers)
{
    /// <summary>The field of the copy that contains the mark.</summary>
    public const string Key = "SavedBy";

    private const string GameKey = "game";
    private const int MaxDevices = 16;

    /// <summary>The mark of a copy that no device has sent yet.</summary>
    public static Fields New(string game) => new SaveMark(game, new Dictionary<string, long>()).ToFields();

    public static SaveMark In(Document? copy)
    {
        var mark = new Document(Path: "", Version: 0, Body: copy is null ? default : copy[Key]);
        return new(mark.Text(GameKey), mark.Keys.Where(key => key != GameKey).ToDictionary(device => device, device => mark.Long(device)));
    }

    /// <summary>The number of the last save that a device has sent; 0 if it has sent none.</summary>
    public long NumberOf(string device) => Numbers.GetValueOrDefault(device);

    /// <summary>The highest number of all devices.</summary>
    public long Highest => Numbers.Values.DefaultIfEmpty().Max();

    /// <summary>
    /// Whether the other copy contains a save that this one lacks. A full mark has dropped the devices with the lowest numbers, so those
    /// don't count as lacking.
    /// </summary>
    public bool Lacks(SaveMark other) => other.Numbers.Any(one => one.Value > NumberOf(one.Key)
        && (Numbers.ContainsKey(one.Key) || Numbers.Count < MaxDevices || one.Value > Numbers.Values.Min()));

    /// <summary>The mark of a copy that contains everything in this copy and the other.</summary>
    public SaveMark Join(SaveMark other) => this with
    {
        Numbers = Numbers.Keys.Union(other.Numbers.Keys)
            .ToDictionary(device => device, device => Math.Max(NumberOf(device), other.NumberOf(device))),
    };

    /// <summary>The mark of this copy with one more save.</summary>
    public SaveMark With(string device, long number) =>
        this with { Numbers = new Dictionary<string, long>(Numbers) { [device] = number } };

    public Fields ToFields() => new([new(GameKey, Game),
        .. Numbers.OrderBy(one => one.Value).TakeLast(MaxDevices).Select(one => KeyValuePair.Create<string, object?>(one.Key, one.Value))]);
}

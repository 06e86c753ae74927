using System.Globalization;
using System.Text.Json;
using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Scene;

/// <summary>What the game says, by keys, in the player's language.</summary>
public sealed class Texts
{
    private readonly Dictionary<string, string> texts = [];
    private readonly Log log;

    /// <param name="json">An object of keys and texts.</param>
    public Texts(string json, Log log)
    {
        this.log = log;
        try
        {
            texts = JsonSerializer.Deserialize<Dictionary<string, string>>(json) ?? [];
        }
        catch (JsonException e)
        {
            log.Error($"The game's texts can't be read, their keys are shown: {e.Message}");
        }
    }

    /// <summary>The text of a key, or the key itself: better than nothing.</summary>
    public string this[string key]
    {
        get
        {
            if (texts.TryGetValue(key, out var text)) return text;
            log.Error($"The text {key} is missing.");
            return key;
        }
    }

    /// <summary>The text of a key with a number in the place of its {0}.</summary>
    public string this[string key, int number] => this[key].Replace("{0}", number.ToString(CultureInfo.InvariantCulture));

    public bool Has(string key) => texts.ContainsKey(key);
}

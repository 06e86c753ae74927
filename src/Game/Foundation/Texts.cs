using System.Text.Json;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Foundation;

/// <summary>What the game says, by keys, in the player's language.</summary>
public sealed class Texts
{
    private readonly Dictionary<string, string> texts = [];

    /// <param name="json">An object of keys and texts; null: there are none.</param>
    public Texts(string? json, Log log)
    {
        if (json is null) return;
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
    public string this[string key] => texts.GetValueOrDefault(key, key);

    public bool Has(string key) => texts.ContainsKey(key);
}

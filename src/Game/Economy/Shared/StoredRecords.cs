using System.Text.Json;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

internal static class StoredRecords
{
    /// <summary>A record that is kept as JSON. Null when there is none, or it can't be read.</summary>
    public static T? Stored<T>(this GameRoot game, string key) where T : class, new()
    {
        try
        {
            return game.SPrefs.GetString(key) is { Length: > 0 } text ? JsonSupport.LoadFromString<T>(text) : null;
        }
        catch (JsonException e)
        {
            game.Log.Warn($"What is stored under {key} can't be read, and counts as nothing: {e.Message}");
            return null;
        }
    }
}

/*
 * Turns each event into a JSON object with its time, name and parameters, and adds it to the file
 * that Open creates. Until Open has run, or when there is no data folder, events are dropped
 * silently.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Writes reports to a file, one line of JSON for each. Without the player's consent, nothing is written.</summary>
public sealed class AnalyticsService(GameRoot game, string fileName)
{
    private readonly Consent consent = new(game.Preferences);
    private LineFile? file;

    public void LogEvent(string name, params IEnumerable<KeyValuePair<string, string>> parameters)
    {
        if (file is null || !consent.AllowsStatistics) return;
        var line = new JsonObject { ["time"] = game.Calendar.Now.ToString("s", CultureInfo.InvariantCulture) + "Z", ["event"] = name };
        // A repeated key keeps its last value, and a parameter called time or event replaces that
        // field.
        foreach (var (key, value) in parameters) line[key] = value;
        file.Add(line.ToJsonString());
    }

    internal void Open(int maxBytes, Life life)
    {
        if (game.Options.Data is not { } folder) return;
        file = new(folder.PathOf(fileName), maxBytes, game.Log);
        life.Own(file);
    }
}

using System.Globalization;
using System.Text.Json;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Foundation;

/// <summary>A table of settings, which can be changed without touching the code.</summary>
public sealed partial class GameConfigManager
{
    /// <summary>The suffix of switches for test versions of the game.</summary>
    public const string TestSuffix = "_Test";

    private readonly Dictionary<string, string> settingsDic = [];
    private readonly Log log;

    /// <summary>The settings whose fault is in the log already. Each is logged only once.</summary>
    private readonly HashSet<string> logged = [];

    /// <summary>The last level of the game. Players who have won it wait for more.</summary>
    public int LastLevel => Math.Min(GetIntConfiguration("MaxLevel", Globalvariables.MaxPlayableLevel), Globalvariables.MaxPlayableLevel);

    /// <param name="json">An object of names and values. If it is null or can't be read, the table is empty.</param>
    public GameConfigManager(string? json, Log log)
    {
        this.log = log;
        if (json is null) return;
        try
        {
            using var document = JsonDocument.Parse(json, JsonForms.HandwrittenTree);
            foreach (var entry in document.RootElement.EnumerateObject()) settingsDic[entry.Name] = entry.Value.ToString();
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            log.Error($"A table of settings can't be read, so the built-in values are used: {e.Message}");
        }
    }

    /// <summary>
    /// Returns a copy of this table, overridden by the values of another. With the suffix "_Test", the switch "BannerAdConfig" comes from
    /// the other table's "BannerAdConfig_Test", and not from its "BannerAdConfig".
    /// </summary>
    public GameConfigManager OverriddenBy(GameConfigManager other, string suffix)
    {
        var merged = new GameConfigManager(null, log);
        foreach (var (name, value) in settingsDic) merged.settingsDic[name] = value;
        foreach (var (name, value) in other.settingsDic)
        {
            if (name.EndsWith($"Config{suffix}", StringComparison.Ordinal)) merged.settingsDic[name[..^suffix.Length]] = value;
            else if (!name.EndsWith("Config", StringComparison.Ordinal)) merged.settingsDic[name] = value;
        }
        return merged;
    }

    /// <summary>Null if the table has no such name.</summary>
    public string? GetConfiguration(string name) => settingsDic.GetValueOrDefault(name);

    public string GetStringConfiguration(string name, string defaultValue) => GetConfiguration(name) ?? defaultValue;

    public int GetIntConfiguration(string name, int defaultValue) =>
        Read(name, defaultValue, (string text, out int value) =>
            int.TryParse(text, CultureInfo.InvariantCulture, out value) && SettingRow.Allows(name, value));

    public bool GetBoolConfiguration(string name, bool defaultValue) => Read<bool>(name, defaultValue, bool.TryParse);

    public float GetFloatConfiguration(string name, float defaultValue) =>
        Read(name, defaultValue, (string text, out float value) =>
            Utils.TryGetFloatParse(text, out value) && SettingRow.Allows(name, value));

    /// <summary>A web address; null if there is none.</summary>
    public Uri? GetAddressConfiguration(string name) =>
        Read(name, null, (string text, out Uri? value) =>
        {
            value = WebAddress.Parse(text);
            var isLeftEmpty = text == "";
            return value is not null || isLeftEmpty;
        });

    /// <summary>Web addresses. Those that can't be read are skipped.</summary>
    public IReadOnlyList<Uri> GetAddressesConfiguration(string name)
    {
        var addresses = new List<Uri>();
        foreach (var text in GetStringConfiguration(name, "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (WebAddress.Parse(text) is { } address) addresses.Add(address);
            else LogOnce(name, $"names \"{text}\", which isn't a web address");
        }
        return addresses;
    }

    /// <summary>The addresses of servers; empty if one of them can't be used.</summary>
    /// <param name="mayBePlain">Whether http is allowed, which isn't encrypted.</param>
    public IReadOnlyList<Uri> GetServersConfiguration(string name, bool mayBePlain)
    {
        var text = GetStringConfiguration(name, "");
        try
        {
            return string.IsNullOrWhiteSpace(text) ? [] : RemoteHost.Parse(text, mayBePlain);
        }
        catch (FormatException wrong)
        {
            LogOnce(name, $"can't be used: {wrong.Message.TrimEnd('.')}", LogLevel.Error);
            return [];
        }
    }

    /// <summary>Returns null if the setting is missing or isn't a version.</summary>
    public Version? GetVersionConfiguration(string name)
    {
        var text = GetStringConfiguration(name, "");
        if (Version.TryParse(text, out var version)) return version;
        if (text != "") LogOnce(name, $"is \"{text}\", which isn't a version such as \"1.2.0\"");
        return null;
    }

    /// <summary>Reads a setting whose value is a JSON object or list.</summary>
    public T GetJsonConfiguration<T>(string name, T defaultValue) where T : class, new() =>
        Read(name, defaultValue, (string text, out T value) =>
        {
            try
            {
                value = JsonSupport.LoadFromString<T>(text);
                return true;
            }
            catch (JsonException)
            {
                value = new();
                return false;
            }
        }, LogLevel.Error);

    /// <summary>Lists the faults of a table, with a line for each: values that the game can't use, and unknown names.</summary>
    /// <param name="rows">The names that the table may hold. Some also occur with <see cref="TestSuffix"/>.</param>
    public static IReadOnlyList<string> FindFaults(string json, IReadOnlyDictionary<string, SettingRow> rows)
    {
        var faults = new List<string>();
        var log = new Log((_, fault) => faults.Add($"{fault}."));
        var table = new GameConfigManager(json, log);
        foreach (var name in table.settingsDic.Keys)
        {
            var rowName = name.EndsWith(TestSuffix, StringComparison.Ordinal) ? name[..^TestSuffix.Length] : name;
            if (rows.GetValueOrDefault(rowName) is { } row) row.LogFaults(table, name);
            else faults.Add($"There is no setting {name}. The names are {string.Join(", ", rows.Keys)}.");
        }
        return faults;
    }

    private delegate bool Parse<T>(string text, out T value);

    private T Read<T>(string name, T defaultValue, Parse<T> parse, LogLevel level = LogLevel.Warning)
    {
        if (!settingsDic.TryGetValue(name, out var text)) return defaultValue;
        if (parse(text, out var value)) return value;
        LogOnce(name, $"is \"{text}\", which makes no sense, so the built-in value is used", level);
        return defaultValue;
    }

    private void LogOnce(string name, string fault, LogLevel level = LogLevel.Warning)
    {
        if (logged.Add(name)) log.Write(level, $"The setting {name} {fault}");
    }
}

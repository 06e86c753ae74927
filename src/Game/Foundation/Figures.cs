using System.Text.Json;
using System.Text.Json.Serialization;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Foundation;

/// <summary>Reads the designers' files. A broken one costs only the feature that it belongs to.</summary>
/// <param name="read">The text of a file by its name; null when there is none.</param>
public sealed class Figures(Func<string, string?> read, Log log)
{
    private static readonly JsonSerializerOptions Form = new()
    {
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        PropertyNameCaseInsensitive = true,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter(allowIntegerValues: false) },
    };

    /// <summary>Null, and a line in the log for each fault, when they can't be used.</summary>
    public T? Read<T>() where T : class, IFigures
    {
        var (figures, faults) = Parse<T>();
        foreach (var fault in faults) log.Error($"data/{T.File}: {fault}");
        return faults.Count == 0 ? figures : null;
    }

    /// <summary>
    /// Reads any file that designers write, as strictly as their figures. Null, and what is wrong, when it can't be read.
    /// </summary>
    public static T? FromJson<T>(string? json, out string fault) where T : class
    {
        fault = json is null ? "the file is missing." : "the file is empty.";
        try
        {
            return json is null ? null : JsonSerializer.Deserialize<T>(json, Form);
        }
        catch (JsonException e)
        {
            fault = $"line {e.LineNumber + 1}: {e.Path} can't be read. {e.Message.Split(" Path:")[0]}";
            return null;
        }
    }

    private (T? Figures, IReadOnlyList<string> Faults) Parse<T>() where T : class, IFigures =>
        FromJson<T>(read(T.File), out var fault) is { } figures ? (figures, [.. figures.Faults()]) : (null, [fault]);
}

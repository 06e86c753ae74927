using System.Text.Json;
using System.Text.Json.Serialization;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Foundation;

/// <summary>Reads the designers' files. A broken file disables only the feature that it belongs to.</summary>
/// <param name="read">Returns the text of a file by its name, or null if there is none.</param>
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

    /// <summary>Returns null if the figures can't be used, and logs each fault.</summary>
    public T? Read<T>() where T : class, IFigures
    {
        var json = read(T.File);
        if (json is null && T.IsOptional) return null;
        var figures = Parse<T>(json, out var faults);
        foreach (var fault in faults) log.Error($"data/{T.File}: {fault}");
        return figures;
    }

    /// <summary>Returns null, and the faults, if the figures can't be used.</summary>
    public static T? Parse<T>(string? json, out IReadOnlyList<string> faults) where T : class, IFigures
    {
        var figures = FromJson<T>(json, out var fault);
        faults = figures is null ? [fault] : [.. figures.Faults()];
        return faults.Count == 0 ? figures : null;
    }

    /// <summary>
    /// Reads any file that designers write, as strictly as their figures. Returns null, and the fault, if it can't be read.
    /// </summary>
    public static T? FromJson<T>(string? json, out string fault) where T : class
    {
        if (json is null)
        {
            fault = "the file is missing.";
            return null;
        }
        fault = "";
        try
        {
            var content = JsonSerializer.Deserialize<T>(json, Form);
            // This happens if the file contains only the word null.
            if (content is null) fault = "the file is empty.";
            return content;
        }
        catch (JsonException e)
        {
            fault = $"line {e.LineNumber + 1}: {e.Path} can't be read. {e.Message.Split(" Path:")[0]}";
            return null;
        }
    }
}

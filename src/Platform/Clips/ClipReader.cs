/*
 * Turns a JSON object, with one member per clip, into Clip objects. Read parses the text and
 * passes each member to ReadClip, which builds the marks, motions and cues through the smaller
 * readers. These let JSON errors rise as they are: ReadClip catches them and adds the clip's name,
 * and Read converts those outside a clip, so callers such as ClipLibrary need to handle only
 * FormatException. One bad clip therefore fails the whole text.
 */
using System.Text.Json;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Clips;

/// <summary>Reads clips from JSON. docs/clips.md describes the format.</summary>
public static class ClipReader
{
    /// <param name="refusesUnknownFields">Whether a misspelt field is an error. The game ignores it, and plays the rest.</param>
    /// <exception cref="FormatException">The message says where the error is.</exception>
    public static IReadOnlyList<Clip> Read(string text, bool refusesUnknownFields = false)
    {
        try
        {
            using var document = JsonDocument.Parse(text, JsonForms.HandwrittenTree);
            // ToList reads every clip before the document is disposed. A lazy result would touch
            // its elements too late, and its errors would escape this try.
            return document.RootElement.EnumerateObject().Select(clip => ReadClip(clip, refusesUnknownFields)).ToList();
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            throw new FormatException(error.Message, error);
        }
    }

    private static Clip ReadClip(JsonProperty clip, bool refusesUnknownFields)
    {
        // The helpers' lazy sequences are used up inside this try, so their errors get the clip's
        // name too.
        try
        {
            var value = clip.Value;
            // The names of marks and parts are free, so only the fields of the clip and of each
            // part are checked.
            if (refusesUnknownFields)
            {
                RefuseUnknownFields(value, "length", "loops", "marks", "parts", "sounds", "particles");
                foreach (var part in Members(value, "parts"))
                    RefuseUnknownFields(part.Value, "x", "y", "scale", "scaleX", "scaleY", "turn", "opacity", "light", "picture");
            }
            return new Clip
            {
                Name = clip.Name,
                Length = value.GetProperty("length").GetDouble(),
                Loops = value.TryGetProperty("loops", out var loops) && loops.GetBoolean(),
                Marks = Members(value, "marks").ToDictionary(mark => mark.Name, mark => ReadTimes(mark.Value)),
                Parts = Members(value, "parts").ToDictionary(part => part.Name, part => ReadMotion(part.Value)),
                Cues = [.. Cues(value, "sounds", CueKind.Sound), .. Cues(value, "particles", CueKind.Particles)],
            };
        }
        catch (Exception error)
            when (error is KeyNotFoundException or InvalidOperationException or IndexOutOfRangeException or FormatException)
        {
            throw new FormatException($"clip \"{clip.Name}\": {error.Message}", error);
        }
    }

    private static void RefuseUnknownFields(JsonElement value, params string[] known)
    {
        // Except leaves the names that aren't known, and FirstOrDefault gives null if there are
        // none.
        if (value.EnumerateObject().Select(field => field.Name).Except(known).FirstOrDefault() is { } unknown)
            throw new FormatException($"there is no field \"{unknown}\". Choose from {string.Join(", ", known)}.");
    }

    /// <summary>
    /// A mark that occurs once may be a bare number: 0.4 gives the same list as [0.4].
    /// </summary>
    private static IReadOnlyList<double> ReadTimes(JsonElement times) =>
        times.ValueKind == JsonValueKind.Array ? [.. times.EnumerateArray().Select(time => time.GetDouble())] : [times.GetDouble()];

    private static PartMotion ReadMotion(JsonElement part)
    {
        // "scale" fills in for whichever axis has no track of its own. With "scale" and "scaleX",
        // only ScaleY follows "scale".
        var scale = ReadTrack(part, "scale");
        return new PartMotion
        {
            X = ReadTrack(part, "x"),
            Y = ReadTrack(part, "y"),
            ScaleX = ReadTrack(part, "scaleX") ?? scale,
            ScaleY = ReadTrack(part, "scaleY") ?? scale,
            Turn = ReadTrack(part, "turn"),
            Opacity = ReadTrack(part, "opacity"),
            Light = ReadTrack(part, "light"),
            Pictures = part.TryGetProperty("picture", out var pictures)
                ? [.. pictures.EnumerateArray().Select(key => (key[0].GetDouble(), key[1].GetString()!))]
                : [],
        };
    }

    /// <summary>
    /// Returns null for a missing track, which lets "scale" step in or leaves the value at rest.
    /// </summary>
    private static Track? ReadTrack(JsonElement part, string name)
    {
        if (!part.TryGetProperty(name, out var keys)) return null;
        // Track.At reads the first key at any time, so an empty track would fail only during play.
        if (keys.GetArrayLength() == 0) throw new FormatException($"\"{name}\" is empty. Give it a [time, value], or leave it out.");
        return new Track([.. keys.EnumerateArray().Select(ReadKey)]);
    }

    /// <summary>Reads a [time, value] or [time, value, ease].</summary>
    private static Track.Key ReadKey(JsonElement key) => new(key[0].GetDouble(), key[1].GetDouble(), ReadEase(key));

    /// <summary>
    /// The ease shapes the way from the previous key to this one, so on a track's first key it has
    /// no effect.
    /// </summary>
    private static Easer ReadEase(JsonElement key)
    {
        if (key.GetArrayLength() < 3) return AutoEase.Linear;
        var name = key[2].GetString();
        if (Enum.TryParse<AutoEaseType>(name, out var ease)) return AutoEase.FromType(ease);
        throw new FormatException($"\"{name}\" is no ease. Take one of {string.Join(", ", Enum.GetNames<AutoEaseType>())}.");
    }

    private static IEnumerable<Cue> Cues(JsonElement clip, string member, CueKind kind) =>
        clip.TryGetProperty(member, out var cues) ? cues.EnumerateArray().Select(cue => ReadCue(cue, kind)) : [];

    /// <summary>Reads a [time, name] or [time, name, name for a sideways flight].</summary>
    private static Cue ReadCue(JsonElement cue, CueKind kind) =>
        new(cue[0].GetDouble(), kind, cue[1].GetString()!, SidewaysName: cue.GetArrayLength() > 2 ? cue[2].GetString() : null);

    private static IEnumerable<JsonProperty> Members(JsonElement clip, string member) =>
        clip.TryGetProperty(member, out var members) ? members.EnumerateObject() : [];
}

/*
 * Computes one field's new value while Write.ApplyTo builds a document. CallHandler checks
 * IsWellFormed before that, and ApplyTo relies on it: Increment and Union use Value without
 * testing for null.
 */
using System.Text.Json;

namespace Dornapel.Platform.Online;

/// <summary>The change that a write makes to one field. <see cref="Fields"/> creates them.</summary>
public sealed record FieldEdit(string Name, EditKind Kind, JsonElement? Value = null)
{
    /// <summary>Whether the edit is well formed: callers may send anything.</summary>
    internal bool IsWellFormed => Name is { Length: > 0 and <= 100 } && Kind switch
    {
        EditKind.Increment => Value is { ValueKind: JsonValueKind.Number } by && by.TryGetInt64(out _),
        EditKind.Union => Value is { ValueKind: JsonValueKind.Array } texts && texts.EnumerateArray().All(IsText),
        _ => Enum.IsDefined(Kind),
    };

    /// <summary>
    /// For a missing document or a Set, before is null, so Increment counts from 0 and Union from
    /// an empty list.
    /// </summary>
    internal void ApplyTo(Fields fields, Document? before, DateTime now)
    {
        if (Kind == EditKind.Delete)
        {
            fields.Remove(Name);
            return;
        }
        // Increment adds in Int128 and clamps, so long.MaxValue plus 1 stays long.MaxValue instead
        // of turning negative.
        fields[Name] = Kind switch
        {
            EditKind.Increment => long.CreateSaturating((Int128)(before?.Long(Name) ?? 0) + Value!.Value.GetInt64()),
            EditKind.Union => (before?.Texts(Name) ?? []).Union(Value!.Value.EnumerateArray().Select(text => text.GetString())),
            EditKind.ServerTime => (long)(now - DateTime.UnixEpoch).TotalSeconds,
            _ => Value,
        };
    }

    private static bool IsText(JsonElement value) => value.ValueKind == JsonValueKind.String;
}

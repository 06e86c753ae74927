/*
 * Decides whether a document meets one condition; Query.Matches needs all of its filters to hold.
 * IsWellFormed has to pass first, since Holds takes a Part filter's Text for granted.
 */
using System.Text.Json;

namespace Dornapel.Platform.Online;

/// <summary>
/// One condition of a <see cref="Query"/>. It compares with <see cref="Text"/> if that is set, or else with <see cref="Number"/>.
/// </summary>
public sealed record Filter(string Field, FilterKind Kind, long Number = 0, string? Text = null)
{
    public const int MaxTextLength = 200;

    internal bool IsWellFormed => DocumentPath.IsName(Field) && Kind switch
    {
        FilterKind.Equal => Text is null || HasValidText,
        FilterKind.Greater or FilterKind.Less => Text is null,
        FilterKind.Contains or FilterKind.Part => HasValidText,
        _ => false,
    };

    private bool HasValidText => Text is { Length: <= MaxTextLength } && !Text.Contains('\0');

    /// <summary>
    /// A field without a whole number gives null, which fails Equal, Greater and Less alike, so a
    /// missing field doesn't equal 0.
    /// </summary>
    internal bool Holds(Document document) => Kind switch
    {
        FilterKind.Contains => document.Items(Field).Any(IsTheText),
        FilterKind.Part => document.Text(Field).Contains(Text!, StringComparison.OrdinalIgnoreCase),
        FilterKind.Greater => Query.NumberIn(document, Field) > Number,
        FilterKind.Less => Query.NumberIn(document, Field) < Number,
        _ => Text is null ? Query.NumberIn(document, Field) == Number : IsTheText(document[Field]),
    };

    /// <summary>
    /// The kind is tested first because ValueEquals throws for numbers, arrays and objects.
    /// </summary>
    private bool IsTheText(JsonElement value) => value.ValueKind == JsonValueKind.String && value.ValueEquals(Text);
}

using System.Text.Json.Serialization;

namespace Dornapel.Game.Social.Data;

/// <summary>Names for made-up players, and the avatars that suit each of them.</summary>
/// <param name="NameTextFile">Between spaces; those of 3 to 8 letters count.</param>
public sealed record NamedFaces(IReadOnlyList<int> Faces, string NameTextFile)
{
    [JsonIgnore]
    public IReadOnlyList<string> Names => field ??= [.. NameTextFile.Split(' ').Where(name => name.Length is >= 3 and <= 8)];
}

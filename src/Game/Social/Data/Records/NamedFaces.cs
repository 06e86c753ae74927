using System.Text.Json.Serialization;

namespace Dornapel.Game.Social.Data;

/// <summary>Names for generated players, and the avatars that suit them.</summary>
/// <param name="NameTextFile">The names, separated by spaces. Only those with 3 to 8 letters are used.</param>
public sealed record NamedFaces(IReadOnlyList<int> Faces, string NameTextFile)
{
    [JsonIgnore]
    public IReadOnlyList<string> Names => field ??= [.. NameTextFile.Split(' ').Where(name => name.Length is >= 3 and <= 8)];
}

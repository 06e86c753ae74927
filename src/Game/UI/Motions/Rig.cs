using System.Text.Json;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.UI;

/// <summary>The parts of a person and how they are joined, from <c>joints.json</c>. docs/rooms.md explains the fields.</summary>
/// <param name="Skins">For each mood, the parts that are replaced, each with the picture that replaces it.</param>
internal sealed record Rig(Rig.Dot Floor, Rig.Part[] Parts, Dictionary<string, Dictionary<string, string>>? Skins = null)
{
    /// <summary>The file of a person, in the folder of pictures.</summary>
    public static string FileOf(string person) => $"characters/{person}/joints.json";

    /// <summary>Reads a person, with the parts from back to front.</summary>
    public static Rig Read(string text)
    {
        var read = JsonSerializer.Deserialize<Rig>(text, JsonForms.Handwritten)!;
        return read with { Parts = [.. read.Parts.OrderBy(part => part.Order)] };
    }

    public sealed record Part(string Name, int Order, string? Parent, Dot Pivot, Dot At, string? InsteadOf = null);

    public readonly record struct Dot(float X, float Y);
}

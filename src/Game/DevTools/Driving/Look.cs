using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using Dornapel.Game.App;

namespace Dornapel.Game.DevTools.Driving;

/// <summary>The screen and the player's stocks at one moment.</summary>
/// <param name="Open">The open panels, the one in front last.</param>
/// <param name="Texts">All words on the surface, from back to front.</param>
/// <param name="Controls">The controls that can be pressed, from front to back: the words on each, or else its name.</param>
/// <param name="Blocked">The owners of the holds that block the input.</param>
public sealed record Look(
    MyScenes Scene, IReadOnlyList<string> Open, IReadOnlyList<string> Texts, IReadOnlyList<string> Controls,
    IReadOnlyList<string> Blocked, int Level, int Coins, int Stars, int Lives)
{
    private static readonly JsonSerializerOptions Json = new(JsonSerializerDefaults.Web)
    {
        Converters = { new JsonStringEnumConverter() },
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>One line of JSON.</summary>
    public override string ToString() => JsonSerializer.Serialize(this, Json);
}

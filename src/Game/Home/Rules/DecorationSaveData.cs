using System.Text.Json;
using System.Text.Json.Serialization;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Home;

/// <summary>The player's progress in the baker's rooms or in the dog's. Saves contain the properties in this order.</summary>
public sealed class DecorationSaveData
{
    [JsonPropertyName("areas")]
    [JsonObjectCreationHandling(JsonObjectCreationHandling.Populate)]
    public Dictionary<int, AreaSaveData> Areas { get; } = new() { [1] = new() };

    [JsonPropertyName("currentAreaId")]
    public int CurrentAreaId { get; set; } = 1;

    public static DecorationSaveData OfNewPlayer() => new() { Areas = { [1] = new AreaSaveData().GenerateDefaultData() } };

    /// <exception cref="JsonException">The text isn't a valid record.</exception>
    public static DecorationSaveData FromJson(string text)
    {
        var record = JsonSerializer.Deserialize<DecorationSaveData>(text, JsonForms.Stored);
        if (record is not { CurrentAreaId: > 0 } || !record.Areas.Values.All(IsComplete))
            throw new JsonException("A part of the record is missing.");
        return record;

        static bool IsComplete(AreaSaveData? area) => area is not null && area.TaskChoices.TrueForAll(choice => choice is not null);
    }

    public string ToJson() => JsonSerializer.Serialize(this);
}

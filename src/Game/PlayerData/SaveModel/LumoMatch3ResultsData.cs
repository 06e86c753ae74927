using System.Text.Json;

namespace Dornapel.Game.PlayerData;

/// <summary>The last plays, as they are saved.</summary>
public sealed record LumoMatch3ResultsData : SerializableData
{
    public List<string> resultsWithString { get; set; } = [];
    public List<LumoMatch3ResultData> results { get; set; } = [];
    public int tryCount { get; set; }
    public int lastWinTime { get; set; }
    public int isRandomMode { get; set; }

    public override void serialize() => resultsWithString = results.ConvertAll(result => JsonSerializer.Serialize(result));

    public override void parse() =>
        results = resultsWithString.ConvertAll(text => JsonSerializer.Deserialize<LumoMatch3ResultData>(text) ?? throw new JsonException());
}

using System.Text.Json;

namespace Dornapel.Game.PlayerData;

/// <summary>The results of the last plays, in their stored form.</summary>
public sealed record LumoMatch3ResultsData : SerializableData
{
    public List<string> resultsWithString { get; set; } = [];
    public List<LumoMatch3ResultData> results { get; set; } = [];
    public int tryCount { get; set; }
    public int lastWinTime { get; set; }
    public int isRandomMode { get; set; }

    public LumoMatch3ResultsData()
    {
    }

    // Copies the lists too, so that a copy shares none with its original.
    private LumoMatch3ResultsData(LumoMatch3ResultsData other) : base(other)
    {
        resultsWithString = [.. other.resultsWithString];
        results = [.. other.results];
        tryCount = other.tryCount;
        lastWinTime = other.lastWinTime;
        isRandomMode = other.isRandomMode;
    }

    public override void serialize() => resultsWithString = results.ConvertAll(result => JsonSerializer.Serialize(result));

    public override void parse() =>
        results = resultsWithString.ConvertAll(text => JsonSerializer.Deserialize<LumoMatch3ResultData>(text) ?? throw new JsonException());
}

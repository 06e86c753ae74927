using System.Text.Json.Serialization;

namespace Dornapel.Game.PlayerData;

/// <summary>The results of the last plays, and the finished tutorials. Each part can be read and replaced by its name.</summary>
public sealed class MySaveSystemDataModel : IJsonOnDeserialized
{
    public LumoMatch3ResultsData? Match3Results { get; set; } = new();

    public LumoTutorialData? Tutorial { get; set; } = new([]);

    public SerializableData? GetData(string keyword) => keyword switch
    {
        nameof(Match3Results) => Match3Results,
        nameof(Tutorial) => Tutorial,
        _ => throw NoSuchPart(keyword),
    };

    /// <summary>Stores null if the part has the wrong type.</summary>
    public void SetData(string keyword, SerializableData data)
    {
        ArgumentNullException.ThrowIfNull(data);
        if (keyword == nameof(Match3Results)) Match3Results = data as LumoMatch3ResultsData;
        else if (keyword == nameof(Tutorial)) Tutorial = data as LumoTutorialData;
        else throw NoSuchPart(keyword);
    }

    /// <summary>Replaces missing parts with new ones.</summary>
    public void CheckAndFixNullData()
    {
        Match3Results ??= new();
        Tutorial ??= new([]);
    }

    void IJsonOnDeserialized.OnDeserialized()
    {
        foreach (var keyword in LumoDataConstants.dataSyncKeywords) GetData(keyword)?.parse();
    }

    private static ArgumentOutOfRangeException NoSuchPart(string keyword) => new(nameof(keyword), keyword, "The save has no such part.");
}

using System.Text.Json.Serialization;

namespace Dornapel.Game.PlayerData;

/// <summary>The stored list of finished tutorials: each name with the value 1.</summary>
public sealed record LumoTutorialData([property: JsonPropertyName("tutorialInfo")] Dictionary<string, int> TutorialInfo) : SerializableData;

using System.Text.Json.Serialization;

namespace Dornapel.Game.PlayerData;

/// <summary>The stored list of finished lessons: each one's name, with 1.</summary>
public sealed record LumoTutorialData([property: JsonPropertyName("tutorialInfo")] Dictionary<string, int> TutorialInfo) : SerializableData;

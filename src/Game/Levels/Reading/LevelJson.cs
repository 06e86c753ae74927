using System.Text.Json;
using System.Text.Json.Serialization;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Levels;

/// <summary>Reads level files. Kinds may be written as numbers or by name.</summary>
[JsonSourceGenerationOptions(
    UseStringEnumConverter = true,
    ReadCommentHandling = JsonCommentHandling.Skip,
    AllowTrailingCommas = true,
    RespectNullableAnnotations = true,
    GenerationMode = JsonSourceGenerationMode.Metadata)]
[JsonSerializable(typeof(LevelSheet))]
[JsonSerializable(typeof(CandyLevelsAllInfo))]
internal sealed partial class LevelJson : JsonSerializerContext;

using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dornapel.Server;

/// <summary>The form of the records that the game keeps as a JSON text inside one field.</summary>
internal static class JsonText
{
    // Strict, so that no game can find in a text what the rules have not seen in it.
    public static readonly JsonSerializerOptions Strict = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        RespectNullableAnnotations = true,
        AllowDuplicateProperties = false,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };
}

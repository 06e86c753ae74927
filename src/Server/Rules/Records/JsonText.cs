using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dornapel.Server;

/// <summary>The form of the records that the game stores as JSON text in a single field.</summary>
internal static class JsonText
{
    // Rejects whatever the rules would overlook but a game might read.
    public static readonly JsonSerializerOptions Strict = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        RespectNullableAnnotations = true,
        AllowDuplicateProperties = false,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };
}

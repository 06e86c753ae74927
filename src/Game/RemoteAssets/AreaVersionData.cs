using System.Text.Json;
using System.Text.Json.Nodes;

namespace Dornapel.Game.RemoteAssets;

/// <summary>
/// The stored form of the packs on this device. A pack is identified only by its name, because the baker and the dog both have a
/// room with the same <c>areaNumber</c>.
/// </summary>
internal static class AreaVersionData
{
    public static string Write(AreaCurrentGameVersion held) => JsonSerializer.Serialize(
        new
        {
            StoredData = held.MyAreaVersionInfo.Select(pack =>
                new { AreaNumber = AreaUpdateInfo.NumberOf(pack.Name), pack.VersionInfo, pack.Name, pack.Size, pack.Sha256 }),
        },
        JsonSerializerOptions.Web);

    /// <summary>Reads the stored packs. Leaves out invalid entries, so that their packs are downloaded again.</summary>
    public static AreaCurrentGameVersion Read(string text)
    {
        try
        {
            var stored = JsonNode.Parse(text)?["storedData"].Deserialize<AreaUpdateInfo?[]>(JsonSerializerOptions.Web) ?? [];
            return new([.. stored.OfType<AreaUpdateInfo>().Where(pack => pack.IsValid())]);
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            return new([]);
        }
    }
}

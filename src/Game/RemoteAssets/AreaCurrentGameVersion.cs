using System.Text.Json;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.RemoteAssets;

/// <summary>A list of packs: either those that are published, or those on this device.</summary>
public sealed record AreaCurrentGameVersion(IReadOnlyList<AreaUpdateInfo> MyAreaVersionInfo)
{
    public const string FileName = "buildareaversion";

    private static readonly JsonSerializerOptions Form = new() { WriteIndented = true, PropertyNamingPolicy = JsonNamingPolicy.CamelCase };

    /// <summary>Reads a list from JSON. Returns null unless every entry is valid.</summary>
    public static AreaCurrentGameVersion? Parse(string? json)
    {
        var list = Figures.FromJson<AreaCurrentGameVersion>(json, out _);
        var isValid = list?.MyAreaVersionInfo?.All(pack => pack?.IsValid() == true) == true;
        return isValid ? list : null;
    }

    public AreaUpdateInfo? GetAreaVersionInfo(string name) => MyAreaVersionInfo.FirstOrDefault(pack => pack.Name == name);

    public AreaCurrentGameVersion Without(string name) => new([.. MyAreaVersionInfo.Where(pack => pack.Name != name)]);

    public AreaCurrentGameVersion With(AreaUpdateInfo pack) => new([.. Without(pack.Name).MyAreaVersionInfo, pack]);

    public byte[] ToBytes() => JsonSerializer.SerializeToUtf8Bytes(this, Form);
}

using System.Text.RegularExpressions;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.RemoteAssets;

/// <summary>One version of one pack, as it is listed.</summary>
/// <param name="Name">"character2", "pet3", "characterinfo".</param>
/// <param name="Size">Of the zip, in bytes.</param>
public sealed partial record AreaUpdateInfo(string Name, int VersionInfo, long Size, string Sha256)
{
    /// <summary>The first version of a room that comes with the game, and so has no pack here.</summary>
    public static AreaUpdateInfo BuiltIn(string name) => new(name, 1, 1, new('0', 64));

    /// <summary>The room's number in a pack's name; 0 for a pack that is no room.</summary>
    public static int NumberOf(string name) => string.Concat(name.Where(char.IsAsciiDigit)).ParseOrDefault();

    /// <summary>Name and hash become part of a path, so they are tested before anything is done with them.</summary>
    public bool IsSound() => Size is > 0 and <= PackFile.Largest && Sound().IsMatch($"{Name} {Sha256}");

    /// <summary>Where this version is unpacked.</summary>
    public string Folder() => $"{Name}-{Sha256[..16]}";

    [GeneratedRegex(@"^[a-z]{1,30}[0-9]{0,4} [0-9a-f]{64}\z")]
    private static partial Regex Sound();
}

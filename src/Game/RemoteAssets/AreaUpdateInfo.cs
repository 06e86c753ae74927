using System.Text.RegularExpressions;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.RemoteAssets;

/// <summary>One version of a pack, as an entry in a list of packs.</summary>
/// <param name="Name">The name of the pack, for example "character2", "pet3" or "characterinfo".</param>
/// <param name="Size">The size of the zip file, in bytes.</param>
public sealed partial record AreaUpdateInfo(string Name, int VersionInfo, long Size, string Sha256)
{
    /// <summary>The first version of a room, which comes with the game and needs no pack. Size and hash are placeholders.</summary>
    public static AreaUpdateInfo BuiltIn(string name) => new(name, VersionInfo: 1, Size: 1, Sha256: new('0', 64));

    /// <summary>The number of the room in a pack's name; 0 if the pack isn't a room.</summary>
    public static int NumberOf(string name) => string.Concat(name.Where(char.IsAsciiDigit)).ParseOrDefault();

    /// <summary>Whether the entry is valid. Name and hash become part of a path, so this must be checked first.</summary>
    public bool IsValid() => Size is > 0 and <= PackFile.MaxSize && ValidText().IsMatch($"{Name} {Sha256}");

    /// <summary>The name of the folder for this version.</summary>
    public string Folder() => $"{Name}-{Sha256[..16]}";

    [GeneratedRegex(@"^[a-z]{1,30}[0-9]{0,4} [0-9a-f]{64}\z")]
    private static partial Regex ValidText();
}

using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>The strings in the compiled game, among them the names of what it asks for.</summary>
internal static class ProgramStrings
{
    public static HashSet<string> Read() => [.. ReadFrom(typeof(ProgramStrings).Assembly), .. ReadFrom(typeof(AssetFiles).Assembly)];

    private static List<string> ReadFrom(Assembly program)
    {
        using var file = new PEReader(File.OpenRead(program.Location));
        var metadata = file.GetMetadataReader();
        var strings = new List<string>();
        // The string at 0 is empty.
        for (var place = metadata.GetNextHandle(MetadataTokens.UserStringHandle(0)); !place.IsNil; place = metadata.GetNextHandle(place))
            strings.Add(metadata.GetUserString(place));
        return strings;
    }
}

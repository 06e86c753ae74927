/*
 * Checks two rules by looking at the program itself: one test inspects the built assemblies by
 * reflection, the other reads the source files line by line. Both collect every breach into a
 * list, so that a failure names all the places at once.
 */
using System.Reflection;
using Dornapel.Game;
using Dornapel.Platform.Time;
using Dornapel.Server;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Architecture;

/// <summary>Rules of the house that the compiler can't keep by itself.</summary>
public sealed class HouseTests
{
    [Fact]
    public void No_static_field_can_change()
    {
        // DeclaredOnly lists a field just under the type that declares it, not again under derived
        // types.
        const BindingFlags all = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // Loaded by its name, because no type of it is used here from which to get the assembly.
        var desktop = Assembly.Load("Dornapel.Desktop");
        // Types and fields with angle brackets in their names are made by the compiler, for
        // lambdas for instance, and nobody could correct them. Constants and readonly fields are
        // allowed.
        var changeable =
            from assembly in new[] { typeof(Clock).Assembly, typeof(GameRoot).Assembly, typeof(Limits).Assembly }.Append(desktop)
            from type in assembly.GetTypes()
            where !type.FullName!.Contains('<')
            from field in type.GetFields(all)
            where !field.IsInitOnly && !field.IsLiteral && !field.Name.StartsWith("<>")
            select $"{type.FullName}.{field.Name} can change for every game in the process at once: keep it on GameRoot or Level.";
        Assert.Empty(changeable);
    }

    [Fact]
    public void No_line_is_longer_than_the_editor_settings_allow()
    {
        const string setting = "max_line_length = ";
        var repository = Directory.GetParent(TestBoard.Assets)!.FullName;
        // Single throws if the setting is missing or stands there twice, so the test can't pass
        // without a clear limit.
        var settingLine = File.ReadLines(Path.Combine(repository, ".editorconfig"))
            .Single(line => line.StartsWith(setting, StringComparison.Ordinal));
        var max = int.Parse(settingLine[setting.Length..]);
        // Build output in bin and obj is left out. Index counts from 0, so the report adds 1 to
        // give the line number that an editor shows.
        var longer =
            from folder in new[] { "src", "tests" }
            from file in Directory.EnumerateFiles(Path.Combine(repository, folder), "*.cs", SearchOption.AllDirectories)
            let path = Path.GetRelativePath(repository, file)
            where !path.Split(Path.DirectorySeparatorChar).Any(part => part is "bin" or "obj")
            from line in File.ReadLines(file).Index()
            where line.Item.Length > max
            select $"{path}:{line.Index + 1}";
        Assert.True(!longer.Any(), $"Longer than {max} letters: wrap them, or name a part of them.\n{string.Join('\n', longer)}");
    }
}

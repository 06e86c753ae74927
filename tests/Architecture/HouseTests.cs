using System.Reflection;
using Dornapel.Game;
using Dornapel.Platform.Time;
using Dornapel.Server;

namespace Dornapel.Tests.Architecture;

/// <summary>Rules of the house that the compiler can't keep by itself.</summary>
public sealed class HouseTests
{
    [Fact]
    public void Nothing_changes_behind_the_back_of_a_game()
    {
        const BindingFlags all = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var desktop = Assembly.Load("Dornapel.Desktop");
        var changeable =
            from assembly in new[] { typeof(Clock).Assembly, typeof(GameRoot).Assembly, typeof(Limits).Assembly }.Append(desktop)
            from type in assembly.GetTypes()
            where !type.FullName!.Contains('<')
            from field in type.GetFields(all)
            where !field.IsInitOnly && !field.IsLiteral && !field.Name.StartsWith("<>")
            select $"{type.FullName}.{field.Name} can change for every game in the process at once: keep it on GameRoot or Level.";
        Assert.Empty(changeable);
    }
}

using System.Text.RegularExpressions;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Architecture;

/// <summary>
/// Arrows point one way: a room of the game may know the rooms before it. An earlier room reaches a later one through an event
/// or an interface of its own.
/// </summary>
public partial class RoomTests
{
    private static readonly string[] Order =
    [
        "Foundation", "PlayerData", "Economy", "Board", "Engine", "Levels", "PowerUps", "Obstacles", "Blocks", "Play", "UI", "App", "LevelScreens", "DevTools",
    ];

    private static readonly string Source = Path.Combine(TestBoard.Assets, "..", "src");

    [Fact]
    public void No_room_knows_a_later_one()
    {
        var arrowsUp =
            from room in Order
            where Directory.Exists(Path.Combine(Source, "Game", room))
            from file in Directory.GetFiles(Path.Combine(Source, "Game", room), "*.cs", SearchOption.AllDirectories)
            from Match use in GameRoom().Matches(File.ReadAllText(file))
            let known = use.Groups[1].Value
            where Array.IndexOf(Order, known) > Array.IndexOf(Order, room)
            select $"{room}/{Path.GetFileName(file)} knows {known}";

        Assert.Empty(arrowsUp.Distinct());
    }

    [Fact]
    public void The_platform_knows_nothing_of_the_game() =>
        Assert.DoesNotContain(Directory.GetFiles(Path.Combine(Source, "Platform"), "*.cs", SearchOption.AllDirectories),
            file => File.ReadAllText(file).Contains("Dornapel.Game"));

    [GeneratedRegex(@"Dornapel\.Game\.([A-Z]\w+)\b")]
    private static partial Regex GameRoom();
}

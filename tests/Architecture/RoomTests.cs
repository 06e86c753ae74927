/*
 * Enforces the order of the game's folders by searching the source text, so no compiled code is
 * needed. A file's folder gives its position in Order, and the names of later rooms, turned into
 * patterns, must not occur in its text. The other tests make sure that each file has such a
 * position and a matching namespace, and that the platform doesn't mention the game.
 */
using System.Text.RegularExpressions;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Architecture;

/// <summary>
/// A room of the game may use only the rooms before it. An earlier room reaches a later one through a socket, a door or a signal.
/// </summary>
public class RoomTests
{
    /// <summary>
    /// The position is the rule: moving an entry changes what it may use and who may use it. Each
    /// name is a folder path and, with dots for slashes, the end of a namespace.
    /// </summary>
    private static readonly string[] Order =
    [
        "Foundation", "PlayerData",
        "Board", "Engine", "Levels", "PowerUps", "Obstacles", "Blocks", "Play",
        "UI",
        "AdsAnalytics", "RemoteAssets", "App",
        "Economy", "LevelScreens", "Home",
        "Social/Data", "Social/Teams", "Social/Friends",
        "Events/Framework", "Events/Inbox", "Events/EventsPage", "Events/DailyQuests", "Events/WeeklyMenu",
        "Events/Season", "Events/MiniGames", "Events/Competitive", "Events/Team",
        "DevTools", "Editor",
    ];

    /// <summary>The files outside all rooms, and the last room that each may use.</summary>
    private static readonly Dictionary<string, string> Hall = new()
    {
        ["GameRoot.cs"] = "PlayerData",
        ["GameOptions.cs"] = "PlayerData",
        ["Session.cs"] = "LevelScreens",
        ["Features.cs"] = Order[^1],
    };

    private static readonly string Source = Path.Combine(TestBoard.Assets, "..", "src");

    [Fact]
    public void No_room_knows_a_later_one()
    {
        // The patterns have the same indexes as Order, so one number finds both.
        var mentions = Order.Select(MentionOf).ToList();
        // A file in Board has index 2, so the search starts at 3, with Engine. Session.cs may use
        // everything up to LevelScreens and is searched from Home on. For Features.cs no room is
        // left to search for.
        var faults =
            from file in Files("Game")
            let text = File.ReadAllText(Path.Combine(Source, "Game", file))
            from later in Enumerable.Range(0, Order.Length).Skip(LastUsableBy(file) + 1)
            where mentions[later].IsMatch(text)
            select $"{file} knows {Order[later]}";

        Assert.Empty(faults);
    }

    [Fact]
    public void Every_file_is_in_a_room_and_has_its_namespace()
    {
        foreach (var file in Files("Game").Where(file => !Hall.ContainsKey(file)))
        {
            // Comes first because an index of -1 would make the next lines fail without naming the
            // file.
            Assert.True(RoomOf(file) >= 0, $"{file} lies in no room.");
            Assert.Contains(
                $"namespace Dornapel.Game.{Order[RoomOf(file)].Replace('/', '.')}", File.ReadAllText(Path.Combine(Source, "Game", file)));
        }
    }

    [Fact]
    public void The_platform_knows_nothing_of_the_game() =>
        Assert.DoesNotContain(
            Files("Platform"), file => File.ReadAllText(Path.Combine(Source, "Platform", file)).Contains("Dornapel.Game"));

    /// <summary>Matches code that names a room: in full, or relative to the game's own namespace, as in "new Home.RoomPage".</summary>
    private static Regex MentionOf(string room)
    {
        var name = room.Replace("/", @"\.");
        // The word boundary keeps "Play" from matching in "PlayerData".
        var inFull = $@"Dornapel\.Game\.{name}\b";
        // A bare "Home." could also be a property, so the short form counts only after "new",
        // "typeof(" or "<", and before a capital letter.
        var relative = $@"(new |typeof\(|<){name}\.[A-Z]";
        return new($"{inFull}|{relative}");
    }

    /// <summary>
    /// A file in no room gives -1, so it may use none and is searched for all of them.
    /// </summary>
    private static int LastUsableBy(string file) =>
        Hall.TryGetValue(file, out var last) ? Array.IndexOf(Order, last) : RoomOf(file);

    /// <summary>
    /// The slash belongs to the comparison: "PlayerData/" doesn't start with "Play/".
    /// </summary>
    private static int RoomOf(string file) => Array.FindIndex(Order, room => file.StartsWith($"{room}/", StringComparison.Ordinal));

    /// <summary>
    /// Paths are relative to the part and use forward slashes on every system, as Order does.
    /// </summary>
    private static IEnumerable<string> Files(string part) =>
        Directory.GetFiles(Path.Combine(Source, part), "*.cs", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(Path.Combine(Source, part), file).Replace('\\', '/'))
            .Where(file => !file.StartsWith("obj/", StringComparison.Ordinal) && !file.StartsWith("bin/", StringComparison.Ordinal));
}

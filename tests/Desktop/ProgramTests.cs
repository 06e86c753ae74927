/*
 * Starts the built desktop program as a child process and judges it from outside: by its exit
 * code, its printed output, the files it leaves and, in one test, the colours on a virtual screen.
 * xUnit makes a new instance for every test case, so each case begins with its own `data` folder,
 * and what one run leaves there is seen only by later runs of the same case. Where a test reads
 * the program's output, it reads to the end before it waits for the exit, because a child that
 * fills the pipe would otherwise block while the test waits for it. The local functions `Cloud`,
 * `Run` and `Drive` repeat that pattern where several runs share a folder.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using Dornapel.Game;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Window;
using SkiaSharp;

namespace Dornapel.Tests.Desktop;

/// <summary>The program as a player starts it.</summary>
public sealed class ProgramTests : IDisposable
{
    /// <summary>
    /// The library lies beside the test assembly and is passed to `dotnet`, so the tests need no
    /// executable for the system they run on.
    /// </summary>
    private static readonly string Program = Path.Combine(AppContext.BaseDirectory, "Dornapel.Desktop.dll");

    private readonly TempFolder data = new();

    public void Dispose() => data.Dispose();

    /// <summary>
    /// Goes through a whole visit: prepare a save, open the window, click, end the process, then
    /// read the exit code and the remembered window place.
    /// </summary>
    [Fact(DisableParallelization = true)]
    public void The_window_opens_and_its_button_answers_the_mouse()
    {
        Assert.SkipUnless(VirtualScreen.IsPossible, "needs Xvfb and xdotool");
        // The save is made with the game's own classes inside the test process. Both objects are
        // disposed at the end of this block, the root before its folder, so the test has let go of
        // the data before the program opens it.
        using (var folder = new DataFolder(data.Path, Log.Silent))
        using (var before = new GameRoot(new() { Data = folder }))
        {
            before.SPrefs.SetInt(DBKeys.Level, 3);
            // The introduction of the first room would cover the button.
            before.SPrefs.SetString(DBKeys.DecorationSaveData, """{"areas":{"1":{"shownIntroductions":[1]}}}""");
        }
        // Declared before the game because disposal runs in reverse order: the handle of the game
        // goes first, the X server after it.
        using var screen = new VirtualScreen();
        using var game = screen.Start("dotnet", Program, "--data", data.Path);

        // On this screen the surface of 1080 x 1920 is 517 x 920 and begins at (381, 40).
        var button = (X: 526, Y: 806);
        // Both points are pixels of the screen. To find them on the surface, subtract the corner
        // and divide by the scale of 517 / 1080: the button is at about (303, 1600) and this point
        // at about (196, 689). They must be measured again when the layout of either picture
        // changes.
        var panel = (X: 475, Y: 370);
        // Low red is asked for as well as high green, since white or yellow would pass a test of
        // green alone.
        Await(() => screen[button.X, button.Y] is { Green: > 150, Red: < 150 }, "the green button is there");
        // Sampled only once the button is visible, because an earlier sample could come from the
        // still empty screen, and the drawing of the first picture would then count as the change.
        var colourBefore = screen[panel.X, panel.Y];
        screen.Click(button.X, button.Y);
        // Both conditions are needed: the point may have much red before the click already, and a
        // mere change would accept any other colour.
        Await(() => screen[panel.X, panel.Y] is { Red: > 200 } seen && seen != colourBefore, "the next level opens");

        // A plain `kill` sends SIGTERM, which a program can handle. `Process.Kill` would end it at
        // once, without a chance to write window.txt or to leave with code 0.
        using var end = Process.Start("sh", ["-c", $"kill {game.Id}"]);
        // Polled with a limit, so that a game which ignores the signal fails the test instead of
        // blocking it.
        Await(() => game.HasExited, "the game ends when it is asked to");
        Assert.Equal(0, game.ExitCode);
        // The place is that of a window in the middle of the screen of 1280 x 1000: (1280 - 517) /
        // 2 gives 381 without its fraction, and (1000 - 920) / 2 gives 40.
        Assert.Equal(new WindowPlace(381, 40, 517, 920), WindowPlace.Parse(File.ReadAllText(data.PathOf("window.txt"))));
    }

    /// <summary>
    /// The values after the sentence become the command line; the first row has none and so tries
    /// to open the window. That row alone expects code 2. The rows with --open and --scene expect 1
    /// although there is no display either, so wrong words must be reported before a display is
    /// looked for.
    /// </summary>
    [Theory]
    [InlineData(2, "No display was found to open a window on")]
    [InlineData(1, "--size takes a width and a height in pixels", "shot", "a.png", "--size", "540")]
    [InlineData(1, "--strip takes a number from 1", "shot", "a.png", "--strip", "0")]
    [InlineData(1, "--every takes a number from 0", "shot", "a.png", "--every", "x")]
    [InlineData(1, "LEVEL is given no value: is a variable not set?", "board", "")]
    [InlineData(1, "--open is given no value: is a variable not set?", "--open", "  ")]
    [InlineData(1, "There are no levels of these numbers.", "tool", "obstacles", "--levels", "4711")]
    [InlineData(1, "--level is given no value", "player", "--level")]
    [InlineData(1, "player doesn't take --level.", "player", "--level", "5")]
    [InlineData(1, "--files is given no value", "check", "--files")]
    [InlineData(1, "There is no folder nowhere.", "check", "--files", "nowhere")]
    [InlineData(1, "Name either --files or --level.", "check", "--files", ".", "--level", "2")]
    [InlineData(1, "Name either --levels, as in 7 or 1-30, or one --level", "simulate", "--levels", "1", "--level", "2")]
    [InlineData(1, "Unrecognized command or argument 'bake'. ./play --help", "bake")]
    [InlineData(1, "Cannot parse argument 'x' for option '--seed'. ./play shot --help", "shot", "a.png", "--seed", "x")]
    [InlineData(1, "Must be one of: 'rows', 'cards', 'goals'. ./play tool table --help", "tool", "table", "a.csv", "--as", "x")]
    [InlineData(1, "level 4711: there is no level of that number.", "shot", "a.png", "--level", "4711")]
    [InlineData(1, "Step 2, \"press Oven\": There is no \"Oven\" to press. These can be pressed:", "drive", "wait 1; press Oven")]
    [InlineData(1, "--now takes a day and a time", "drive", "look", "--now", "noon")]
    [InlineData(1, "Only ./play shot DIR takes --scene all", "--scene", "all")]
    [InlineData(1, "/dev/null", "shot", "/dev/null/a.png")]
    public void Errors_are_reported_in_one_line(int code, string sentence, params string[] words)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "other systems always have a display");
        // The data option comes last, so in the rows that end with --level or --files the next
        // word is --data, which must not be taken for the missing value.
        var start = new ProcessStartInfo("dotnet", [Program, .. words, "--data", data.Path]) { RedirectStandardError = true };
        // X11 and Wayland are two ways to a display. Both variables have to go, or the first row
        // would open a window on a developer's desktop.
        start.Environment.Remove("DISPLAY");
        start.Environment.Remove("WAYLAND_DISPLAY");
        using var game = Process.Start(start)!;
        var said = game.StandardError.ReadToEnd();
        game.WaitForExit();
        Assert.Equal(code, game.ExitCode);
        // `Assert.Single` is what demands the one line: a stack trace or a second message after
        // the right sentence fails the test.
        Assert.Contains(sentence, Assert.Single(said.Split('\n', StringSplitOptions.RemoveEmptyEntries)));
    }

    /// <summary>
    /// The steps build on each other through the shared folder: the ID printed by `bind` addresses
    /// the message, and the ID printed by `send` is what corrects and withdraws it.
    /// </summary>
    [Fact]
    public void Staff_can_send_correct_and_withdraw_a_message()
    {
        const string allPlayersOnDesktop = "Desktop";
        var player = Cloud("bind", "a-key").Said;
        // This and the next call must leave nothing behind, as the list further down holds a
        // single message.
        Assert.Equal(1, Cloud("send", "Sorry!", "--to", player, "--gift", "Coin=50001").Code); // too many coins
        Assert.Equal(1, Cloud("send", "Sorry!", "--to", "nobody", "--gift", "Coin=200").Code);
        var id = Cloud("send", "Sory!", "--to", player, "--gift", "Coin=200").Said;
        // With --id the text of the existing message is replaced and the same ID is printed again.
        // The gift isn't repeated here, yet the next line expects 200 coins, so a correction keeps
        // it.
        Assert.Equal((Code: 0, Said: id), Cloud("send", "Sorry!", "--id", id));
        Assert.Equal((Code: 0, Said: $"{id}\tSorry!\tCoin 200\tclaimed by 0"), Cloud("messages", player));
        // A message to one player must not turn up in the list for everybody.
        Assert.Equal((Code: 0, Said: "There are none."), Cloud("messages", allPlayersOnDesktop));
        Assert.Equal(1, Cloud("send", "Hello, <i>all</i>!").Code); // <i> isn't allowed
        Assert.Equal((Code: 0, Said: "Done."), Cloud("unsend", id));
        // The message is already gone, so withdrawing it again is an error with nothing on
        // standard output.
        Assert.Equal((Code: 1, Said: ""), Cloud("unsend", id));
        Assert.Equal((Code: 0, Said: "There are none."), Cloud("messages", player));

        (int Code, string Said) Cloud(params string[] words)
        {
            // The temporary folder serves as the shared folder, which is how one call sees what
            // the calls before it have stored.
            string[] all = [Program, "cloud", .. words, "--tester", "--cloud", data.Path];
            using var staff =
                Process.Start(new ProcessStartInfo("dotnet", all) { RedirectStandardOutput = true, RedirectStandardError = true })!;
            var said = staff.StandardOutput.ReadToEnd().Trim();
            staff.WaitForExit();
            return (staff.ExitCode, said);
        }
    }

    [Fact]
    public void A_single_level_can_be_checked()
    {
        var file = data.PathOf("mine.json");
        // The goal asks for 2 boxes and the board has a single `#`, hence the expected "1
        // SimpleBox missing" and the exit code 1.
        File.WriteAllText(file, """{ "moves": 3, "goals": { "SimpleBox": 2 }, "board": ["....", "....", "#..."] }""");
        using var game =
            Process.Start(new ProcessStartInfo("dotnet", [Program, "check", "--level", file]) { RedirectStandardOutput = true })!;
        Assert.StartsWith($"{file}: Target1: 1 SimpleBox missing.", game.StandardOutput.ReadToEnd());
        game.WaitForExit();
        Assert.Equal(1, game.ExitCode);
    }

    [Fact]
    public void A_strip_shows_moments_side_by_side()
    {
        var file = data.PathOf("strip.png");
        // Three pictures of 90 pixels and two gaps of 8 make a strip 286 pixels wide, while the
        // height stays that of one picture.
        using var game = Process.Start("dotnet", [Program, "shot", file, "--size", "90x160", "--strip", "3", "--every", "0.5"]);
        game.WaitForExit();
        using var picture = SKBitmap.Decode(file);
        // Three pictures, with gaps of 8 pixels between them.
        Assert.Equal((3 * 90 + 2 * 8, 160), (picture.Width, picture.Height));
    }

    /// <summary>
    /// The clock is given with --now, so the result doesn't depend on when the test runs. Three of
    /// five lives are spent at 11:00. At 11:05 there are still 2, and after `skip 1d` there are 5
    /// again.
    /// </summary>
    [Fact]
    public void A_drive_starts_with_the_level_and_the_lives_that_a_tester_has_set()
    {
        Run("player", "--tester", "--grant", "level=50", "--spend", "lives=3", "--now", "2027-03-01T11:00Z");
        // Each `look` prints one line with a JSON object, so the two looks give two entries.
        var looks = Run("drive", "home; look; skip 1d; look", "--now", "2027-03-01T11:05Z").Select(line => JsonNode.Parse(line)!.AsObject())
            .ToList();

        // The order of the fields is compared too, so adding, renaming or moving one means
        // changing this line.
        Assert.Equal("scene open texts controls blocked level coins stars lives", string.Join(' ', looks[0].Select(field => field.Key)));
        Assert.Equal(["Home 50 2", "Home 50 5"], looks.Select(look => $"{look["scene"]} {look["level"]} {look["lives"]}"));

        string[] Run(params string[] words)
        {
            using var game =
                Process.Start(new ProcessStartInfo("dotnet", [Program, .. words, "--data", data.Path]) { RedirectStandardOutput = true })!;
            var said = game.StandardOutput.ReadToEnd();
            game.WaitForExit();
            Assert.Equal(0, game.ExitCode);
            return said.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        }
    }

    /// <summary>
    /// No shared folder is named here, so the documents of the sign-in have to land in `driven`
    /// below the data folder.
    /// </summary>
    [Fact]
    public void A_driven_player_signs_in_away_from_real_ones()
    {
        const string steps = "home; press Settings; press SignIn; press Sign in; press OK; home";
        using var game = Process.Start("dotnet", [Program, "drive", steps, "--data", data.Path]);
        game.WaitForExit();
        Assert.Equal(0, game.ExitCode);
        Assert.True(File.Exists(data.PathOf("driven/documents.db")));
    }

    /// <summary>
    /// The same player folder is used with changing shared folders: sign in at `friends`, visit
    /// `family`, return to `friends`. The last visit presses no sign-in button and must still show
    /// ID 1.
    /// </summary>
    [Fact]
    public void A_look_at_another_shared_folder_signs_nobody_out()
    {
        Drive("home; press Settings; press SignIn; press Sign in; press OK; home", "friends");
        Drive("home", "family");
        Assert.Contains("\"ID: 1\"", Drive("home; press Settings; wait 1; look", "friends"));
        Assert.True(File.Exists(data.PathOf("family/documents.id")));

        // This user's own documents keep their name, also if the option names their folder.
        if (!OperatingSystem.IsLinux()) return;
        // Only on Linux does XDG_DATA_HOME decide where a user's data lies; elsewhere this path
        // would be one more foreign folder and would get a documents.id.
        Drive("home", "Dornapel/cloud");
        Assert.False(File.Exists(data.PathOf("Dornapel/cloud/documents.id")));

        string Drive(string steps, string folder)
        {
            string[] words = [Program, "drive", steps, "--data", data.PathOf("player"), "--cloud", data.PathOf(folder)];
            var start = new ProcessStartInfo("dotnet", words) { RedirectStandardOutput = true };
            // Moves the user's data home into the temporary folder, which makes `Dornapel/cloud`
            // below it the user's own documents for this run.
            start.Environment["XDG_DATA_HOME"] = data.Path;
            using var game = Process.Start(start)!;
            var said = game.StandardOutput.ReadToEnd();
            game.WaitForExit();
            Assert.Equal(0, game.ExitCode);
            return said;
        }
    }

    [Theory]
    [InlineData("--levels", "1")]
    [InlineData("--level", "mine.json")]
    public void Simulations_can_be_printed_as_JSON(string option, string level)
    {
        // The second row holds a bare file name. It becomes a path in the temporary folder, and
        // the level is written there first.
        if (option == "--level")
        {
            level = data.PathOf(level);
            File.WriteAllText(level, """{ "moves": 3, "goals": { "BlueColor": 3 }, "board": ["....", "....", "...."] }""");
        }
        string[] words = [Program, "simulate", option, level, "--runs", "2", "--json"];
        using var game = Process.Start(new ProcessStartInfo("dotnet", words) { RedirectStandardOutput = true })!;
        // The whole output goes to the parser, so one line of other text beside the JSON fails the
        // test.
        using var plays = JsonDocument.Parse(game.StandardOutput.ReadToEnd());
        game.WaitForExit();
        // The outer array has an entry for the level, and its `plays` has one for each of the 2
        // runs.
        Assert.Equal(2, plays.RootElement[0].GetProperty("plays").GetArrayLength());
    }

    [Fact]
    public void A_recording_comes_with_a_list_of_its_sounds()
    {
        var file = data.PathOf("play.wav");
        using var game = Process.Start(
            new ProcessStartInfo("dotnet", [Program, "hear", file, "--level", "1", "--seconds", "1"]) { RedirectStandardOutput = true })!;
        var list = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        Assert.StartsWith("  0.00 LevelGoal", list);
        const int header = 44;
        // Two channels of 44100 samples make 88200 numbers a second, so the range below stands for
        // one to five seconds of sound.
        const int samplesPerSecond = 2 * 44100;
        // Skips the WAV header and reads the rest as 16-bit numbers without copying, in the byte
        // order of the machine.
        var samples = MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(file).AsSpan(header));
        // The start of the level is recorded too, besides the one second that was asked for.
        Assert.InRange(samples.Length, samplesPerSecond, 5 * samplesPerSecond);
        // A file of the right length could still be silent; one sample above 1000, of at most
        // 32767, shows that something was mixed in.
        Assert.Contains(samples.ToArray(), sample => sample > 1000);
    }

    /// <summary>
    /// Polls on the calling thread until the condition holds or the limit passes. The condition
    /// runs many times, so it should only look and change nothing.
    /// </summary>
    private static void Await(Func<bool> condition, string what) =>
        Assert.True(SpinWait.SpinUntil(condition, Patience.Limit), $"never: {what}");
}

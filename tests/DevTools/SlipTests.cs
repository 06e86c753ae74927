/*
 * Writes faulty asset files into a temporary folder, runs the asset checks on it and compares the
 * faults they report. A test either writes small files of its own or copies real assets and
 * changes one spot, so that the fault found must come from that change. Many cases also hold a
 * harmless variant that must stay unreported, since a check that cries wolf is of little use. Copy
 * has to come before Write for the same file, because Copy doesn't overwrite. The last tests cover
 * sounds and the comments that the game's own readers must accept.
 */
using System.Text;
using Dornapel.Game.DevTools.Checks;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.DevTools;

/// <summary>Makes the slips in asset files that people make by hand or with a drawing program. The check must name them.</summary>
public sealed class SlipTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each case, so each case starts with an empty folder.
    /// </summary>
    private readonly TempFolder folder = new();

    /// <summary>
    /// Made anew at each use, so a check works on the files as they are now.
    /// </summary>
    private AssetFiles Assets => new(folder.Path);

    public void Dispose() => folder.Dispose();

    /// <summary>
    /// Each drawing follows the opening tag in Head, so it must bring its own closing tag; the
    /// third lacks it and counts as broken. Null means no fault. Pictures embedded as data, web
    /// links, comments and hidden parts are fine, but a drawing with nothing except hidden parts
    /// has nothing to see.
    /// </summary>
    [Theory]
    [InlineData("""<rect width="9" height="9"/></svg>""", null)]
    [InlineData("""<image width="9" height="9" href="data:image/png;base64,iVBORw0KGgo="/><rect width="9" height="9"/></svg>""", null)]
    [InlineData("""<rect width="9" height="9"/>""", "is broken")]
    [InlineData("""<a href="https://example.org"><rect width="9" height="9"/></a><!-- <image href="old.png"/> --></svg>""", null)]
    [InlineData("""<g display="none"><rect width="9" height="9"/></g></svg>""", "nothing to see")]
    [InlineData("""<image width="9" height="9" xlink:href="berry.png"/></svg>""", "another file, berry.png")]
    [InlineData("""<g display="none"><image href="sketch.png"/><text>Hi</text></g><rect width="9" height="9"/></svg>""", null)]
    [InlineData("""<g visibility="hidden"><text>Hi</text></g><g opacity="0"><text>Hi</text></g><rect width="9" height="9"/></svg>""", null)]
    [InlineData("""<text x="1" y="8">Hi</text><rect width="9" height="9"/></svg>""", "Turn the letters into paths")]
    public void A_drawing_that_is_cut_or_empty_or_needs_something_else_is_reported(string drawing, string? fault)
    {
        const string Head = """<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 9 9">""";
        Write("art/ui/Cup.svg", Head + drawing);
        var faults = new PicturesCheck().FindFaults(Assets).ToList();
        // Assert.Single also makes sure that one slip doesn't lead to several reports.
        if (fault is null) Assert.Empty(faults);
        else Assert.Contains(fault, Assert.Single(faults).Text);
    }

    /// <summary>
    /// The page runs from 0 to 9, and what matters is where a part ends up, not its x alone. An
    /// anchor at the end lets text at 12 run back onto the page, and a shift of 9 moves text from
    /// -5 to 4. An image without a position starts at 0 and so lies on the page.
    /// </summary>
    [Theory]
    [InlineData("""<text x="-9" y="8" font-size="3">note</text>""", false)]
    [InlineData("""<image x="12" width="9" height="9" href="sketch.png"/>""", false)]
    [InlineData("""<image href="sketch.png"/>""", true)]
    [InlineData("""<text y="8">Hi</text>""", true)]
    [InlineData("""<path id="a" d="M1 5h8"/><text><textPath href="#a">Hi</textPath></text>""", true)]
    [InlineData("""<text x="12" font-size="5"><tspan x="12" y="8" text-anchor="end">Hi</tspan></text>""", true)]
    [InlineData("""<text x="-9" font-size="9"><tspan x="-2" y="8">Open</tspan></text>""", true)]
    [InlineData("""<g transform="translate(9)"><text x="-5" y="8">Hi</text></g>""", true)]
    public void Notes_and_sketches_beside_the_page_are_no_fault(string part, bool reachesPage)
    {
        // The rectangle fills the page, so a fault can't come from an empty drawing.
        Write("art/ui/Cup.svg", $"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><rect width="9" height="9"/>{part}</svg>
            """);
        Assert.Equal(reachesPage, new PicturesCheck().FindFaults(Assets).Any());
    }

    /// <summary>
    /// A page of 9 by 12 is too far from square for a drop, while 9 by 9.1 is close enough. The
    /// rope and the cup may have any of these shapes, as they don't have to fill a square.
    /// </summary>
    [Theory]
    [InlineData("drops/RedColor", "9 12", true)]
    [InlineData("drops/RedColor", "9 9.1", false)]
    [InlineData("obstacles/Rope", "9 3", false)]
    [InlineData("ui/Cup", "9 12", false)]
    public void A_picture_that_fills_a_square_needs_a_square_page(string picture, string size, bool isSquashed)
    {
        Write($"art/{picture}.svg", $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {size}"><rect width="9" height="9"/></svg>""");
        var faults = new PicturesCheck().FindFaults(Assets).ToList();
        // Looks for this one message, so other faults in the drawing don't matter here.
        Assert.Equal(isSquashed, faults.Exists(fault => fault.Text.Contains("squashes the picture")));
    }

    [Fact]
    public void A_place_in_a_room_may_have_been_empty()
    {
        // The same empty drawing would be a fault elsewhere. Here it shows a place in a room
        // before anything stood there.
        Write("art/home/pet1/P1_T3.Old.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"></svg>""");
        Assert.Empty(new PicturesCheck().FindFaults(Assets));
    }

    /// <summary>
    /// Each case replaces the first place where the text occurs. Putting a 9 before the digits of x
    /// throws the item out of the room, while moving y from 1540 to 1940 keeps it inside. A page of
    /// 5300 by 4400 is exactly twice 2650 by 2200 and keeps its shape, but 3000 by 2200 doesn't.
    /// </summary>
    [Theory]
    [InlineData(typeof(BlockLayoutCheck), "art/blocks/layout.json", "\"HenBlock\":", "\"HennBlock\":", "Choose from HenBlock.")]
    [InlineData(typeof(BlockLayoutCheck), "art/blocks/layout.json", "\"WoodCutter.Neck\"", "\"WoodCutter.Nek\"", "WoodCutter.Nek.svg")]
    [InlineData(typeof(BlockLayoutCheck), "art/blocks/layout.json", "[[22, 2]", "[[22]", "MilkBottlesBlock.Bottle needs two numbers")]
    [InlineData(typeof(JointsCheck), "art/characters/Dog/joints.json", "\"parent\": \"Body\"", "\"parent\": \"Bodie\"", "no part Bodie")]
    [InlineData(typeof(RoomsCheck), "art/home/pet1/layout.json", "\"OldNew\", \"x\": ", "\"OldNew\", \"x\": 9", "lies outside of the room")]
    [InlineData(typeof(RoomsCheck), "art/home/pet1/layout.json", "\"x\": 1325, \"y\": 1540", "\"x\": 1325, \"y\": 1940", null)]
    [InlineData(typeof(RoomsCheck), "art/home/pet1/Room.svg", "viewBox=\"0 0 2650 ", "viewBox=\"0 0 3000 ", "the page is 3000 x 2200")]
    [InlineData(typeof(RoomsCheck), "art/home/pet1/Room.svg", "viewBox=\"0 0 2650 2200\"", "viewBox=\"0 0 5300 4400\"", null)]
    [InlineData(typeof(EventsCheck), "data/event-calendar.json", "\"Weekly\", \"startDay\"", "\"Monthly\", \"startDay\"",
        "the timer Monthly ignores startDay and endDay")]
    [InlineData(typeof(EventsCheck), "data/event-calendar.json", "\"Weekly\"", "\"Weekly\", \"dateList\": [1]", null)]
    public void A_slip_in_a_file_is_reported_once_and_a_choice_is_not(Type check, string file, string text, string change, string? fault)
    {
        // Brings along what the checks look up besides the changed file. Without these files,
        // missing parts would hide the slip.
        string[] parts = ["art/blocks", "art/characters", "art/sets", "art/backdrops", "art/home/pet1", "clips", "font", "texts"];
        foreach (var part in parts) Copy(part);
        // Needed for the files under data, which aren't among the copied parts.
        Write(file, new AssetFiles(TestBoard.Assets).Read(file));
        // The folder holds just some of the assets, so a check may complain even before the
        // change. These faults are taken away below, which works because equal faults compare as
        // equal.
        var faultsBefore = Find();
        Write(file, ReplaceFirst(Assets.Read(file), text, change));
        var newFaults = Find().Except(faultsBefore).ToList();
        if (fault is null) Assert.Empty(newFaults);
        else Assert.Contains(fault, Assert.Single(newFaults).Text);

        // Creates the check from its type, so a check used here needs a constructor without
        // parameters.
        List<Fault> Find() => [.. ((IAssetCheck)Activator.CreateInstance(check)!).FindFaults(Assets)];
    }

    [Fact]
    public void What_a_screen_lacks_or_squashes_is_reported()
    {
        // Each of the first two pairs holds a right name and a misspelt one. The last two names
        // look like asset names but must not be reported.
        string[] names = ["ui/Card", "ui/Crad", "Button/Play", "Button/Paly", "Language/lost", "no/name"];
        var faults = ScreensCheck.FindFaults(new(TestBoard.Assets), [() => new PoorScene()], names);
        // Four of these come from PoorScene and two from the misspelt names. They are compared by
        // position, so the order counts.
        string[] expected =
        [
            "art/ui/Checkmark.svg: the game stretches", "no sound sounds/Lost.ogg", "no picture art/ui/Crad.svg",
            "no picture art/ui/Lost.svg", "no text \"A lost text\"", "no text \"Button/Paly\"",
        ];
        // Must come before the comparison in pairs, because Zip stops at the end of the shorter
        // list and would hide a surplus fault.
        Assert.Equal(expected.Length, faults.Count);
        Assert.All(expected.Zip(faults), pair => Assert.Contains(pair.First, pair.Second.Text));
    }

    [Fact]
    public void A_bonus_level_that_has_moved_is_reported_with_the_level_in_its_place()
    {
        Copy("levels");
        // Shows that the real levels pass, so the faults below come from the move.
        Assert.Empty(new LevelIndexCheck().FindFaults(Assets));
        // Level 21 must be saved as 22 before 20 is written over it, or the bonus level would be
        // lost. Afterwards 21 holds an ordinary level and 22 the bonus level.
        File.Copy(folder.PathOf("levels/21.json"), folder.PathOf("levels/22.json"), overwrite: true);
        File.Copy(folder.PathOf("levels/20.json"), folder.PathOf("levels/21.json"), overwrite: true);
        // Expects exactly two faults in this order: the number that lost its bonus level, then the
        // one that gained it.
        Assert.Collection(
            new LevelIndexCheck().FindFaults(Assets),
            fault => Assert.Contains("their goal isn't CoinObstacle: 21.", fault.Text),
            fault => Assert.Contains("aren't marked as Bonus: 22.", fault.Text));
    }

    [Fact]
    public void Files_that_cannot_be_read_are_reported_once_and_the_others_are_still_checked()
    {
        // The text breaks off after "frames", so the file can't be read as JSON.
        Write("data/people.json", """{ "avatars": 21, "frames": """);
        // Latin-1 writes the ç as a single byte, which isn't valid UTF-8 at this place.
        File.WriteAllText(folder.PathOf("data/languages.json"), "[\"Français\"]", Encoding.Latin1);
        // Repeats one field of a day and one entry of a reward. The first is a fault, the second
        // is not.
        Write("data/daily-bonus.json", """{ "days": [{ "day": 1, "day": 2, "rewards": { "Coin": 5, "Coin": 9 } }] }""");
        Write("bursts.json", """{ "Tea": { "pictures": [], "coutn": 3 } }""");
        Write("clips/tea.json", """{ "Tea/Idle": { "length": 1, "particles": [[0, "Tea"]], "sounds": [[0, "Sip"]] } }""");
        Write("clips/pot.json", """{ "Pot/Idle": { "length": 1, "sounds": [[0, "Sip"]] } }""");
        Write("clips/cup.json", """{ "Cup/Idle": { "length": 1, "parts": { "cup": { "trun": [[0, 1]] } } } }""");
        // Runs the checks together on a folder that lacks most assets, so other faults are to be
        // expected. The assertions therefore pick out their own file or message.
        var faults = IAssetCheck.FindAll(Assets);
        Assert.Contains("no field \"trun\"", Assert.Single(faults, fault => fault.Contains("cup.json")));
        Assert.Contains("coutn can't be read", Assert.Single(faults, fault => fault.Contains("bursts.json")));
        Assert.Contains("line 1 can't be read", Assert.Single(faults, fault => fault.Contains("people.json")));
        Assert.Contains("save the file as UTF-8", Assert.Single(faults, fault => fault.Contains("languages.json")));
        Assert.Contains(faults, fault => fault.Contains("days[0].day stands 2 times"));
        Assert.DoesNotContain(faults, fault => fault.Contains("Coin stands"));
        // Two clip files name the same missing sound, and each is reported, so one can be mended
        // without losing sight of the other.
        Assert.Equal(2, faults.Count(fault => fault.Contains("no sound sounds/Sip.ogg")));
    }

    /// <summary>
    /// One star from the only level is too little for the room. With five more as a welcome reward,
    /// or with 100 from the level, it is enough.
    /// </summary>
    [Theory]
    [InlineData(1, "{}", true)]
    [InlineData(1, """{ "Star": 5 }""", false)]
    [InlineData(100, "{}", false)]
    public void Rooms_that_cost_more_stars_than_the_levels_pay_are_reported(int pay, string reward, bool isTooLittle)
    {
        // Supplies the one room whose price is set against the stars.
        Copy("art/home/character1");
        Write("data/welcome-rewards.json", reward);
        Write("data/settings.json", """{ "MaxLevel": 1 }""");
        Write("levels/1.json", $$"""
            { "moves": 9, "rewardStar": {{pay}}, "goals": { "BlueColor": 3 }, "board": ["....", "....", "...."] }
            """);
        Assert.Equal(isTooLittle, new StarsCheck().FindFaults(Assets).Any());
    }

    [Fact]
    public void A_sound_that_is_cut_short_is_reported()
    {
        var sound = File.ReadAllBytes(Path.Combine(TestBoard.Assets, "sounds/WheelTick.ogg"));
        Directory.CreateDirectory(folder.PathOf("sounds"));
        File.WriteAllBytes(folder.PathOf("sounds/Whole.ogg"), sound);
        // Leaves out the last nine bytes, so the start of the file is still intact and just the
        // end is missing.
        File.WriteAllBytes(folder.PathOf("sounds/Cut.ogg"), sound[..^9]);
        // Assert.Single also proves that the whole sound isn't reported.
        Assert.Contains("sounds/Cut.ogg", Assert.Single(new SoundsCheck().FindFaults(Assets)).Text);
    }

    [Fact]
    public void The_tables_beside_the_pictures_may_have_comments()
    {
        // Adds a comment at the top and a comma before the first closing bracket, two things that
        // strict JSON forbids.
        foreach (var file in (string[])["art/characters/Dog/joints.json", "art/sets/sets.json"])
            Write(file, "// A comment\n" + ReplaceFirst(new AssetFiles(TestBoard.Assets).Read(file), "]", ",]"));
        // Reads the tables through the game's own classes and not through a check, since the game
        // itself must accept them.
        using var gallery = new Gallery(folder.PathOf("art"), cacheFolder: null, Log.Silent);
        Assert.Equal("Dog", new Puppet(gallery, "Dog", unit: 1).Name);
        Assert.Equal(2, new BoardViewSets(gallery).Boards.Count);
        Assert.Equal("Hi", new Translation("""{ /* A comment */ "Hello": "Hi" }""").KeyValueList["Hello"]);
    }

    /// <summary>
    /// Replaces the first match and leaves later ones alone. If the text has gone from the real
    /// asset, it fails at once, as the test would otherwise examine an unchanged file.
    /// </summary>
    private static string ReplaceFirst(string content, string text, string other)
    {
        var at = content.IndexOf(text, StringComparison.Ordinal);
        Assert.True(at >= 0, $"Nothing says {text} any more.");
        return content[..at] + other + content[(at + text.Length)..];
    }

    /// <summary>
    /// Creates missing folders and overwrites a file that is already there.
    /// </summary>
    private void Write(string file, string content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(folder.PathOf(file))!);
        File.WriteAllText(folder.PathOf(file), content);
    }

    /// <summary>
    /// Copies a folder of the real assets with its subfolders and keeps the relative paths, so the
    /// checks find the files where they expect them. It throws if a file is already there.
    /// </summary>
    private void Copy(string part)
    {
        var from = Path.Combine(TestBoard.Assets, part);
        foreach (var file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            var copy = folder.PathOf(Path.GetRelativePath(TestBoard.Assets, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    /// <summary>
    /// Has four faults on purpose: a stretched picture, a missing picture, a missing text and a
    /// missing sound.
    /// </summary>
    private sealed class PoorScene : SmallScene
    {
        protected override void Build()
        {
            // A size of 400 by 100 pulls the checkmark out of shape.
            Add(new Panel(Stage.Gallery["ui/Checkmark"]) { Size = new(400, 100) }, 0, 0);
            Add(new Sprite(Stage.Gallery["ui/Lost"]), 0, 0);
            _ = Stage.Texts["A lost text"].ToString();
            Stage.Sound("Lost");
        }
    }
}

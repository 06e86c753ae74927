/*
 * Checks that level files are read correctly, that broken ones are refused with useful messages,
 * and that readable ones start well. Most tests pass text to LevelReader.Read and look at the
 * resulting data or at the faults of the BrokenLevelException. Others go on to build a
 * MyCandyLevelMaster, because some properties only show on a real board. Stored and Files supply
 * the levels, which serve both as plain input and as raw material for random damage.
 */
using System.Text.Json;
using System.Text.RegularExpressions;
using CsCheck;
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Levels;

public class LevelFileTests
{
    /// <summary>
    /// Empty, as these tests look at boards and not at animations.
    /// </summary>
    private static readonly ClipLibrary Clips = new([], Log.Silent);

    /// <summary>
    /// Text that is likely to upset a parser: nothing at all, wrong types, stray brackets and
    /// numbers out of range.
    /// </summary>
    private static readonly string[] Damage = ["", "null", "-1", "1e99", "\"", "}", "[]", "{}", "99999999999", "x", "true"];

    [Fact]
    public void A_stored_level_with_kinds_as_numbers_and_an_unknown_field_can_be_read()
    {
        var level = LevelReader.Read("57", Stored());
        Assert.Equal((boardWidth: 3, boardHeight: 3, totalMoves: 12, rewardStar: 2),
            (level.boardWidth, level.boardHeight, level.totalMoves, level.rewardStar));
        // Stored lists the squares row by row with x running fastest, so the last one is (2,2),
        // the only square with a pattern.
        var spawner = level.squaresItem[^1];
        Assert.Equal(CandySpawnPatternEnumTypes.Once, spawner.spawnPattern!.CandyPatterntype);
        // The stored item has no drop type, so it makes random colours.
        Assert.Equal(DropItemType.RandomDropColor, spawner.spawnPattern.patternItems[0].dropItemType);
        using var play = new MyCandyLevelMaster(level, seed: 1, new(), Clips, Log.Silent);
        // The three squares checked here each differ in one way in Stored: (0,0) has the obstacle,
        // (1,1) has no drop data, and (2,0) has square type 0.
        Assert.Equal(ObstacleItemType.SimpleBox2, play.Level.Board[0, 0].PriorObstacle!.Type);
        Assert.True(play.Level.Board[1, 1].IsEmpty);
        Assert.False(play.Level.Board[2, 0].IsBase);
    }

    [Fact]
    public void Letters_on_a_board_become_sweets_obstacles_blocks_and_portals()
    {
        var level = LevelReader.Read("x", """
            {
              "moves": 9,
              "colours": "bgyr",
              "goals": { "SimpleBox": 2, "MilkBottle": 5 },
              "legend": { "2": "SimpleBox2", "i": "IceObstacleLayer1", "A": "portalIn1", "V": "portalOut1 exitPoint",
                  "r": "RedColor turn3" },
              "spawners": { "s": { "isGenerator": true, "patternItems": [{ "dropItemType": "BlueCup" }] } },
              "blocks": { "M": { "SquareGroupBlockType": "MilkBottlesBlock", "itemAmount": 5 } },
              "board": [
                "s.2.",
                "MMi.",
                "MM r",
                "A.V.",
              ],
              "over": [[
                "",
                "",
                "",
                "i"
              ]]
            }
            """);
        // Rows are written from the top, so the first row is y = 3 and "A.V." is y = 0.
        var squares = level.squaresItem.ToDictionary(square => (square.x, square.y));
        // The four "M" cover x = 0 to 1 and y = 1 to 2, and the block is recorded once, at its
        // upper left square.
        Assert.Equal((0, 2), (level.squareGroupBlocks.Single().x, level.squareGroupBlocks.Single().y));
        // A box fills its square, so no sweet lies there, while the ice at (2,2) has a random
        // sweet inside.
        Assert.Equal(DropItemType.None, squares[(2, 3)].dropItemData!.dropType);
        Assert.Equal(DropItemType.RandomDropColor, squares[(2, 2)].dropItemData!.dropType);
        Assert.Equal(SquareEnum.None, squares[(2, 1)].squareType);
        Assert.Equal((DropItemType.RedColor, 3), (squares[(3, 1)].dropItemData!.dropType, squares[(3, 1)].rotationValue));
        // The "i" comes from the "over" layer and joins the portal entrance that the board already
        // has on this square.
        Assert.Equal(ObstacleItemType.IceObstacleLayer1, squares[(0, 0)].obstaclesItemData.Single().obstacleType);
        Assert.Equal((inX: 0, inY: 0, outX: 2, outY: 0),
            (level.candyPortalData[0].inX, level.candyPortalData[0].inY, level.candyPortalData[0].outX, level.candyPortalData[0].outY));
        // One legend entry can hold several words, so "V" is both the portal's exit and an exit
        // point.
        Assert.True(squares[(2, 0)].exitPoint);
        // Every column is filled from the top, not only the one with the "s".
        Assert.Equal(
            [(0, 3), (1, 3), (2, 3), (3, 3)], level.squaresItem.Where(square => square.spawn).Select(square => (square.x, square.y)));
    }

    [Fact]
    public void All_faults_are_reported_at_once()
    {
        // Each part of this level is wrong in its own way, and reading must not stop at the first
        // fault. The "?" is the third square of the top row of three, hence [2,2], and the "A"
        // below it is [2,1].
        var broken = Assert.Throws<BrokenLevelException>(() => LevelReader.Read("levels/7.json", """
            { "moves": 0, "colour": "b", "colours": "bgx", "goals": { "RedColor": 0 }, "board": ["..?", "..A", "..."],
                "legend": { "A": "SimpelBox portalIn1" } }
            """));
        string[] expected = ["\"colour\"", "\"x\"", "[2,2]: \"?\"", "[2,1]: nothing is called \"SimpelBox\"", "moves: 0", "RedColor",
            "portal 1 has no exit"];
        // Only the telling part of each fault is compared, so the wording around it may change.
        foreach (var part in expected) Assert.Contains(broken.Faults, fault => fault.Contains(part));
        Assert.All(broken.Message.Split('\n'), line => Assert.StartsWith("levels/7.json: ", line));
    }

    [Theory]
    [InlineData("{ \"moves\": \"many\" }", "x: line 1: \"moves\" won't do. docs/levels.md says what belongs there.")]
    [InlineData("{ \"moves\": 9,\n\"spawners\": { \"s\": { \"CandyPatterntype\": \"Onec\" } } }",
        "x: line 2: \"spawners.s.CandyPatterntype\" won't do. Choose from Loop, Shuffle, Once, ShuffleFirst.")]
    [InlineData("{ \"moves\": 9 \"goals\": {} }", "x: line 1: '\"' is invalid after a value. Expected either ',', '}', or ']'.")]
    public void A_typing_error_is_reported_with_its_line(string text, string message) =>
        Assert.Equal(message, Assert.Throws<BrokenLevelException>(() => LevelReader.Read("x", text)).Message);

    [Fact]
    public void A_misspelt_goal_is_reported_with_the_valid_names()
    {
        var broken = Assert.Throws<BrokenLevelException>(() => LevelReader.Read("x", """{ "goals": { "Reds": 3, "Blues": 4 } }"""));
        // One fault for each wrong name. The missing moves and board add none here.
        Assert.Equal(2, broken.Faults.Count);
        Assert.All(broken.Faults, fault => Assert.Contains("Choose from BlueColor, GreenColor,", fault));
    }

    [Theory]
    [InlineData("\"goals\": {", "}")]
    [InlineData("\"board\": [\"...\"],", "")]
    public void Only_about_a_hundred_of_countless_wrong_names_are_reported(string before, string after)
    {
        // With the first case, the text becomes { "goals": {"a":0,"a":0,...}}, and with the second
        // the wrong names are fields of the level itself.
        var names = string.Join(',', Enumerable.Repeat("\"a\":0", 100_000));
        var broken = Assert.Throws<BrokenLevelException>(() => LevelReader.Read("x", $"{{{before}{names}{after}}}"));
        // The list is cut off near a hundred, with some room for faults that are added besides the
        // names.
        Assert.InRange(broken.Faults.Count, 100, 110);
    }

    [Fact]
    public void A_damaged_file_is_refused_or_played_but_never_crashes()
    {
        var files = Files().Select(File.ReadAllText).Append(Stored()).ToArray();
        // Both ends of the range are included, so 0 to 10 covers the eleven entries of Damage. It
        // has to grow with that array.
        var replacements = Gen.OneOf(Gen.Int.Select(number => $"{number}"), Gen.Int[0, 10].Select(n => Damage[n]));
        Gen.Select(Gen.Int[0, files.Length - 1].Select(n => files[n]), Gen.Double[0, 1], Gen.Int[0, 12], replacements)
            .Sample((file, place, length, replacement) =>
        {
            var start = (int)(place * file.Length);
            // Overwrites up to 12 characters. In a file of 1000 characters, place 0.25 and length
            // 12 replace those from 250 to 261. Length 0 only inserts, and the minimum keeps the
            // cut inside the file.
            var text = file[..start] + replacement + file[Math.Min(file.Length, start + length)..];
            try
            {
                using var play = new MyCandyLevelMaster(LevelReader.Read("x", text), seed: 1, new(), Clips, Log.Silent);
                play.InitMatch3LevelData();
                // Damage that survives reading may still break the running level, so it is also
                // played for a second.
                play.Level.Clock.Advance(1);
            }
            catch (Exception e) when (e is BrokenLevelException or RegexMatchTimeoutException)
            {
                // The JSON reader uses a regular expression, which times out if the device stalls for a fifth of a second.
            }
        }, iter: 3000);
    }

    /// <summary>
    /// Only names are passed on, so each level appears as its own short test case.
    /// </summary>
    public static TheoryData<string> Levels => [.. Files().Select(file => Path.GetFileName(file))];

    [Theory]
    [MemberData(nameof(Levels))]
    public void Every_play_begins_with_a_possible_move_and_without_a_match(string file)
    {
        var data = LevelReader.Read(file, File.ReadAllText(Path.Combine(TestBoard.Assets, "levels", file)));
        // The first sweets depend on the seed, so one good start proves little.
        for (var seed = 0ul; seed < 200; seed++)
        {
            using var play = new MyCandyLevelMaster(data, seed, new(), Clips, Log.Silent);
            Assert.True(play.Level.Search.IsAnyPosibilityMovesLeft, $"{file}, seed {seed}: no move");
            Assert.DoesNotContain(play.Level.Board, square => play.Level.Matches.FindFittedTemplate(square.Pos) is not null);
        }
    }

    /// <summary>
    /// In the first case, colours 3 to 5 are unneeded and equally rare, and the first of them is
    /// chosen. In the last case both colours are needed, so nothing changes.
    /// </summary>
    [Theory]
    [InlineData(new[] { 100, 100, 100, 100, 100 }, new[] { 1, 2 }, new[] { 100, 100, 15, 100, 100 })] // 15 % of 100 with five colours
    [InlineData(new[] { 100, 10, 0 }, new int[0], new[] { 100, 5 })] // 50 % of 10 with two colours. The third has no weight.
    [InlineData(new[] { 100, 100 }, new[] { 1, 2 }, new[] { 100, 100 })]
    public void Easy_mode_makes_the_rarest_unneeded_colour_even_rarer(int[] weights, int[] needed, int[] easyWeights)
    {
        // Types are numbered from 1, so the first weight belongs to type 1, which is how the
        // numbers in "needed" are meant as well.
        var colours = new DropCandyItemSetModel(weights.Select((weight, place) => ((DropItemType)(place + 1), (double)weight)));
        var hasChanged = colours.EasyModeAdjust(needed.Select(colour => (DropItemType)colour).ToHashSet());
        // The returned value has to agree with the weights. Dropping a colour without weight makes
        // the lists differ too.
        Assert.Equal(!weights.SequenceEqual(easyWeights), hasChanged);
        Assert.Equal(easyWeights, colours.Drops.Select(drop => (int)drop.Weight));
    }

    /// <summary>
    /// The digit keeps out files in the folder that aren't numbered levels.
    /// </summary>
    private static IEnumerable<string> Files() =>
        Directory.GetFiles(Path.Combine(TestBoard.Assets, "levels")).Where(file => char.IsDigit(Path.GetFileName(file)[0]));

    /// <summary>A level in the stored form, in which every kind is a number.</summary>
    private static string Stored()
    {
        // The outer loop runs over y, so the squares come row by row from the bottom. A test
        // relies on (2,2) being last.
        var squares = from y in Enumerable.Range(0, 3)
                      from x in Enumerable.Range(0, 3)
                      select new
                      {
                          x,
                          y,
                          squareType = (x, y) == (2, 0) ? 0 : 1,
                          dropItemData = (x, y) == (1, 1) ? null : new { dropType = (x, y) == (0, 0) ? 0 : 50 },
                          obstaclesItemData = (x, y) == (0, 0) ? new[] { new { obstacleType = 102 } } : [],
                          spawn = y == 2,
                          spawnPattern =
                              (x, y) == (2, 2) ? new { CandyPatterntype = 2, patternItems = new[] { new { obstacleItemType = 0 } } } : null,
                      };
        // The types and weights in numberOfDrop belong together by position. The field
        // somethingNew is unknown to the reader, which must pass over it, though it reports
        // unknown fields in hand-written levels.
        return JsonSerializer.Serialize(new
        {
            boardWidth = 3,
            boardHeight = 3,
            numberOfDrop = new { dropItemTypes = new[] { 1, 2, 3, 4 }, dropPosibility = new[] { 100f, 50.5f, 100f, 100f } },
            totalMoves = 12,
            rewardStar = 2,
            targetItems = new[] { new { type = 1, targetItemAmount = 3 } },
            squaresItem = squares,
            somethingNew = 5,
        });
    }
}

/*
 * Lets robots play small levels and checks which goals and lesson steps are reported as out of
 * reach. Each case builds a level as JSON text, reads it with LevelReader, passes it to the shared
 * LevelProof and matches the joined texts of its findings against a pattern. An empty pattern
 * means that nothing may be found.
 */
using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.Levels;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.DevTools;

public class LevelProofTests
{
    /// <summary>
    /// The letter C stands for a block that takes in four boxes. The boards that use it draw it as
    /// two by two squares.
    /// </summary>
    private const string Collector =
        """ "blocks": { "C": { "SquareGroupBlockType": "CandyCollectorBlock", "targetType": "SimpleBox", "itemAmount": 4 } } """;
    private const string Cups = """ "spawners": { "s": { "patternItems": [{ "dropItemType": "BlueCup" }] } } """;
    /// <summary>
    /// Lets no cup onto the board at any time, so the spawner can't deliver the three that the goal
    /// asks for.
    /// </summary>
    private const string NoCupOnBoard =
        """ "limitBoardItemData": { "dropItemLimitsData": [{ "dropType": "BlueCup", "boardLimit": 0, "levelLimit": 3 }] } """;

    /// <summary>
    /// Static, so the clips are loaded once for all cases.
    /// </summary>
    private static readonly LevelProof Robots = new(ClipLibrary.Load(new(TestBoard.Assets), Log.Silent), Log.Silent);

    /// <summary>
    /// A slash separates the rows of a board. The number in a finding is what is missing from the
    /// goal: the carpet can reach 18 squares, so a goal of 19 reports 1.
    /// </summary>
    [Theory]
    [InlineData("BlueColor", 40, "...../...../...../.....", "", "")]
    [InlineData("IceLayer", 2, "...../..i../..F../.....", "", "IceLayer: 1 can't be reached.")] // a sunflower never goes away
    [InlineData("BackCarpet", 18, "...../..L../..k../.....", "", "")] // of 20 squares, a clock closes one, and one has its carpet already
    [InlineData("BackCarpet", 19, "...../..L../..k../.....", "", "BackCarpet: 1 can't be reached.")]
    [InlineData("ChocoKulfi", 1, "...../..h../...../.....", "", "ChocoKulfi: 1 can't be reached.")] // only breaking ice frees kulfis
    [InlineData("BlueCup", 1, "...../..U../...../xxxxx", "", "BlueCup: 1 can't be reached.")]
    [InlineData("BlueCup", 1, "..c../...../LLLLL/xxxxx", "", "BlueCup: 1 can't be reached.")]
    [InlineData("BlueCup", 3, "..s../...../...../xxxxx", $"{Cups}, {NoCupOnBoard}", "BlueCup: 3 can't be reached.")]
    [InlineData("SimpleBox", 4, "...../CC.../CC.../##.##", Collector, "")]
    [InlineData("DiamondRing", 1, "...../CC.../CC.../##.#d", Collector, "")] // the collector stays a box short, but is no goal
    [InlineData("Balloon", 1, "..f../...../...../.....", "", "Balloon: 1 can't be reached in [1-4] of 5 plays.")]
    [InlineData("GreenColor", 30, "..s../...../...../..x..", Cups, "The board keeps moving by itself for more than a minute.")]
    [InlineData("SimpleBox", 2, "LLL/#L#/gLy", "", "No swap is left.")]
    public void Levels_that_cannot_be_won_are_found(string goal, int amount, string board, string fields, string pattern)
    {
        // The robots play without a limit of moves.
        var level = LevelReader.Read("x", $$"""
            {
              "moves": 1, "colours": "bgyp", "goals": { "{{goal}}": {{amount}} },
              "legend": {
                "i": "IceLayer1", "F": "SunFlower1 IceLayer1", "U": "SunFlower1 BlueCup", "L": "Clock1", "k": "BackCarpet",
                "h": "ChocoKulfi2x1H", "f": "FlyBalloon1", "d": "DiamondRing1", "x": "exitPoint"
              },
              {{(fields == "" ? "" : $"{fields},")}}
              "board": ["{{board.Replace("/", "\", \"", StringComparison.Ordinal)}}"]
            }
            """);
        var findings = Robots.Try(level);
        // The texts are matched as a regular expression from start to end, so an extra finding
        // fails the case too. In "[1-4] of 5 plays" the brackets accept any count from 1 to 4,
        // because chance decides how many plays fall short.
        Assert.Matches($"^{pattern}$", string.Join(' ', findings.Select(finding => finding.Text)));
        // A goal missed in just some of the plays is a warning. One that is missed in all of them
        // is not, and neither is a board that can't go on.
        Assert.All(findings, finding => Assert.Equal(finding.Text.Contains("of 5 plays"), finding.IsWarning));
    }

    /// <summary>
    /// The move 3,2-3,1 swaps p and b in the two middle rows, which turns "gppbg" into "gpppg", a
    /// line of three. The move 0,0-0,1 makes no line. The dots leave colours to chance, so there
    /// the same move works in some plays and not in others.
    /// </summary>
    [Theory]
    [InlineData("3,2-3,1", "ypgyp/gybpg/gppbg/ygygy", "")]
    [InlineData("0,0-0,1", "ypgyp/gybpg/gppbg/ygygy", "Nobody sees step 2 of the lesson: its move does nothing there.")]
    [InlineData("2,2-2,1", "...../.._../...../.....", "Nobody sees step 2 of the lesson in [1-4] of 5 plays: its move does nothing there.")]
    [InlineData("2,2-2,1", "...../..b../...../.....", "Nobody sees step 2 of the lesson in [1-4] of 5 plays: its move does nothing there.")]
    public void A_step_of_the_lesson_that_is_never_shown_is_found(string move, string board, string pattern)
    {
        // The lesson shows the goals first, which makes the swap step 2 in the findings.
        var level = LevelReader.Read("x", $$"""
            {
              "moves": 9, "colours": "bgyp", "goals": { "BlueColor": 20 }, "lesson": { "goals": "goals", "{{move}}": "swap" },
              "board": ["{{board.Replace("/", "\", \"", StringComparison.Ordinal)}}"]
            }
            """);
        Assert.Matches($"^{pattern}$", string.Join(' ', Robots.Try(level).Select(finding => finding.Text)));
    }
}

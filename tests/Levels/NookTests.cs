using Dornapel.Game.Levels;

namespace Dornapel.Tests.Levels;

public class NookTests
{
    // "c" is a cup, "s" a spawner of cups, "x" an exit, ">" a belt, "w" a square with a wall below it, and "n" a column's top that has
    // no spawner. The portal "1" leads to "A". Boxes ("#") count as cleared, but a letter box ("l") and a big penguin ("G") stay.
    // The nooks are written as [column,row], counted from the bottom left.
    [Theory]
    [InlineData(".c./.../xxx", "")]
    [InlineData(".c./.../ x ", "[0,1] [2,1]")]
    [InlineData("c..../...../xx...", "[2,0] [3,0] [4,0]")]
    [InlineData(".c./xxx/...", "[0,0] [1,0] [2,0]")]
    [InlineData(".c./.#./x#x", "[1,0]")]
    [InlineData(".c./.l./xxx", "[1,2]")]
    [InlineData(".c./.w./xxx", "[1,1]")]
    [InlineData(".s./.../x.x", "[1,0]")]
    [InlineData(".c./.../>>x", "")]
    [InlineData("xc./.../>>>", "[0,0] [1,0] [2,0]")]
    [InlineData("c A/. ./1 x", "")]
    [InlineData("c A ./. . ./1 . x", "[2,0]")]
    [InlineData(".c../.GG./xGGx", "[1,2] [2,2]")]
    [InlineData(" c. /nGGn/xGGx", "")]
    public void Squares_where_a_cup_would_be_stuck_are_found(string board, string nooks)
    {
        var blocks = board.Contains('G') ? """ "blocks": { "G": { "SquareGroupBlockType": "BigPenguin" } }, """ : "";
        var level = LevelReader.Read("x", $$"""
            {
              "moves": 9, "goals": { "BlueCup": 1 }, {{blocks}}
              "legend": {
                "x": "exitPoint", "l": "LetterBoxCandy1", "w": "RopeDown", "n": "noSpawn", "1": "portalIn1", "A": "portalOut1"
              },
              "spawners": { "s": { "patternItems": [{ "dropItemType": "BlueCup" }, {}] } },
              "board": ["{{board.Replace("/", "\", \"", StringComparison.Ordinal)}}"]
            }
            """);
        Assert.Equal(nooks, string.Join(' ', Nooks.Find(level)));
    }

    [Theory]
    [InlineData(0, 2)]
    [InlineData(2, 0)]
    public void No_cup_gets_from_the_upper_area_to_an_exit_in_the_lower_one_whichever_is_played_first(int startOfFirst, int startOfSecond)
    {
        var level = LevelReader.Read("x", $$"""
            {
              "moves": 9, "goals": { "BlueCup": 1 }, "legend": { "x": "exitPoint" },
              "multiBoardBase": [
                { "index": 1, "startY": {{startOfFirst}}, "endX": 2, "endY": {{startOfFirst + 1}} },
                { "index": 2, "startY": {{startOfSecond}}, "endX": 2, "endY": {{startOfSecond + 1}} }
              ],
              "spawners": { "s": { "patternItems": [{ "dropItemType": "BlueCup" }, {}] } },
              "board": ["c..", "...", "s..", "xxx"]
            }
            """);
        Assert.Equal("[0,2] [1,2] [2,2]", string.Join(' ', Nooks.Find(level)));
        // The only fault is that the spawner in the lower area makes nothing.
        Assert.StartsWith("[0,1]: the area above feeds this column", Assert.Single(GoalCheck.FindFaults(level)));
    }

    [Theory]
    [InlineData("...", "...", ">>v", "^<<", "")]
    [InlineData("...", ">>v", "^<<", "...", "[0,1]: the belt runs on into another area")]
    [InlineData("...", "...", "11.", "...", "")]
    [InlineData("...", "..1", "1..", "...", "[2,2]: the belt runs on into another area")]
    public void A_belt_in_two_areas_is_reported(string top, string upper, string lower, string bottom, string expected)
    {
        var level = LevelReader.Read("x", $$"""
            {
              "moves": 9, "goals": { "RedColor": 1 }, "board": ["...", "...", "...", "..."],
              "legend": { "1": "TransporterObstacleRight beltPortal1" },
              "multiBoardBase": [{ "index": 1, "endX": 2, "endY": 1 }, { "index": 2, "startY": 2, "endX": 2, "endY": 3 }],
              "over": [["{{top}}", "{{upper}}", "{{lower}}", "{{bottom}}"]]
            }
            """);
        var faults = GoalCheck.FindFaults(level).ToList();
        if (expected == "") Assert.Empty(faults);
        else Assert.StartsWith(expected, Assert.Single(faults));
    }
}

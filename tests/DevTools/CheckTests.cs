using Dornapel.Game.DevTools.Checks;
using Dornapel.Game.Levels;
using Dornapel.Platform.Storage;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.DevTools;

public class CheckTests
{
    [Fact]
    public void One_level_is_checked_with_its_texts()
    {
        const string Level = """
            { "moves": 9, "goals": { "BlueColor": 9 }, "lesson": { "goals": "nowhere" }, "board": ["....", "....", "...."] }
            """;
        var faults = new LevelFilesCheck().FindAllFaults(new(TestBoard.Assets), "mine.json", () => LevelReader.Read("mine.json", Level));
        Assert.Contains("Tutorial/nowhere is missing", Assert.Single(faults));
    }

    [Fact]
    public void What_the_game_brings_along_is_in_order() => Assert.Empty(IAssetCheck.FindAll(new AssetFiles(TestBoard.Assets)));
}

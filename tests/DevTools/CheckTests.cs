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
    public void A_file_of_figures_names_no_text_and_no_picture_that_is_not_there()
    {
        using var folder = new TempFolder();
        AssetFiles assets = new(folder.Path);
        assets.Replace("texts/English.json", """{ "Event/Tea": "Tea" }"""u8);
        assets.Replace("art/ui/Cup.svg", ""u8);
        assets.Replace("data/tea.json", """{ "title": "Event/Tea", "picture": "ui/Cup", "lost": "ui/Spoon" }"""u8);
        Assert.Contains("ui/Spoon", Assert.Single(new NamedThingsCheck().FindFaults(assets)));
    }

    [Fact]
    public void What_the_game_brings_along_is_in_order() => Assert.Empty(IAssetCheck.FindAll(new AssetFiles(TestBoard.Assets)));
}

using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.Editor;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Tests.Editor;

/// <summary>A saved level is the same as the one in the editor.</summary>
public sealed class SavedLevelTests
{
    private static readonly DiskFileStore GameLevels = new(Path.Combine(AssetFolder.Find(), "levels"));

    private static LevelFiles FilesIn(IFileStore game) => new(game, new MemoryFileStore(), new DiskFileStore(""), new(new(), Log.Silent));

    [Fact]
    public void Every_level_of_the_game_is_the_same_after_a_save_and_still_a_picture_in_letters()
    {
        var saved = new MemoryFileStore(GameLevels);
        var robot = new LevelSimulator(new([], Log.Silent), Log.Silent);
        var files = FilesIn(saved);
        foreach (var number in files.Numbers())
        {
            var name = $"{number}.json";
            var before = GameLevels.Read(name)!;
            files.SaveLevel(new(number), files.Open(new(number))!);
            var after = saved.Read(name)!;

            Assert.Equal(LevelWriter.WriteStored(LevelReader.Read(name, before)), LevelWriter.WriteStored(LevelReader.Read(name, after)));
            Assert.Equal(LevelDrafts.CommentOf(before), LevelDrafts.CommentOf(after));
            Assert.Contains("\"board\": [\n", after);
            Assert.Empty(LevelReader.FindUnknownFields(after));
            Assert.Empty(LevelReader.FindUnknownFields(LevelWriter.WriteStored(LevelReader.Read(name, after))));

            // A save doesn't fall back on the stored form of these fields.
            Assert.True(before.Contains("tutorialBaseData") || !after.Contains("tutorialBaseData"), name);
            Assert.True(before.Contains("squareGroupBlocks") || !after.Contains("squareGroupBlocks"), name);

            // The same robot gets the same result from both files.
            if (number % 20 == 0) Assert.Equal(EndOf(before), EndOf(after));

            int EndOf(string text) => robot.PlayOnce(new(LevelReader.Read(name, text), number), seed: 3).Fingerprint;
        }
    }

    [Fact]
    public void Fields_that_no_panel_edits_survive_in_both_forms()
    {
        var level = CandyEditorLevelController.NewLevel(5, 5);
        level.superRocket.Add(new() { mainX = 2, value = 7, superRocketType = SuperRocketDirection.Left });
        level.candyInfoData = new() { picture = "board/CardAreas", descText = "Crème \"brûlée\"" };
        level.numberOfDrop.dropPosibility[0] = 12.5f;

        foreach (var text in new[] { LevelWriter.WriteStored(level), LevelWriter.Write(new LevelDraft(level) { Comment = "One\nTwo" }) })
            Assert.Equal(LevelWriter.WriteStored(level), LevelWriter.WriteStored(LevelDrafts.Read("a", text).Level));
        Assert.Equal("One\nTwo", LevelDrafts.CommentOf("// One\n{ /* Two */ \"moves\": 3 // Three\n}"));
    }

    [Theory]
    [InlineData("{ \"moves\": ", "line 1")]
    [InlineData("{ \"board\": [\"...\", \".?.\", \"...\"] }", "[1,1]")]
    [InlineData("{ \"board\": [\"..\"] }", "2 columns")]
    [InlineData("{ \"board\": [\"...\", \"...\", \"...\"], \"disabledBoosterTypes\": [77] }", "77")]
    [InlineData("{ \"board\": [\"...\", \"...\", \"...\"], \"candyInfoData\": { \"headerTxt\": \"Cups\" } }", "candyInfoData.headerTxt")]
    public void A_file_that_would_lose_data_is_not_opened(string text, string fault) =>
        Assert.Contains(fault, Assert.Throws<BrokenLevelException>(() => LevelDrafts.Read("a.json", text)).Message);

    [Fact]
    public void Opening_a_damaged_file_mentions_its_unsaved_work()
    {
        var game = new MemoryFileStore(GameLevels);
        var own = new MemoryFileStore();
        var files = new LevelFiles(game, own, own, new(new(), Log.Silent));
        var unsavedPath = files.KeepUnsaved(new(3), new(CandyEditorLevelController.NewLevel(4, 4)));
        game.Write("3.json", "{"u8);
        Assert.Contains(unsavedPath, Assert.Throws<BrokenLevelException>(() => files.Open(new(3))).Message);
    }

    [Fact]
    public void A_profile_saves_into_its_own_folder_and_is_remembered()
    {
        var game = new MemoryFileStore(GameLevels);
        var own = new MemoryFileStore();
        var store = new Preferences();
        var files = new LevelFiles(game, own, own, new(store, Log.Silent));
        Assert.False(files.Profiles.TryToCreateProfile("../up"));
        Assert.True(files.Profiles.TryToCreateProfile("Mara"));
        Assert.False(files.Profiles.TryToCreateProfile("mara"));
        files.SaveLevel(new(3), new(CandyEditorLevelController.NewLevel(4, 4)) { Difficulty = CandyLevelDifficulty.Bonus });

        files = new(game, own, own, new(store, Log.Silent));
        Assert.Equal("{\"currentSelectedProfileName\":\"Mara\"}", store.Get("LevelEditorPrefsData"));
        Assert.True(files.Open(new(3)) is { Level.boardWidth: 4, Difficulty: CandyLevelDifficulty.Bonus });
        Assert.Equal(CandyLevelDifficulty.HardLevel, files.Open(new(20))!.Difficulty);
        Assert.Equal(GameLevels.Read("3.json"), game.Read("3.json"));
        Assert.Equal("etc/x.csv", files.Keep("/../../etc/x.csv", []));
    }
}

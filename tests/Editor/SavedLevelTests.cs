/*
 * Checks that a level survives the way from file to editor and back. The tests send levels through
 * LevelFiles, LevelDrafts, LevelReader and LevelWriter, and compare two levels by the text that
 * LevelWriter.WriteStored makes of them, so the layout and comments of the files don't matter. The
 * game's levels come from one DiskFileStore; tests that write put a MemoryFileStore over it and
 * can still compare with the files below. Damaged files must be refused with a message that leads
 * to the fault.
 */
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
    /// <summary>
    /// Shared by the tests of this class, although xUnit creates a new instance for each case. Its
    /// content serves as the expected text, so write through a MemoryFileStore on top and not
    /// through this store.
    /// </summary>
    private static readonly DiskFileStore GameLevels = new(Path.Combine(AssetFolder.Find(), "levels"));

    /// <summary>
    /// Starts with empty preferences and thus without a selected profile, so SaveLevel writes into
    /// `game`, where the caller looks for the result.
    /// </summary>
    private static LevelFiles FilesIn(IFileStore game) =>
        new(game, own: new MemoryFileStore(), named: new DiskFileStore(""), profiles: new(new(), Log.Silent));

    [Fact]
    public void Saving_a_level_of_the_game_changes_nothing_and_still_draws_its_board_in_letters()
    {
        var saved = new MemoryFileStore(GameLevels);
        var robot = new LevelSimulator(clips: new([], Log.Silent), Log.Silent);
        var files = FilesIn(saved);
        foreach (var number in files.Numbers())
        {
            var name = $"{number}.json";
            var before = GameLevels.Read(name)!;
            files.SaveLevel(new(number), files.Open(new(number))!);
            var after = saved.Read(name)!;

            // Compares in the stored form because saving may change the layout of the text.
            // Comments get lost in that form, which is why they are compared separately below.
            Assert.Equal(LevelWriter.WriteStored(LevelReader.Read(name, before)), LevelWriter.WriteStored(LevelReader.Read(name, after)));
            Assert.Equal(LevelDrafts.CommentOf(before), LevelDrafts.CommentOf(after));
            Assert.Contains("\"board\": [\n", after);
            Assert.Empty(LevelReader.FindUnknownFields(after));
            // The reader must know the fields of both forms: the one just saved and the stored one
            // made from it.
            Assert.Empty(LevelReader.FindUnknownFields(LevelWriter.WriteStored(LevelReader.Read(name, after))));

            // Lessons and blocks stay in the form that designers read. Saving adds no fields of the stored form.
            foreach (var storedField in new[] { "tutorialBaseData", "squareGroupBlocks" })
            {
                // A file that already had the field may keep it. The test fails if saving brings
                // it in.
                var isAdded = !before.Contains(storedField) && after.Contains(storedField);
                Assert.False(isAdded, $"{name}: {storedField}");
            }

            // The same robot gets the same result from both files.
            if (number % 20 == 0) Assert.Equal(EndOf(before), EndOf(after));

            // Level number and seed are the same for both plays, so a different fingerprint can
            // come only from the text.
            int EndOf(string text) => robot.PlayOnce(new(LevelReader.Read(name, text), number), seed: 3).Fingerprint;
        }
    }

    [Fact]
    public void Both_forms_of_a_level_file_keep_the_fields_that_no_panel_can_edit()
    {
        var level = CandyEditorLevelController.NewLevel(5, 5);
        level.superRocket.Add(new() { mainX = 2, value = 7, superRocketType = SuperRocketDirection.Left });
        level.candyInfoData = new() { picture = "board/CardAreas", descText = "Crème \"brûlée\"" };
        level.numberOfDrop.dropPosibility[0] = 12.5f;

        // LevelDrafts.Read has to recognise by itself which of the two forms it gets. The accents,
        // the escaped quotes and the fraction 12.5 must come back unchanged from both.
        foreach (var text in new[] { LevelWriter.WriteStored(level), LevelWriter.Write(new LevelDraft(level) { Comment = "One\nTwo" }) })
            Assert.Equal(LevelWriter.WriteStored(level), LevelWriter.WriteStored(LevelDrafts.Read("a", text).Level));

        // The comment of a level consists of all comments before the first field.
        Assert.Equal("One\nTwo", LevelDrafts.CommentOf("// One\n{ /* Two */ \"moves\": 3 // Three\n}"));
    }

    /// <summary>
    /// Each case pairs a text with the part of the message that helps a designer find the fault. In
    /// the second, the unknown letter is in the middle of a 3 by 3 board, which is [1,1] when
    /// counting from zero.
    /// </summary>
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
        var files = new LevelFiles(game, own, named: own, profiles: new(new(), Log.Silent));
        // Must run before the file is damaged, because the path it returns is what the message has
        // to contain.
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
        var files = new LevelFiles(game, own, named: own, profiles: new(store, Log.Silent));
        Assert.False(files.Profiles.TryToCreateProfile("../up"));
        Assert.True(files.Profiles.TryToCreateProfile("Mara"));
        // Names that differ only in case count as the same profile.
        Assert.False(files.Profiles.TryToCreateProfile("mara"));
        files.SaveLevel(new(3), new(CandyEditorLevelController.NewLevel(4, 4)) { Difficulty = CandyLevelDifficulty.Bonus });

        // A second LevelFiles on the same stores stands for a restart: it can know the selected
        // profile only from the preferences.
        files = new(game, own, named: own, profiles: new(store, Log.Silent));
        Assert.Equal("{\"currentSelectedProfileName\":\"Mara\"}", store.Get("LevelEditorPrefsData"));
        Assert.True(files.Open(new(3)) is { Level.boardWidth: 4, Difficulty: CandyLevelDifficulty.Bonus });

        // The other levels keep their difficulty.
        Assert.Equal(CandyLevelDifficulty.HardLevel, files.Open(new(20))!.Difficulty);

        // The game's own level is unchanged.
        Assert.Equal(GameLevels.Read("3.json"), game.Read("3.json"));

        // A name can't lead out of the editor's folder.
        Assert.Equal("etc/x.csv", files.Keep("/../../etc/x.csv", []));
    }
}

/*
 * Tests the level editor through the whole game: a Driver runs short scripts of key presses,
 * button presses, taps and waits, and the tests then compare the edited level, the saved files,
 * the texts on screen and the scene. The constructor opens an editor on a level path in a
 * temporary folder, with the box tool already selected. Opening an editor also stores it in a
 * shared field, so a test that opens a second one makes the checks look at that one from then on.
 * Some tests bypass the scripts and send pointer events to the session, or presses to the board,
 * where the exact path or position matters.
 */
using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Game.Editor;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.Play;
using Dornapel.Platform.Input;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Tests.Editor;

/// <summary>The editor as a designer uses it.</summary>
public sealed class EditorScreenTests : IDisposable
{
    /// <summary>
    /// Must stay a constant, because attribute arguments are built from it.
    /// </summary>
    private const string StartRobot = "key Shift+Enter";

    /// <summary>
    /// Holds the level files, the reports and, in some tests, the data folder. As a field
    /// initializer it is ready before the constructor opens the editor on it.
    /// </summary>
    private readonly TempFolder folder = new();

    /// <summary>Drives an editor in which a tap on the board places a box.</summary>
    private readonly Driver driver;

    /// <summary>The editor that was opened last.</summary>
    private LevelEditorUIManager screen = null!;

    /// <summary>
    /// Looks the manager up through the last opened editor on each use. After a test opens a second
    /// editor, this is no longer the one that the driver field drives.
    /// </summary>
    private LevelEditorManager Editor => screen.Manager;

    /// <summary>
    /// Counts on the board of the level being edited, not in the file, so unsaved boxes are
    /// included.
    /// </summary>
    private int Boxes => Editor.CheckTotalTargetTypesAvailableInBoard(Match3TargetItemEnum.SimpleBox);

    /// <summary>
    /// The subfolder matters: one test puts a file named mine in its place so that saving fails.
    /// </summary>
    private string LevelPath => folder.PathOf("mine/level.json");

    /// <summary>
    /// xUnit creates a new instance for each test case, so no case sees the files or edits of
    /// another.
    /// </summary>
    public EditorScreenTests() => driver = Open(new());

    public void Dispose()
    {
        // The driver goes first, because its editor works on files in the folder that is deleted
        // next.
        driver.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void A_level_painted_with_every_palette_can_be_saved_read_and_played()
    {
        // The order of the steps counts: a number key chooses the palette for the presses after
        // it, key R turns the next tap range into a filled rectangle, and key X makes a tap
        // remove. The portal end placed at 3,1 is removed this way before 1,0 and 8,8 become a
        // pair.
        driver.Drive("""
            key 1; press Hole; tap 0,8; key 2; press Bomb; tap 4,4; key 3; press Crate; tap 0,0-2,0; press Ice; key R; tap 6,0-8,1; key B
            press Rope; press Rope up; tap 4,0; press Belt; press Belt right; tap 0,2-8,2
            key 4; press Milk crate; tap 1,6; press Amount; type 5; key Enter; press Saw; tap 8,4; press Kulfi 2×1; tap 7,0
            press Collector; tap 5,6
            key 5; press Add an item; press Obstacle; press Ice cube 1; press Sweet; press Cup; tap 4,8; press Balloon point; tap 3,0
            key 6; tap 5,0
            key 7; tap 3,1; press Entry; key X; tap 3,1; key B; tap 1,0; tap 8,8; press Belt; tap 0,2; tap 8,2; key 8; tap 4,4
            key 9; press Add an area; key 0; press Add a step; press Kind; press Click to continue; press Text key; type goals; tap 3,3
            press Limits; press Limit a sweet; press Cup; press Cup: Level; type 3; press Level; press Mallet; press Moves; type 40
            key Ctrl+S
            """);

        var level = LevelReader.Read(LevelPath, File.ReadAllText(LevelPath));
        // Comparing the written forms covers all that the writer stores, including values that the
        // checks below don't name.
        Assert.Equal(LevelWriter.WriteStored(Editor.Level), LevelWriter.WriteStored(level));
        // The numbers follow from the strokes: 0,0 to 2,0 is 3 crates, the rectangle from 6,0 to
        // 8,1 is 3 columns by 2 rows of ice, and the belt fills columns 0 to 8.
        Assert.Equal((3, 6, 9), (Count(ObstacleItemType.WoodenBox2), Count(ObstacleItemType.IceLayer1),
            Count(ObstacleItemType.TransporterObstacleRight)));
        // A list pattern such as [_] matches a list of exactly one element, so a duplicate fails
        // as well as a missing item. The one portal runs from 1 to 8, which shows that the end at
        // 3,1 is gone.
        Assert.True(level is
        {
            totalMoves: 40, squareGroupBlocks: [{ itemAmount: 5 }], WoodCutterBlocks: [_], ChocoKulfis: [_], candyCollectorBlockData: [_],
            candyPortalData: [{ inX: 1, outX: 8 }], transporterObstaclePortals: [_, _], multiBoardBase: [_], disabledBoosterTypes: [_],
            tutorialBaseData: [{ positions: [_] }], limitBoardItemData.dropItemLimitsData: [{ levelLimit: 3 }],
        });
        Assert.True(level.SquareAt(new(4, 8)) is
        {
            spawnPattern.patternItems: [{ dropItemType: DropItemType.BlueCup, obstacleItemType: ObstacleItemType.IceObstacleLayer1 }],
        });
        // The square was tapped twice, with the bomb and later from palette 8. The second tap must
        // add its flag and leave the bomb in place.
        Assert.True(level.SquareAt(new(4, 4)) is { Drop: DropItemType.Bomb, disableShuffle: true });
        driver.Drive("press Test play; win; wait 1");
        Assert.Equal(MyScenes.Editor, driver.Look().Scene);

        // Counts on the level read back from the file, not on the one in the editor.
        int Count(ObstacleItemType type) => Match3ToolData.NewObstacleType(type).CountOn(level);
    }

    /// <summary>
    /// The endings cover a won and a lost play, leaving it, going back after a restart, and a
    /// robot's play after a play by hand.
    /// </summary>
    [Theory]
    [InlineData("win; wait 1")]
    [InlineData("lose; wait 1")]
    [InlineData("back")]
    [InlineData("press Restart; press Back to the editor")]
    [InlineData($"back; {StartRobot}; wait 120")]
    public void A_test_play_returns_to_the_unsaved_edit_and_costs_nothing(string ending)
    {
        driver.Drive("tap 1,1");
        // Kept as a reference, so that the later check can tell the same draft from an equal copy.
        var draft = Editor.Edited.Draft;
        var before = driver.Look();
        driver.Drive("key Ctrl+Enter");
        // Makes sure that a play is running. Without this, an ending that did nothing would pass,
        // because the editor would still be open.
        Assert.Equal(PlayStep.Playing, driver.Session.App.Scene.Play!.State.Step);

        driver.Drive(ending);

        var after = driver.Look();
        Assert.Equal((Scene: MyScenes.Editor, before.Level, before.Coins, before.Lives),
            (after.Scene, after.Level, after.Coins, after.Lives));
        Assert.Same(draft, Editor.Edited.Draft);
        // The tap was the only step, so one undo must use up the history. A play that added a step
        // of its own would leave something to undo.
        driver.Drive("press Undo");
        Assert.False(Editor.Edited.CanUndo);
    }

    [Fact]
    public void Only_testers_have_the_testers_tools_in_a_test_play()
    {
        // The editor here was opened with default options, without IsTester, so F1 has no tools to
        // show.
        driver.Drive("key Ctrl+Enter; key F1");

        Assert.Null(Editor.Road.Tools);
    }

    [Theory]
    [InlineData("key Ctrl+Enter; key F1; press Random; wait 3; press Next level; wait 3; press Again; press Cheats; back")]
    [InlineData("key Ctrl+Enter; key F1; press More; press Win; wait 30")]
    [InlineData("key Ctrl+Enter; key F1; press Robots; press Plays; type 2; press Analyse; wait 120")]
    [InlineData($"{StartRobot}; wait 120")]
    [InlineData($"{StartRobot}; wait 3; back")]
    public void A_testers_panel_leads_from_play_to_play_and_back_to_the_unsaved_edit(string steps)
    {
        // Declared before the tester's driver, because using variables are disposed in reverse
        // order: the driver has to end while its data folder is still open.
        using var data = new DataFolder(folder.PathOf("data"), Log.Silent);
        // From here on, Editor means the tester's editor. The one from the constructor stays open
        // but is not driven.
        using var tester = Open(new() { IsTester = true, Data = data });
        tester.Drive("tap 1,1");
        var draft = Editor.Edited.Draft;

        tester.Drive(steps);

        var after = tester.Look();
        var tools = Editor.Road.Tools!;
        // Robots and analyses may not leave a changed game speed behind, so it has to be 1 again.
        Assert.Equal((MyScenes.Editor, 1), (after.Scene, tester.Session.Game.Clocks.Game.Speed));
        // The robot, the analysis and the panel each have to be off. One left running would go on
        // acting on the editor.
        Assert.False(tools.Harness.IsAutoPlay || tools.Analysis.isTestActive || after.Controls.Contains("Tester"));
        Assert.Same(draft, Editor.Edited.Draft);
        // The editor takes presses again.
        tester.Drive("press Undo");
    }

    [Theory]
    [InlineData("press Moves; type 2; type x; key Enter", "Moves: \"2x\" is no number from 1 to 9999")]
    [InlineData("press Level number; type 7000; key Enter", "There is no level 7000")]
    [InlineData("key 4; tap 8,0", "8,0: That does not fit on the board")]
    [InlineData("key PageDown; press Cancel", "level.json, not saved")]
    [InlineData("press A card presents something new; press Or a picture, as board/CardPortal; type x/y; key Enter; key Ctrl+Z",
        "no picture x/y")]
    [InlineData("press Save", "level.json can't be written")]
    [InlineData("key PageDown; press Save", "level.json can't be written")]
    public void Invalid_input_gets_a_message_and_the_work_is_kept(string steps, string sentence)
    {
        // With a file named mine there can be no folder of that name, so the level file below it
        // can't be written. The two cases that press Save rely on this.
        File.WriteAllText(folder.PathOf("mine"), "A file stands where the folder should be.");
        driver.Drive("tap 1,1-3,1");
        var draft = Editor.Edited.Draft;

        driver.Drive(steps);

        Assert.Contains(driver.Look().Texts, text => text.Contains(sentence));
        // Rejected input and a failed save must not replace the draft. The picture case does
        // change the level before its input is rejected, and ends with Ctrl+Z to get back to the
        // same draft object.
        Assert.Same(draft, Editor.Edited.Draft);
    }

    /// <summary>
    /// The calls form one chain: each opens a new editor on the same data folder and continues from
    /// what the one before left there, so they can't be reordered or run alone.
    /// </summary>
    [Fact]
    public void Unsaved_work_of_a_killed_editor_returns_until_it_is_saved_or_discarded()
    {
        using var data = new DataFolder(folder.PathOf("data"), Log.Silent);
        // Unsaved work is stored every 5 seconds.
        Assert.Equal((Boxes: 3, CanUndo: true), BoxesAfter("tap 0,0-2,0; wait 6"));
        // This editor paints nothing itself. Its 3 boxes come from the stored work, and they can
        // still be undone.
        Assert.Equal((Boxes: 3, CanUndo: true), BoxesAfter("wait 1"));
        Assert.Equal((Boxes: 0, CanUndo: false), BoxesAfter("press Undo; wait 6"));
        // Gives 2 and not 5, so the 3 boxes undone in the step before have not come back.
        Assert.Equal((Boxes: 2, CanUndo: true), BoxesAfter("tap 4,0-5,0; wait 6"));
        // There is no wait after the save, so saving itself has to remove the stored work.
        // Otherwise the next start would again have something to undo.
        Assert.Equal((Boxes: 2, CanUndo: true), BoxesAfter("key Ctrl+S"));
        // The 2 boxes now come from the level file, so there is nothing to undo.
        Assert.Equal((Boxes: 2, CanUndo: false), BoxesAfter("wait 1"));
        Assert.Equal((Boxes: 3, CanUndo: true), BoxesAfter("tap 6,0; wait 6"));

        // The file is changed elsewhere before the next start.
        File.AppendAllText(LevelPath, " ");
        // The unsaved third box returns although the file has changed, and saving has to ask
        // first. The added space changes the file's text but leaves it a readable level.
        Assert.Equal((Boxes: 3, CanUndo: true), BoxesAfter("key Ctrl+S; press Write over it"));

        (int Boxes, bool CanUndo) BoxesAfter(string steps)
        {
            using var killed = Open(new() { Data = data });
            killed.Drive(steps);
            // The values are read before the using variable is disposed, so they describe the
            // editor while it is still open.
            return (Boxes, Editor.Edited.CanUndo);
        }
    }

    [Theory]
    // In these two, the tap only leaves the field.
    [InlineData("key Pad3; tap 3,3", 0)]
    [InlineData("press Level number; type 30; tap 3,3", 0)]
    [InlineData("press Level number; type 30; key Enter; press Cancel; tap 3,3", 1)]
    public void A_typed_level_number_opens_nothing_without_Enter_or_after_Cancel(string steps, int boxes)
    {
        var address = Editor.Address;
        driver.Drive(steps);
        // In the last case Enter raises a question and Cancel closes it. The tap then reaches the
        // board and paints 1 box, but the address is still the old one.
        Assert.Equal((address, boxes), (Editor.Address, Boxes));
    }

    [Theory]
    // The stroke leaves the board at its lower edge. It paints 4,1 and 4,0.
    [InlineData(4, -1, -1)]
    // The stroke leaves the view and comes back at 0,1. It paints 4,1 and 0,1, but nothing between them.
    [InlineData(-20, 1, 1)]
    public void A_stroke_paints_only_where_the_mouse_is(int outX, int outY, int endY)
    {
        // The button always comes up in column 0, either below the board at 0,-1 or on it at 0,1.
        // Only the latter paints a box there.
        foreach (var (phase, x, y) in new[] { (PointerPhase.Down, 4, 1), (PointerPhase.Move, outX, outY), (PointerPhase.Up, 0, endY) })
            driver.Session.Input.Take(new Pointer(phase, screen.Board.SurfaceOf(x, y)));
        Assert.Equal(2, Boxes);
    }

    [Fact]
    public void The_editor_asks_before_it_overwrites_a_file_that_was_changed_elsewhere()
    {
        driver.Drive("tap 1,1; key Ctrl+S");
        var file = LevelPath;
        // One added space is enough to make the file differ from what the editor wrote.
        var changed = $"{File.ReadAllText(file)} ";
        File.WriteAllText(file, changed);

        driver.Drive("tap 2,1; key Ctrl+S; press Cancel");
        // After Cancel the other version must still be in the file, and the edit must still count
        // as unsaved.
        Assert.Equal((changed, false), (File.ReadAllText(file), Editor.Edited.IsSaved));
        driver.Drive("key Ctrl+S; press Write over it");
        Assert.NotEqual(changed, File.ReadAllText(file));
        // No question is answered here. The save succeeds only if the editor takes its own last
        // write as the known state of the file.
        driver.Drive("tap 3,1; key Ctrl+S");
        Assert.True(Editor.Edited.IsSaved);
    }

    [Fact]
    public void The_right_button_removes_and_a_whole_stroke_is_one_step()
    {
        driver.Drive("tap 0,0-8,0");

        // Removes the boxes from 2 to 6.
        foreach (var (phase, x) in new[] { (PointerPhase.Down, 2), (PointerPhase.Move, 6), (PointerPhase.Up, 6) })
            driver.Session.Input.Take(new Pointer(phase, screen.Board.SurfaceOf(x, 0), Button: PointerButton.Right));
        // The pointer is reported only at 2 and at 6, so the squares between have to be filled in:
        // 2, 3, 4, 5 and 6 are 5 boxes.
        Assert.Equal(9 - 5, Boxes);

        const string undo = "key Shift+Z";
        // One undo has to bring back all 5 boxes. If each square were a step, only one would
        // return.
        driver.Drive(undo);
        Assert.Equal(9, Boxes);
    }

    [Fact]
    public void A_level_with_items_under_a_block_can_be_played_to_its_end()
    {
        // The crate at 3,4 covers columns 3 and 4 of rows 4 and 3, so both items placed afterwards
        // lie under it.
        driver.Drive("key 4; press Milk crate; tap 3,4; key 3; press Crate; tap 3,4; key 2; press Bomb; tap 4,3");
        Assert.Equal(DropItemType.Bomb, Editor.Level.SquareAt(new(4, 3))!.Drop);

        driver.Drive($"{StartRobot}; wait 120");
        Assert.Equal(MyScenes.Editor, driver.Look().Scene);
    }

    [Fact]
    public void A_click_changes_nothing_until_a_tool_is_selected()
    {
        // Replaces the editor of the constructor, which already has the box tool selected.
        using var fresh = OpenWithoutTool(new());
        fresh.Drive("tap 1,1");

        Assert.False(Editor.Edited.CanUndo);
    }

    [Fact]
    public void A_new_colour_is_the_first_unused_one_and_can_be_changed()
    {
        driver.Drive("press Remove: Green sweet; press Remove: Blue sweet; press Add a colour");
        // Green was removed first, yet blue is added, so the order of the colours decides and not
        // the order of removal. The new entry goes to the end with weight 0.
        Assert.Equal((Kind: DropItemType.BlueColor, Weight: 0f), Last());

        driver.Drive("press Something else for Blue sweet; press Cup");
        Assert.Equal((Kind: DropItemType.BlueCup, Weight: 0f), Last());

        (DropItemType Kind, float Weight) Last() =>
            (Editor.Level.numberOfDrop.dropItemTypes[^1], Editor.Level.numberOfDrop.dropPosibility[^1]);
    }

    [Fact]
    public void Going_back_to_an_earlier_step_can_be_undone()
    {
        // Three taps are three steps, so going back to step 1 keeps only the first box.
        driver.Drive("tap 1,1; tap 3,1; tap 5,1; press Back to step; type 1; key Enter");
        Assert.Equal(1, Boxes);

        // The jump is undone as a single step: one undo brings back both later boxes.
        driver.Drive("press Undo");
        Assert.Equal(3, Boxes);
    }

    [Fact]
    public void Half_a_belt_portal_stays_out_of_the_file()
    {
        driver.Drive("press Belt; press Belt right; tap 0,2-8,2; key 7; press Belt; tap 0,2; tap 8,2; tap 4,2; key Ctrl+S");

        Assert.Equal([0, 8], LevelReader.Read(LevelPath, File.ReadAllText(LevelPath)).transporterObstaclePortals.Select(end => end.x));
        // The taps at 0,2 and 8,2 form a pair and 4,2 is half of the next one. The editor keeps
        // all 3 ends, while only the pair is written.
        Assert.Equal(3, Editor.Level.transporterObstaclePortals.Count);
    }

    /// <summary>
    /// In the second case portal 1 has only its entry while portal 2 is completed. The exit at 4,3
    /// must then go to portal 1, which gives 1-4 and 2-6.
    /// </summary>
    [Theory]
    // Moves the exit of portal 1 from 4,3 to 6,3.
    [InlineData("tap 1,0; tap 4,3; key Alt+1; press Exit; tap 6,3", "1-6")]
    // Places both ends of portal 2 before the exit of portal 1.
    [InlineData("tap 1,0; press Entry; key Alt+2; tap 2,0; tap 6,3; press Exit; tap 4,3", "1-4 2-6")]
    public void A_chosen_number_decides_which_portal_gets_the_end(string steps, string portals)
    {
        // The exits at 4,3 and 6,3 need a hole above them.
        driver.Drive($"key 1; press Hole; tap 4,4; tap 6,4; key 7; {steps}");

        Assert.Equal(portals, string.Join(' ', Editor.Level.candyPortalData.Select(portal => $"{portal.inX}-{portal.outX}")));
    }

    [Fact]
    public void A_limit_on_a_falling_colour_is_reported_to_have_no_effect()
    {
        // The cup is limited too but is not among the falling colours, so the message may name
        // only the blue sweet.
        driver.Drive("press Limits; press Limit a sweet; press Cup; press Limit a sweet; press Blue sweet");
        Assert.Contains("These colours fall without a limit: Blue sweet", driver.Look().Texts);

        driver.Drive("press Level; press Remove: Blue sweet; press Limits");
        Assert.DoesNotContain(driver.Look().Texts, text => text.StartsWith("These colours", StringComparison.Ordinal));
    }

    [Fact]
    public void Undoing_a_collector_also_cancels_the_pick_of_its_corner()
    {
        // A new collector doesn't fit at 8,0, so the tap there could only set the corner.
        driver.Drive("key 4; press Collector; tap 2,5; press Pick: Far corner; key Ctrl+Z; tap 8,0");

        Assert.Empty(Editor.Level.candyCollectorBlockData);
    }

    [Fact]
    public void A_pick_waits_for_a_suitable_square()
    {
        // A collector from 2,5 to 7,3 would cover the other one.
        driver.Drive("key 4; press Collector; tap 6,5; tap 2,5; press Pick: Far corner; tap 7,3");
        // A new collector is two columns wide: the one at 6 ends at 7 and the one at 2 ends at 3.
        // These are still the values after the refused tap.
        Assert.Equal([3, 7], Editor.Level.candyCollectorBlockData.Select(collector => collector.secondaryX).Order());

        driver.Drive("tap 4,3");
        // The pick was not started again, so the refused tap must have left it waiting. Now the
        // corner moves from 3 to 4.
        Assert.Equal([4, 7], Editor.Level.candyCollectorBlockData.Select(collector => collector.secondaryX).Order());
    }

    [Fact]
    public void A_level_number_is_typed_on_the_keypad_from_anywhere()
    {
        // Both zeros are added to the 1 in the field.
        driver.Drive("press Level number; type 1; key Enter; press Discard; key Pad0; type 0; key Enter");

        // The field starts with the current number, so the value grows from 1 to 10 to 100.
        Assert.Equal(100, Editor.Address.Number);
    }

    [Fact]
    public void An_edit_that_breaks_the_lesson_is_reported()
    {
        driver.Drive("press Level number; type 2; key Enter; press Discard");
        // The level must start without findings, so that the one below can only come from the
        // erased square.
        Assert.Empty(Editor.Findings);

        driver.Drive("key E; tap 3,5; wait 2");
        Assert.Contains("lesson", Assert.Single(Editor.Findings).Text.ToString());
    }

    [Fact]
    public void A_new_area_covers_the_whole_board_and_a_badly_placed_one_is_reported()
    {
        // Pressing the next field takes over the value typed before it, and Enter takes over the
        // last one. Area 1 then covers only column 3.
        driver.Drive("""
            key 1; press Hole; tap 0,0; key 9; press Add an area
            press Area 1, Start X; type 3; press Area 1, End X; type 3; key Enter
            """);
        Assert.Empty(Editor.Findings);

        // A new area covers the whole board, and so area 1 too.
        driver.Drive("press Add an area; wait 1");
        Assert.Equal("Area 2 lies over another", Editor.Findings[0].Text.ToString());
        // Area 2 then has only the hole at 0,0.
        driver.Drive("press Area 2, End X; type 0; press Area 2, End Y; type 0; key Enter");
        Assert.Equal("Area 2 has no square", Editor.Findings[0].Text.ToString());
    }

    [Fact]
    public void An_area_is_set_by_two_corners_wherever_it_was_before()
    {
        driver.Drive("key 9; press Add an area");
        // The corners are given as top left and bottom right, but the stored start has the smaller
        // x and the smaller y: 0,3 and 2,0 become 0,0 to 2,3.
        Assert.Equal((0, 0, 2, 3), AreaBetween("0,3", "2,0"));
        // The new start at 4,1 lies to the right of the old end in column 2. Setting it must not
        // spoil the result once the second corner follows.
        Assert.Equal((4, 1, 5, 4), AreaBetween("4,1", "5,4"));

        (int StartX, int StartY, int EndX, int EndY) AreaBetween(string start, string end)
        {
            driver.Drive($"press Pick: Area 1, Start; tap {start}; press Pick: Area 1, End; tap {end}");
            var area = Editor.Level.multiBoardBase[0];
            return (area.startX, area.startY, area.endX, area.endY);
        }
    }

    [Fact]
    public void A_new_step_of_the_lesson_highlights_squares_whatever_tool_was_selected()
    {
        // Key X would make the taps remove something. Adding a step has to switch to highlighting,
        // or no square would be listed.
        driver.Drive("key X; key 0; press Add a step; tap 3,3; tap 4,3");
        Assert.Equal([3, 4], Editor.Level.tutorialBaseData[0].positions.Select(place => place.x));

        driver.Drive("key X; tap 3,3");
        // The status line says what each mouse button does here.
        Assert.Equal(["Darken it", "Darken it"], driver.Look().Texts.Where(text => text == "Darken it"));
        Assert.Equal([4], Editor.Level.tutorialBaseData[0].positions.Select(place => place.x));
    }

    [Fact]
    public void A_super_rocket_is_set_saved_moved_with_the_board_and_removed()
    {
        // The board grows before the save, so the file has to hold the moved position and not the
        // 2,3 that was tapped.
        driver.Drive("""
            press Add a super rocket; press Pick: Rocket 1; tap 2,3; press Rocket 1: Amount; type 7; press Rocket 1: Leads; press Left
            press Rocket 1: Takes; press Green sweet; key 1; press Make room all round; key Ctrl+S
            """);

        var rocket = Assert.Single(LevelReader.Read(LevelPath, File.ReadAllText(LevelPath)).superRocket);
        // The board has grown by one column and one row on each side.
        Assert.Equal((mainX: 3, mainY: 4, value: 7), (rocket.mainX, rocket.mainY, rocket.value));
        Assert.Equal((SuperRocketDirection.Left, Match3TargetItemEnum.GreenColor), (rocket.superRocketType, rocket.targetItemType));
        driver.Drive("press Remove: Rocket 1");
        Assert.Empty(Editor.Level.superRocket);
    }

    [Fact]
    public void Owner_group_and_type_are_saved_and_the_library_finds_a_level_by_its_group()
    {
        // The group is typed with a space at its end and is expected without it. The search in
        // small letters must still find it. PageDown leaves level 12 first, so the library has to
        // find it from another level.
        driver.Drive("""
            press Level number; type 12; key Enter; press Discard
            press Owner; type qa; press Group; type Spring ; press Type; press Event; key Ctrl+S; key PageDown
            press Levels; press Number, owner, group; type spring; press 12
            """);

        Assert.Equal(new("qa", "Spring", CandyLevelTypeEnum.Event) { Id = 1 }, Editor.Files.Open(new(12))!.Listing);
        Assert.Contains("Levels: 1", driver.Look().Texts);
        Assert.Contains("Level:12 (by: qa) (panelId: 1)", driver.Look().Texts);
    }

    [Fact]
    public void A_weight_or_a_size_out_of_range_becomes_the_nearest_valid_one()
    {
        // The weight is taken when Width is pressed and the width on Enter. 250 becomes 100, and
        // 99 becomes the largest board size.
        driver.Drive("press Weight: Blue sweet; type 250; press Width; type 99; key Enter");

        Assert.Equal((100, LevelCheck.MaxBoardSize), (Editor.Level.numberOfDrop.dropPosibility[0], Editor.Level.boardWidth));
    }

    [Theory]
    // Near a corner, the left or right side counts.
    [InlineData(-0.3, 0.4, "RopeLeft")]
    [InlineData(0.1, 0.4, "RopeUp")]
    [InlineData(0.1, -0.1, "")]
    public void A_rope_is_placed_on_the_side_that_is_pressed(double right, double up, string rope)
    {
        // The tool names the left rope, but with FollowsEdge the pressed side decides which rope
        // is placed.
        Editor.Tools.SetCurrentTool(
            EditorSection.Obstacles, Match3ToolData.NewObstacleType(ObstacleItemType.RopeLeft) with { FollowsEdge = true });
        // Whole numbers are the centres of squares, so -0.3 and 0.4 mean a point near the upper
        // left corner of 4,4. It counts as left although it lies further up than left, and a press
        // near the centre places nothing.
        screen.Board.Hand.Press((4 + right, 4 + up), isLeft: true);
        screen.Board.Hand.Release();

        Assert.Equal(rope, string.Concat(Editor.Level.SquareAt(new(4, 4))!.Obstacles));
    }

    [Theory]
    [InlineData(3, 4, EditorSection.Blocks)]
    [InlineData(4, 3, EditorSection.Blocks)]
    [InlineData(0, 0, EditorSection.Obstacles)]
    [InlineData(8, 8, EditorSection.Sweets)]
    public void A_double_click_opens_the_palette_of_the_item_under_it(int x, int y, EditorSection section)
    {
        // The crate at 3,4 also covers 4,3, so both squares have to lead to Blocks. Key 7 leaves
        // that palette first, so the section found at the end comes from the double click.
        driver.Drive("tap 0,0; key 4; press Milk crate; tap 3,4; key 7; key V");
        foreach (var _ in Enumerable.Range(0, 2))
        {
            screen.Board.Hand.Press((x, y), isLeft: true);
            screen.Board.Hand.Release();
        }

        Assert.Equal(section, Editor.Tools.Section);
    }

    [Fact]
    public void The_eraser_skips_holes_and_removes_a_block_but_not_the_items_under_it()
    {
        driver.Drive("key 1; press Hole; tap 2,2; key 4; press Milk crate; tap 4,3; key E; tap 0,2-8,2");

        // The stroke touches only the lower row of the crate, at 4,2 and 5,2, and still has to
        // remove the whole block.
        Assert.Empty(Editor.Level.squareGroupBlocks);
        // Of the row, only the sweets under the crate are left.
        Assert.Equal([4, 5], Enumerable.Range(0, 9).Where(x => Editor.Level.SquareAt(new(x, 2))?.Drop == DropItemType.RandomDropColor));
    }

    [Fact]
    public void A_new_goal_asks_for_the_amount_on_the_board_and_Empty_clears_a_square()
    {
        driver.Drive("tap 0,0-3,0; press Add a goal; press Box");
        Assert.Equal(4, Editor.Level.targetItems[^1].targetItemAmount);

        driver.Drive("key 1; press Empty; tap 0,0");
        Assert.True(Editor.Level.SquareAt(new(0, 0)) is { obstaclesItemData: [], Drop: DropItemType.None });
        // The goal keeps its amount of 4 while only 3 boxes are left, so 1 is missing.
        Assert.Contains("1 missing", Editor.Findings[0].Text.ToString());
    }

    [Fact]
    public void The_right_button_cancels_a_rectangle_of_the_left_one()
    {
        driver.Drive("key R");
        Point(PointerPhase.Down, 1, PointerButton.Left);
        Point(PointerPhase.Move, 4, PointerButton.Left);
        // Proves that a rectangle was being drawn, so that the right button has something to
        // cancel.
        Assert.NotNull(screen.Board.Hand.Rectangle);
        Point(PointerPhase.Down, 4, PointerButton.Right);
        Point(PointerPhase.Up, 4, PointerButton.Right);
        // The left button comes up last. This would normally finish the rectangle, but after the
        // cancel it must paint nothing.
        Point(PointerPhase.Up, 4, PointerButton.Left);

        Assert.False(Editor.Edited.CanUndo);

        void Point(PointerPhase phase, int at, PointerButton button) =>
            driver.Session.Input.Take(new Pointer(phase, screen.Board.SurfaceOf(at, at), Button: button));
    }

    [Fact]
    public void A_new_block_is_painted_with_the_settings_of_the_last_one()
    {
        // The amount is changed on the first block after it is placed, and the second one has to
        // take over the 6.
        driver.Drive("key 4; tap 0,5; press Amount; type 6; tap 7,5");

        Assert.Equal([6, 6], Editor.Level.squareGroupBlocks.Select(block => block.itemAmount));
    }

    [Fact]
    public void A_double_click_that_closes_a_panel_paints_nothing_behind_it()
    {
        driver.Drive("press New; wait 1");
        var cancel = new StageReader(driver.Session.Stage, driver.Session.Input).Offers().First(offer => offer.IsCalled("Cancel")).Control;
        // Worked out while the panel is open, because all four events go to this point even after
        // the first click has closed the panel.
        var place = cancel.ToSurface(cancel.Size / 2);

        // The first pair presses Cancel, and the second lands on whatever is behind the closed
        // panel.
        foreach (var phase in new[] { PointerPhase.Down, PointerPhase.Up, PointerPhase.Down, PointerPhase.Up })
            driver.Session.Input.Take(new Pointer(phase, place));

        Assert.Empty(Editor.App.Ui.Panels);
        Assert.False(Editor.Edited.CanUndo);
    }

    [Fact]
    public void Robots_play_the_unsaved_level_and_write_a_report()
    {
        driver.Drive("press Robots; press Plays; type 6; press Label; type a/b; press Start");

        Assert.Contains("6 of 6 plays", driver.Look().Texts);
        var report = Assert.Single(Directory.GetFiles(folder.PathOf("reports")));
        // The label contains a slash, which can't be part of a file name, so the pattern allows
        // another character or none in its place.
        Assert.Matches(@"^MainUser-\d+-a.?b-\d+\.csv$", Path.GetFileName(report));
        // The label, level, type, speed, number of plays and limit of moves, and then the plays
        Assert.Matches(@"(?s)\na/b;\d+;MainUser;3;6;0;\n.*Won", File.ReadAllText(report));
    }

    /// <summary>Opens an editor in which a tap on the board places a box.</summary>
    private Driver Open(Game.GameOptions options)
    {
        var opened = OpenWithoutTool(options);
        // Has to follow the opening, because Editor refers to the screen that was set there.
        Editor.Bench.Do(
            () => Editor.Tools.SetCurrentTool(EditorSection.Obstacles, Match3ToolData.NewObstacleType(ObstacleItemType.SimpleBox1)));
        return opened;
    }

    /// <summary>
    /// The callback sets the screen field. Callers use Editor as soon as this returns, so the
    /// callback has to run while the Driver is being created.
    /// </summary>
    private Driver OpenWithoutTool(Game.GameOptions options) => new(options, session =>
    {
        var levels = new MemoryFileStore(new DiskFileStore(session.App.Assets.PathOf("levels")));
        // The numbered levels come from the game's assets through a memory store, while the
        // editor's own files go to the temporary folder.
        var files = new LevelFiles(
            game: levels, own: new DiskFileStore(folder.Path), named: new DiskFileStore(""), profiles: new(new(), Log.Silent));
        screen = LevelEditorUIManager.Open(session.App, files, LevelAddress.Of(LevelPath));
    });
}

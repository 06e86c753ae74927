/*
 * Tests the rules behind the rooms without any interface: storing, offering, paying for and
 * finishing tasks, loading room files, dialogues and refreshing. Start builds a new
 * InitializerManager on the test's one GameRoot, so a second call to it sees only what the first
 * manager stored, as after a restart of the game. Tests that need a special past write the record
 * to SPrefs before they call Start. Time passes only when a test advances a clock, and
 * OnlyFirstRoom replaces the real loader where rooms have to be missing.
 */
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Art;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Tests.Home;

public sealed class RoomRulesTests : IDisposable
{
    private static readonly AssetFiles Assets = new(AssetFolder.Find());
    private static readonly AreaId Bakery = new(CharType.Character, 1);

    /// <summary>The length of the clip "Swing".</summary>
    private const double SwingSeconds = 1.1;

    /// <summary>
    /// xUnit creates a new object of this class for each test case, so stored values and clocks
    /// aren't carried over from one case to the next.
    /// </summary>
    private readonly GameRoot game = new(new() { ReadData = name => Assets.ReadIfThere($"data/{name}") });

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_record_is_stored_in_its_fixed_format()
    {
        var areas = Start();
        // These two calls change the record in memory under its local task numbers. SaveArea below
        // is called before the stored text is read.
        areas.Save.SetTaskCompleted(Bakery, task: 1, isCompleted: true);
        areas.Save.SetSelectedChoice(Bakery, task: 5, choice: 2);
        areas.Save.SaveArea(Bakery);

        // Compares the text character by character, because records that players already have must
        // stay readable. Renaming a property or changing the order would break this.
        Assert.Equal(
            """{"areas":{"1":{"completedTasks":[1],"activatedTask":[],"taskChoices":["""
            + """{"localTaskId":5,"choiceIndex":2}],"shownIntroductions":[]}},"currentAreaId":1}""",
            game.SPrefs.GetString(DBKeys.DecorationSaveData));
        // Tasks 2 to 4 of this room require only task 1.
        Assert.Equal([2, 3, 4], Start().TaskManager.ActiveTasks.Select(task => task.LocalNo));
    }

    [Fact]
    public void The_chosen_mode_is_kept_at_the_next_start()
    {
        // Every Start here makes a new manager, so the mode and the room it reports can only come
        // from storage.
        Start().SwitchToMode(CharType.Pet);
        Assert.Equal(new AreaId(CharType.Pet, 1), Start().Save.CurrentAreaId);
        Start().SwitchToMode(CharType.Character);
        Assert.Equal(Bakery, Start().Save.CurrentAreaId);
    }

    [Fact]
    public void A_rooms_unclaimed_reward_is_paid_when_the_next_room_is_finished()
    {
        // Deliberately too many, so the room counts as finished however many tasks it has. Numbers
        // without a task do no harm.
        const int moreTasksThanARoomHas = 30;
        var done = string.Join(',', Enumerable.Range(1, moreTasksThanARoomHas));
        // With three dollar signs, only triple braces insert a value, and the braces of the JSON
        // can stand as they are.
        game.SPrefs.SetString(DBKeys.DecorationSaveData, $$$"""{"areas":{"2":{"completedTasks":[{{{done}}}]}},"currentAreaId":2}""");
        var keyOfUnclaimedRoom = Episodes.KeyOf(CharType.Character);
        // Room 1 is marked as finished but unpaid, while the record says that room 2 is current.
        game.SPrefs.SetInt(keyOfUnclaimedRoom, Bakery.Number);
        var episodes = Start().Episodes;
        episodes.FinishCurrentArea();

        // Only the reward of room 1 is added. Room 2 has just been finished and takes its place as
        // the unpaid one.
        var expectedCoins = Globalvariables.StartingGold + episodes.RewardsOf(Bakery).AmountOf(RewardTypes.Coin);
        Assert.Equal(expectedCoins, game.MyDB.GetRewardData(RewardTypes.Coin));
        Assert.Equal(2, episodes.Pending?.Number);
    }

    /// <summary>
    /// The rows range from text that isn't JSON to valid JSON with a null or a number that no room
    /// can have.
    /// </summary>
    [Theory]
    [InlineData("{\"areas\":")]
    [InlineData("null")]
    [InlineData("""{"areas":null}""")]
    [InlineData("""{"areas":{"1":null}}""")]
    [InlineData("""{"areas":{"1":{"completedTasks":null}}}""")]
    [InlineData("""{"currentAreaId":-3}""")]
    public void An_unreadable_record_is_kept_aside_and_does_not_affect_the_other_mode(string text)
    {
        game.SPrefs.SetString(DBKeys.DecorationSaveData, text);
        game.SPrefs.SetString(DBKeys.PetDecorationSaveData, """{"currentAreaId":2}""");
        var areas = Start();
        // Playing a task makes the fresh record change, so the damaged text has to survive in its
        // own key.
        areas.Execution.PlayTask(1, isFree: true);

        Assert.Equal(text, game.SPrefs.GetString(DBKeys.DecorationSaveData + ".damaged"));
        // One completed task shows that the baker's mode began again from nothing. The pet mode
        // still stands at room 2, as its own record was readable.
        Assert.Equal((1, 2), (areas.TaskManager.GetCompletedTasks(Bakery), Start().Save.GetCurrentAreaIdByMode(CharType.Pet).Number));
    }

    /// <summary>
    /// With task 1 done, task 2 is offered, but task 3 waits for it and holds up task 5 too. With 1
    /// and 2 done, task 3 may appear; task 4 lacks its requirement and is passed over, so task 5 is
    /// offered as well.
    /// </summary>
    [Theory]
    [InlineData("", "1 2")]
    [InlineData("1", "2")]
    [InlineData("1 2", "3 5")] // task 4 still requires task 3, so its ShowOnce doesn't count yet
    public void ShowOnce_holds_up_a_task_and_all_later_ones_until_every_earlier_task_is_done(string done, string offered)
    {
        TaskData[] tasks =
            [Task(1), Task(2), Task(3) with { ShowOnce = true }, Task(4) with { ShowOnce = true, Requirements = [3] }, Task(5)];
        // Removing empty entries turns "" into an empty list. Otherwise int.Parse would get an
        // empty text and throw.
        var record = new AreaSaveData { CompletedTasks = [.. done.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)] };

        Assert.Equal(offered, string.Join(' ', TaskManager.Candidates(tasks, record).Select(task => task.LocalNo)));

        static TaskData Task(int number) =>
            new(GlobalNo: number, LocalNo: number, TaskName: "", Area: 1, CharType.Character, TaskType.OldNew, StarCost: 1);
    }

    [Fact]
    public void A_task_that_is_refused_takes_no_star()
    {
        var areas = Start();
        game.MyDB.Grant(RewardTypes.Star, 3);
        // Never reports the end of a task, so the first one keeps running.
        areas.Execution.CallAreaManagerTask = (_, _) => { };

        // Refused: an unknown task, one started during another, one that is done, and one that isn't offered yet.
        Assert.False(areas.Execution.PlayTask(99));
        Assert.True(areas.Execution.PlayTask(1));
        Assert.False(areas.Execution.PlayTask(2));
        areas.Execution.FinishCurrentTask();
        Assert.False(areas.Execution.PlayTask(1));
        Assert.False(areas.Execution.PlayTask(6));
        // Three stars less one for task 1. The four refusals cost nothing.
        Assert.Equal(2, game.MyDB.GetRewardData(RewardTypes.Star));
    }

    [Fact]
    public void A_missing_room_is_never_finished_and_an_earlier_one_is_shown_instead()
    {
        game.SPrefs.SetString(DBKeys.DecorationSaveData, """{"currentAreaId":3}""");
        // Built by hand instead of with Start, to pass in the loader that fails for rooms 2 and 3.
        var areas = new InitializerManager(game, new OnlyFirstRoom());
        areas.StartInitialization();
        areas.Episodes.FinishCurrentArea();
        // Even a visit that fails has to call back, or its caller would wait forever. The callback
        // gets false.
        areas.VisitArea(new(CharType.Pet, 2), isShown => Assert.False(isShown));

        // Room 1 is on show, but the record keeps number 3, so the player's progress isn't lost.
        // Nothing is pending, as a room that didn't load can't be finished.
        Assert.Equal((Id: Bakery, Number: 3, Pending: null),
            (areas.AreaManager.Active!.Id, areas.Save.CurrentAreaId.Number, areas.Episodes.Pending));
        // All tasks of an earlier room count as done, with the first look.
        Assert.Equal((14, 0), (areas.TaskManager.GetCompletedTasks(Bakery), areas.Save.GetSelectedChoice(Bakery, 5)));
    }

    /// <summary>
    /// Each row names a file, a text in it, the text to put there, and a part of the message
    /// expected. The third row makes tasks wait for task 8, which is then reported as never
    /// offered.
    /// </summary>
    [Theory]
    [InlineData("tasks.json", "\"localNo\": 3,", "\"localNo\": 15,", "without a gap")]
    [InlineData("tasks.json", "\"requirements\": [1]", "\"requirements\": [77]", "requires task 77")]
    [InlineData("tasks.json", "\"requirements\": [1]", "\"requirements\": [8]", "never offered")]
    [InlineData("tasks.json", "C1_T5.New1", "../character1/C1_T5.New1", "is missing")]
    [InlineData("layout.json", "\"C1_T2\"", "\"C1_T1\"", "exactly one spot")]
    [InlineData("story.json", "\"whenTask\": 1,", "\"whenTask\": 40,", "follows task 40")]
    [InlineData("story.json", "[", "[null,", "null")]
    public void A_room_with_a_fault_is_not_loaded(string file, string right, string wrong, string fault)
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        // Copies the whole room and changes one file, so that the fault is the only difference
        // from a room that loads. Replace changes every place where the text occurs. If the text
        // no longer occurs in the file, the copy stays valid and the test fails at Assert.Null.
        foreach (var path in Directory.GetFiles(ResourceAssetLoader.FolderOf(Assets, Bakery).PathOf("")))
        {
            var name = Path.GetFileName(path);
            var text = File.ReadAllText(path);
            File.WriteAllText(Path.Combine(folder, name), name == file ? text.Replace(right, wrong) : text);
        }

        var content = AreaContent.Read(Bakery, new(folder), out var faults);
        // Deletes the copy before the assertions, which would otherwise leave it behind when they
        // fail.
        Directory.Delete(folder, recursive: true);

        Assert.Null(content);
        Assert.Contains(faults, line => line.Contains(fault));
    }

    [Fact]
    public void Skipping_a_line_cancels_its_timer_and_the_end_is_reported_once()
    {
        var clock = new Clock();
        var ends = 0;
        var dialogue = new DialogueManager(clock, life: new(), Log.Silent);
        // The first line moves on by itself after a time, and the second waits for the player.
        dialogue.StartDialogue([new() { StoryFlow = StoryFlow.Auto }, new() { No = 2 }], () => ends++);
        dialogue.ContinueDialogue();
        // Far longer than the first line's timer. If skipping had left that timer running, it
        // would now end the second line as well.
        clock.Advance(10);
        Assert.Equal(2, dialogue.CurrentEntry?.No);

        // The first of these calls ends the dialogue. The other two come too late and mustn't
        // report the end again.
        dialogue.ContinueDialogue();
        dialogue.ContinueDialogue();
        dialogue.EndDialogue();
        Assert.Equal(1, ends);
    }

    [Fact]
    public void Requests_in_quick_succession_cause_one_refresh_and_disabled_steps_are_left_out()
    {
        var areas = Start();
        var icons = 0;
        var news = new List<string>();
        areas.AreaManager.OnAssetLoadingEvent.Listen(loading => news.Add($"{loading.AreaNumber} {loading.State}"));
        var refresh = new UserDataRefreshManager(game, areas, refreshIcons: () => icons++, life: new());
        // Changes the stored record behind the manager's back, so that a refresh has a different
        // room to load.
        game.SPrefs.SetString(DBKeys.DecorationSaveData, """{"currentAreaId":2}""");
        // The second request comes 0.2 seconds after the first, before the refresh has begun, and
        // is merged with it.
        foreach (var _ in Enumerable.Range(0, 2))
        {
            game.Vexo_GameDelegates.RaiseOnAreaDataUpdate();
            game.Clocks.Real.Advance(0.2);
        }
        Assert.Empty(news);
        game.Clocks.Real.Advance(1);

        // Updates the icons, but doesn't load the room.
        refresh.ConfigureRefreshSystems(
            refreshDecorationSaveSystem: true, refreshAreaManager: false, refreshTaskManager: true, refreshCharacterIconDataSet: true);
        // Runs without waiting for a request. The count of icons rises to 2, while the list of
        // loading news stays as it was.
        refresh.TriggerManualRefresh();

        // With automatic refreshing off, the request below must have no effect, even after a full
        // second.
        refresh.SetAutoRefresh(false);
        game.Vexo_GameDelegates.RaiseOnAreaDataUpdate();
        game.Clocks.Real.Advance(1);

        Assert.Equal(["2 Started", "2 Completed"], news);
        Assert.Equal(2, icons);
    }

    [Fact]
    public void Tasks_that_do_not_fit_the_table_of_shares_get_equal_shares_of_the_progress()
    {
        var areas = Start();
        areas.TaskManager.ProgressData.ClearAllData();
        // Leaves a single row for a room of 14 tasks, so the table can't be used for it.
        areas.TaskManager.ProgressData.AddTaskInfo(new(CharType.Character, AreaNo: 1, TaskNo: 1, TaskPercentage: 100));
        // The table has changed after the start, so the systems are loaded again before the
        // progress is read.
        areas.Reload();
        areas.Execution.PlayTask(1, isFree: true);
        // One of the room's 14 tasks is done.
        Assert.Equal(7.14f, areas.TaskManager.GetAreaTaskProgress(Bakery));
    }

    /// <summary>
    /// With UseClipDuration the longer of the two times wins: 2 against 1.1 gives 2, and 0.5
    /// against 1.1 gives 1.1. Without it the given 0.2 stands, although the clip is longer. Without
    /// an animator the clip decides.
    /// </summary>
    [Theory]
    [InlineData(null, true, SwingSeconds)]
    [InlineData(2.0, true, 2)]
    [InlineData(0.5, true, SwingSeconds)]
    [InlineData(0.2, false, 0.2)]
    public void UseClipDuration_makes_a_motion_at_least_as_long_as_its_clip(double? animatorSeconds, bool useClipDuration, double expected)
    {
        using var art = new Gallery(Assets.PathOf("art"), cacheFolder: null, Log.Silent);
        var clock = new Clock();
        var landings = 0;
        var look = new SpotLook(art["story/Broom"], size: new(100), hangs: true) { Clock = clock };
        var animator = animatorSeconds is null
            ? null
            : new SpotAnimator(AnimationDuration: animatorSeconds.Value, UseClipDuration: useClipDuration);
        var motion = look.Begin();
        new ClipTaskAnimation(new(ClipReader.Read(Assets.Read("clips/rooms.json")), Log.Silent), "Swing", animator)
            .PlayPlaceAnimation(motion, look, () => landings++);
        // Longer than the longest motion of 2 seconds, so the landing has been reported in each
        // case.
        clock.Advance(3);
        Assert.Equal((expected, 1), (Math.Round(motion.Length, 3), landings));
    }

    [Fact]
    public void The_systems_start_once_and_again_only_after_a_reset()
    {
        var areas = Start();
        var reports = 0;
        // Listens only after the first start, whose reports would otherwise be counted too.
        game.Vexo_GameDelegates.onareaInitialize.Listen(() => reports++);
        // Does nothing, because the systems are already running. That is why the count is still 0
        // after the reset.
        areas.StartInitialization();
        areas.ResetAllSystems();
        Assert.Equal((reports: 0, AllSystemsInitialized: false, Active: null),
            (reports, areas.AllSystemsInitialized, areas.AreaManager.Active));
        areas.StartInitialization();
        // The save, the room and its tasks report one after another.
        Assert.Equal((reports: 3, AllSystemsInitialized: true, true),
            (reports, areas.AllSystemsInitialized, areas.TaskManager.ActiveTasks.Count > 0));
    }

    /// <summary>
    /// Reads the real rooms from the asset folder. Called again within a test, it stands for a
    /// restart, as only the contents of the game are shared.
    /// </summary>
    private InitializerManager Start()
    {
        var areas = new InitializerManager(game, new ResourceAssetLoader(Assets, game.RemoteConfiguration));
        areas.StartInitialization();
        return areas;
    }

    /// <summary>Promises every room, but loads only the first.</summary>
    private sealed class OnlyFirstRoom : IAssetLoader
    {
        public int GetMaxAreaCount(CharType mode) => 3;

        /// <summary>
        /// Says yes for all rooms, so the failure appears only when a room is actually loaded.
        /// </summary>
        public bool CanLoadAsset(AreaId area) => true;

        /// <summary>
        /// Calls back before it returns, so the tests needn't wait. Null means that the room
        /// couldn't be loaded.
        /// </summary>
        public void LoadAssetAsync(AreaId area, Action<AssetFiles?> then) =>
            then(area.Number == 1 ? ResourceAssetLoader.FolderOf(Assets, area) : null);
    }
}

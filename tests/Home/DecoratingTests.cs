/*
 * Plays the decorating game from the outside, by sending written player steps to a DrivenGame and
 * then checking what its Look shows or what the rooms have stored. Steps in a script are separated
 * by semicolons and run in order, and a test may reach into the running game between two scripts.
 * Rooms finds the feature that holds the state of the rooms, and Player prepares a game with stars
 * and, if wanted, a stored pet record. Kill followed by Drive("home") starts the game again, so
 * that only stored data can explain what is seen afterwards. Lessons are tested here too, because
 * they block input and lead the player into a first task.
 */
using System.Numerics;
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Input;

namespace Dornapel.Tests.Home;

public class DecoratingTests
{
    /// <summary>
    /// The first pet room. Its number is the key "1" in the pet records that some tests write.
    /// </summary>
    private static readonly AreaId Attic = new(CharType.Pet, 1);

    [Fact]
    public void All_six_rooms_cost_108_stars_and_a_look_can_be_changed_later()
    {
        // Exactly enough stars for the six rooms. A task that cost more, or was charged twice,
        // would leave a later one unaffordable, and a cheaper one would leave stars over at the
        // end.
        using var game = Player(stars: 108);
        var coins = game.Drive("home").Look.Coins;
        foreach (var room in Enumerable.Range(0, 6))
        {
            // Each room has an introduction to skip. "home" has already skipped the first one.
            var steps = room switch
            {
                0 => "press Decorate",
                3 => "press Switch rooms; press Decorate; press Skip",
                _ => "press Decorate; press Skip",
            };
            game.Drive(steps);
            // Takes the last of the tasks on offer and asks again after each one, because
            // finishing a task can bring up others. The loop ends when nothing is offered, which
            // means that the room is done.
            while (Rooms(game).Areas.TaskManager.ActiveTasks is [.., var task])
            {
                game.Drive($"press {task.TaskName}; press Skip");
                // Option 3 is stored as choice 2. The later check on the mixer relies on this
                // choice.
                if (task.IsChoiceTask) game.Drive("press Option 3; press Done; press Skip");
                // The dialogue has to be the topmost panel, or the next "Skip" would press
                // something else.
                game.Expect(look => look.Open[^1] == "Dialogue").Drive("press Skip");
            }

            game.WaitUntil(() => game.Look.Open.Contains("WellDone"), 30).Drive("home");
        }

        const int coinsForAllRooms = 1500;
        game.Expect(look => look.Stars == 0 && look.Coins == coins + coinsForAllRooms && look.Texts.Contains("Soon"));

        // The dog's rooms are current, but this one is the baker's.
        var bakehouse = new AreaId(CharType.Character, 2);
        const int tilesTask = 5;
        const int mixerTask = 11;
        // Opens a finished room of the other mode without making that mode current. The last
        // assertion checks that the mode is still Pet.
        Assert.True(Rooms(game).OpenEpisode(bakehouse));
        game.Drive("press Skip; press Change looks; press Choose the tiles; press Option 2; press Done; wait 3");
        // Without "Done", the mixer keeps option 3, which was chosen above.
        game.Drive("press Choose a mixer; press Option 1; press Close; wait 2");
        // The options are stored as 0, 1 and 2.
        var mixerSpot = Rooms(game).RoomPage!.CurrentAreaDecorationObjectsManager!.GetDecorationObjectByTaskId(mixerTask)!;
        Assert.Equal(2, mixerSpot.GetActiveChoiceIndex);
        // Restarts before reading, so the choices come from storage and not from memory.
        var save = Rooms(game.Kill().Drive("home")).Areas.Save;
        var (tiles, mixer) = (save.GetSelectedChoice(bakehouse, tilesTask), save.GetSelectedChoice(bakehouse, mixerTask));
        // Option 2 of the tiles was confirmed and is stored as 1. Option 1 of the mixer was only
        // tried, so the mixer still has 2.
        Assert.Equal((1, 2, CharType.Pet), (tiles, mixer, save.CurrentMode));
    }

    /// <summary>
    /// The steps in each row move the kill further along: straight after the task is started, while
    /// it plays, during the dialogues and after the reward has been claimed.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("wait 1.5")]
    [InlineData("wait 5; press Skip")]
    [InlineData("wait 5; press Skip; wait 5")]
    [InlineData("wait 5; press Skip; wait 2; press Skip; wait 2")]
    [InlineData("wait 5; press Skip; wait 2; press Skip; wait 2; press Tap to continue")]
    public void A_kill_during_or_after_the_last_task_takes_the_star_once_and_pays_the_reward_once(string further)
    {
        // Nine tasks are done, so only the last one is left. There are two stars although one is
        // enough, because a second charge would then show as 0 instead of 1.
        using var game = Player(stars: 2, """{"areas":{"1":{"completedTasks":[1,2,3,4,5,6,7,8,9],"shownIntroductions":[1]}}}""");
        var coins = game.Drive("home").Look.Coins;
        // With no further steps the script would end in "; ", so the trailing separator is trimmed
        // away.
        game.Drive($"press Decorate; press Hang the star lights; {further}".TrimEnd(' ', ';')).Kill().Drive("home");
        // A kill may come before the task is stored as done. Then it is played again, and the star
        // must still be taken only once in total.
        if (!Rooms(game).Areas.TaskManager.IsAreaComplete(Attic)) game.Drive("press Decorate; press Hang the star lights; wait 5; home");

        // Restarts once more, because a reward that was still marked as unpaid would be paid again
        // here and give more than 100 coins.
        game.Kill().Drive("home").Expect(look => look.Stars == 1 && look.Coins == coins + 100 && look.Texts.Contains("New area"));
    }

    [Fact]
    public void Random_input_in_the_rooms_leaves_no_task_running_and_the_bars_visible()
    {
        using var game = Player(stars: 20);
        // Finishes one task by hand first, so the 150 random inputs begin in a room that already
        // has several tasks to start.
        game.Drive("home; press Decorate; press Sweep up the rubble; wait 5; press Skip; monkey 150; home");

        Assert.False(Rooms(game).Areas.Execution.IsTaskRunning);
        Assert.False(game.App.Home.Screen!.IsCleared);
    }

    [Fact]
    public void The_first_star_starts_a_lesson_that_leads_to_the_first_task()
    {
        // Grants the one star that the first task costs. The language feature is left out of this
        // game.
        using var game = new DrivenGame { Level = 2, Player = root => root.MyDB.Grant(RewardTypes.Star, 1), Features = WithoutLanguage };
        // Escape ("back") doesn't end the lesson.
        game.Drive("press Skip").WaitUntil(() => game.Look.Open.Contains("Lesson"), 20).Drive("back; press Decorate; wait 2");
        // The lesson must have survived "back" and still be open here. Zero stars then show that
        // the task it led to was really bought.
        game.Expect(look => look.Open.Contains("Lesson")).Drive("press Sweep up the rubble; wait 6").Expect(look => look.Stars == 0);

        // A block left behind by the lesson would keep Escape from working for the rest of the
        // game.
        Assert.False(game.App.Ui.Input.BackBlocks.Any);
    }

    [Theory]
    [InlineData(5, "press Daily bonus; wait 2; press Here; wait 3", "isShowedDailyRewardHint")]
    [InlineData(49, "press Savings; wait 2; press Continue; wait 1; press Info", "isShowedPiggyBankUnlockHint")]
    [InlineData(49, "press Skip", "isShowedPiggyBankUnlockHint")]
    public void A_lesson_is_taught_once(int level, string steps, string flag)
    {
        using var game = new DrivenGame { Level = level };
        game.Drive("press Skip").WaitUntil(() => game.Look.Open.Contains("Lesson"), 20).Drive(steps).Drive("home");

        Assert.Contains($"\"{flag}\":true", game.Game.SPrefs.GetString(DBKeys.TutorialData));
        // Asks the lessons directly whether one is due, as the stored flag alone doesn't prove
        // that it is respected.
        var isLessonDue = game.App.Find<LessonsFeature>()!.Controller.CheckForAnimationPlay();
        Assert.False(isLessonDue || game.App.Ui.Input.BackBlocks.Any);
    }

    [Fact]
    public void Between_two_steps_of_a_lesson_the_player_cannot_press_anything()
    {
        using var game = new DrivenGame { Level = 5 };
        game.Drive("press Skip").WaitUntil(() => game.Look.Open.Contains("Lesson"), 20).Drive("wait 1");
        var input = game.App.Ui.Input;
        // Enter presses the button that the lesson points at.
        input.Take(new KeyPress(Key.Enter));
        // Long enough for the first step to close and too short for the next one to open.
        game.Game.Clocks.Advance(0.7);
        // The list pattern demands that the daily bonus is the only panel. The lesson is therefore
        // gone for the moment, while input is still blocked.
        Assert.True(game.App.Ui.Panels is [Game.Economy.DailyBonusPanel] && input.Blocks.Any);
        game.Drive("wait 2").Expect(look => look.Open.Contains("Lesson"));
        Assert.False(input.Blocks.Any);
    }

    [Fact]
    public void The_lesson_on_the_daily_bonus_waits_while_an_advertisement_doubles_the_bonus()
    {
        using var game = new DrivenGame { Level = 5 };
        // The lesson must stay away while the advertisement runs and also after it is closed. It
        // returns only when the bonus has been claimed.
        game.Drive("press Skip").WaitUntil(() => game.Look.Open.Contains("Lesson"), 20)
            .Drive("press Daily bonus; wait 2; press Here; wait 2; press Double; wait 2").Expect(look => !look.Open.Contains("Lesson"))
            .Drive("wait 4; press Close; wait 2").Expect(look => !look.Open.Contains("Lesson"))
            .Drive("press Tap to claim").WaitUntil(() => game.Look.Open.Contains("Lesson"), 5);
    }

    [Theory]
    [InlineData(0.25)]
    [InlineData(0.7)]
    public void Extra_clicks_after_a_dialogue_buy_nothing(double pause)
    {
        Vector2 taskBubble = new(930, 1500);
        Vector2 changeLooksButton = new(930, 1792);
        // Each place gets a new game, so that a purchase at one can't hide a purchase at the
        // other.
        foreach (var place in (Vector2[])[taskBubble, changeLooksButton])
        {
            using var game = Player(stars: 60);
            game.Drive("home; press Decorate; press Sweep up the rubble").WaitUntil(() => game.Look.Open.Contains("Dialogue"), 20);
            // Continues to click after the dialogue has closed.
            var extraClicks = 0;
            while (extraClicks < 4)
            {
                // A click needs both phases, pressed and released at the same place.
                foreach (var phase in (PointerPhase[])[PointerPhase.Down, PointerPhase.Up])
                    game.App.Ui.Input.Take(new Pointer(phase, place));
                game.Game.Clocks.Advance(pause);
                // Clicks that leave the dialogue open only move it on and aren't counted. The
                // click that closes it is counted, so three more follow.
                if (!game.Look.Open.Contains("Dialogue")) extraClicks++;
            }
            // One star of 60 is gone and one of 14 tasks is done, which is the work of the first
            // task alone.
            game.Drive("wait 4").Expect(look => look.Stars == 59 && look.Texts.Contains("1/14") && !look.Open.Contains("Dialogue"));
        }
    }

    [Fact]
    public void Cancelling_a_task_completes_it_and_returns_no_star()
    {
        using var game = Player(stars: 2);
        game.Drive("home; press Decorate; press Sweep up the rubble")
            .WaitUntil(() => Rooms(game).Areas.Execution.IsTaskRunning);
        // Cancels in the middle of the task, which is why the test waits for IsTaskRunning and not
        // for a fixed time.
        Rooms(game).Areas.Execution.CancelCurrentTask();
        // The window is only offered once the rubble is done, so being able to press it shows that
        // the cancelled task counts. Both stars are spent; a returned one would leave 1.
        game.Drive("wait 4; press Mend the window; wait 3").Expect(look => look.Stars == 0);
    }

    [Fact]
    public void A_task_sounds_like_its_material_and_the_dogs_steps_are_heard()
    {
        using var game = Player(stars: 2, """{"areas":{"1":{"completedTasks":[],"shownIntroductions":[1]}}}""");
        var heard = new List<string>();
        // Listens before the first task starts, so that no sound is missed.
        game.Drive("home").App.Ui.Stage.Sounded += heard.Add;
        game.Drive("press Decorate; press Clear the old boxes; wait 6; press Skip; press Brush away the cobwebs; wait 6");
        // The order counts: the dog walks between the two tasks. Other sounds, such as those of
        // buttons, are filtered out.
        Assert.Equal(
            ["RoomRemoveWood", "DogStep_1", "DogStep_2", "DogStep_3", "DogStep_4", "RoomRemoveCloth"],
            heard.Where(name => name.StartsWith("Room", StringComparison.Ordinal) || name.StartsWith("Dog", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_tester_can_play_all_tasks_automatically_without_spending_stars()
    {
        using var game = Player(stars: 1, """{"areas":{"1":{"completedTasks":[1,2,3,4,5,6,7,8],"shownIntroductions":[1]}}}""");
        // Single throws if the action is missing or its name is used twice, so a renamed action
        // fails here.
        game.Drive("home").App.Sockets.TesterActions.All.Single(action => action.Name == "Play all tasks by themselves").Run();
        // Waits while the list of tasks is on top, as the next task then starts by itself, and
        // otherwise goes back to get past whatever is open. The limit of 40 turns a game that is
        // stuck into a failed test.
        for (var press = 0; press < 40 && !game.Look.Open.Contains("WellDone"); press++)
            game.Drive(game.Look.Open[^1] == "Tasks" ? "wait 2" : "back");
        game.Expect(look => look.Open.Contains("WellDone") && look.Stars == 1);
    }

    [Fact]
    public void A_tester_can_replay_the_lesson_on_boosters()
    {
        using var game = new DrivenGame { Level = 30 };
        game.Drive("home").App.Sockets.TesterActions.All.Single(action => action is { Group: "Lessons", Name: "Boosters" }).Run();
        game.Drive("press Level; wait 1; press Continue");
        var wasLessonSeen = game.Game.SPrefs.GetInt(DBKeys.IsBoosterUnlockTutorialAvalible) == 1;
        Assert.True(wasLessonSeen);
    }

    private static IEnumerable<Game.App.IFeature> WithoutLanguage() =>
        Features.All().Where(feature => feature is not Game.App.LanguageFeature);

    private static RoomsFeature Rooms(DrivenGame game) => game.App.Find<RoomsFeature>()!;

    /// <summary>
    /// Without a pet record the game starts with its default mode and an empty record. With one,
    /// the mode has to be stored as well, as the number of the enum value in text, or the record
    /// would belong to a room that isn't current.
    /// </summary>
    private static DrivenGame Player(int stars, string? petRecord = null) => new()
    {
        Level = 4,
        Player = root =>
        {
            root.MyDB.Grant(RewardTypes.Star, stars);
            if (petRecord is null) return;
            root.SPrefs.SetString(DBKeys.PetDecorationSaveData, petRecord);
            root.SPrefs.SetString(DBKeys.DecorationCurrentMode, $"{(int)CharType.Pet}");
        },
    };
}

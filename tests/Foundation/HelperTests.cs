/*
 * Checks small helpers one by one: parsers of texts and settings, random draws, conversions of
 * identifiers and tables, timers, tasks and the memory check. The tests share no state, and those
 * that need time to pass advance a Clock by hand instead of waiting. Parsers are expected to
 * return a default for bad input rather than throw. The random helpers get a Dice made with a
 * fixed number, but the assertions state rules that hold for whatever it draws.
 */
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Tests.Foundation;

public class HelperTests
{
    /// <summary>
    /// Characters that aren't allowed are dropped without a substitute. In the second case the
    /// emoji goes, and the two spaces on either side of it end up as a single one.
    /// </summary>
    [Theory]
    [InlineData("Zoë 12", "Zoë 12")]
    [InlineData("a  😀  b", "a b")]
    [InlineData(@"(1+2)*3,-./\#<>", @"(1+2)*3,-./\")]
    public void A_typed_name_keeps_only_what_is_allowed(string typed, string kept) =>
        Assert.Equal(kept, RegexLib.GetAvailableCharacters(typed));

    [Fact]
    public void Texts_are_read_leniently_and_invalid_ones_give_the_default()
    {
        Assert.True(" YES ".ParseBoolean());
        Assert.False("no".ParseBoolean(defaultValue: true));
        Assert.True("perhaps".ParseBoolean(defaultValue: true));

        // Case is ignored. A number needs its own check, because .NET's enum parsing accepts "77"
        // even if no member has that value, whereas ToEnum has to give the default.
        Assert.Equal(RewardTypes.Coin, "cOIN".ToEnum(RewardTypes.None));
        Assert.Equal(RewardTypes.None, "77".ToEnum(RewardTypes.None));

        var settings = new GameConfigManager("""{ "good": [1, 2], "bad": "x" }""", Log.Silent);
        Assert.Equal([1, 2], settings.GetListConfiguration("good", [9]));
        Assert.Equal([9], settings.GetListConfiguration("bad", [9]));

        using var game = new GameRoot();
        // The day comes before the month, so this is 3 February. A text in another order gives the
        // game's current time, and the exact comparison works because the game's clock doesn't
        // move between the two reads.
        Assert.Equal(new DateTime(2024, 2, 3, 22, 5, 0), Utils.GetDateTimeParse("03/02/2024 22:05:00", game.Timestamp));
        Assert.Equal(game.Calendar.Now, Utils.GetDateTimeParse("2024-02-03", game.Timestamp));
    }

    [Fact]
    public void An_invalid_setting_is_reported_once()
    {
        var lines = new List<string>();
        var settings = new GameConfigManager(
            """{ "Page": "file:///bin/sh", "Wait": "long", "Empty": "" }""", new((_, line) => lines.Add(line)));
        for (var reads = 0; reads < 3; reads++)
        {
            Assert.Null(settings.GetAddressConfiguration("Page"));
            // An empty address counts as not set: it gives null like the invalid one, but adds no
            // line to the log.
            Assert.Null(settings.GetAddressConfiguration("Empty"));
            Assert.Equal(5, settings.GetIntConfiguration("Wait", 5));
        }
        // One line for "Page", and one for "Wait".
        Assert.Equal(2, lines.Count);
    }

    [Fact]
    public void A_sample_has_the_requested_size_and_the_order_of_its_list()
    {
        var dice = new Dice(1);
        int[] list = [.. Enumerable.Range(0, 9)];
        // The counts run from 0, which gives an empty sample, to 10, one more than the list holds,
        // which gives all 9 elements.
        for (var count = 0; count <= 10; count++)
        {
            var sample = list.SelectSample(count, dice);
            Assert.Equal(Math.Min(count, 9), sample.Count);
            // One comparison checks two rules: a repeated element would make the left side
            // shorter, and a wrong order would differ from the sorted one. Sorting stands for the
            // list's order because the list itself ascends.
            Assert.Equal(sample.Distinct().Order(), sample);
        }
    }

    [Fact]
    public void A_weighted_draw_never_returns_an_index_of_weight_0_unless_it_is_the_only_index()
    {
        Assert.Equal(0, Draw([0]));
        Assert.Equal(-1, Draw([0, 0]));
        // The running totals of the weights 0, 5 and 0.
        Assert.Equal(1, Draw([0, 5, 5]));

        // The argument holds running totals, so an index's weight is its total minus the one
        // before. With a final total of 0 nothing can be drawn, and the result is -1, except that
        // a single index is returned regardless.
        static int Draw(int[] runningTotals) => runningTotals.GetRandomWeightedIndex(new Dice(1));
    }

    [Theory]
    [InlineData("00000000-0000-0000-0000-000000000000")]
    // In Base64, this one has both a "+" and a "/".
    [InlineData("fbbefffb-bfef-0000-0000-000000000001")]
    public void A_short_identifier_can_be_converted_back(string guid)
    {
        // The 16 bytes of a Guid give 24 Base64 characters, the last two of which are padding. The
        // identifier drops those, keeping 22, and swaps the two characters that have a meaning in
        // web addresses.
        var text = Convert.ToBase64String(Guid.Parse(guid).ToByteArray()).Replace('/', '_').Replace('+', '-')[..22];
        Assert.Equal(text, SortMyGrid.Encode(guid));
        Assert.Equal(Guid.Parse(guid), new SortMyGrid(text).Guid);
    }

    [Fact]
    public void A_table_is_restored_from_its_lists_and_the_last_of_equal_keys_counts()
    {
        // Three keys meet two values here, so the first restore has to leave the table as it was,
        // with "old" still in it.
        var table = new SerializableDictionary<string, int> { ["old"] = 1, m_keys = ["a", null, "a"], m_values = [1, 2] };
        table.OnAfterDeserialize(Log.Silent);
        // Lists of different lengths are ignored.
        Assert.Equal(["old"], table.Keys);

        table.m_values = [1, 2, 3];
        table.OnAfterDeserialize(Log.Silent);
        // Writing the table back shows what the restore kept: "old" was cleared, the null key was
        // skipped together with its 2, and the second "a" replaced 1 with 3.
        table.OnBeforeSerialize();
        Assert.Equal(("a", 3), (table.m_keys!.Single(), table.m_values!.Single()));
    }

    [Fact]
    public void A_stopwatch_adds_up_its_parts()
    {
        var clock = new Clock();
        var watches = new TimerHelper(clock);
        foreach (var part in (string[])["art", "sound"])
        {
            watches.StartTimer("load", part);
            clock.Advance(2);
            watches.EndTimer("load", part);
        }
        // Ending a timer that was never started must neither throw nor disturb the times of
        // "load".
        watches.EndTimer("never started");
        var times = watches.GetTimesAsExtra("load");
        Assert.Equal(["load", "load_Details"], times.Keys);
        Assert.Equal(4.0, times["load"]);

        // The two parts, their sum, and the number of stops.
        Assert.Equal([2, 2, 4, 2], ((Dictionary<string, double>)times["load_Details"]).Values);
    }

    /// <summary>
    /// The three tasks start together and differ in what ends them. The ordinary one is bound to
    /// the scene, the zombie outlives it, and the empty one has no steps. Both step sequences add
    /// to the same counter, so the totals below cover the two tasks together.
    /// </summary>
    [Fact]
    public void A_task_can_pause_and_reports_how_it_ended_unless_it_ends_with_its_scene()
    {
        var clock = new Clock();
        var scene = new Life();
        var steps = 0;
        var wasStopped = new List<bool>();
        var controller = new TaskController(clock, () => scene);
        var zombie = controller.CreateZombieTask(Steps());
        var ordinary = controller.CreateTask(Steps());
        var empty = controller.CreateTask(null);
        foreach (var task in (TaskController.TaskState[])[zombie, ordinary, empty])
        {
            task.Finished += wasStopped.Add;
            task.Start();
        }

        scene.End();
        zombie.Pause();
        clock.Advance(5);
        // The zombie and the ordinary task have each taken their first step.
        Assert.Equal(2, steps);

        // The zombie's wait has run out during the pause, so its next step comes at once.
        zombie.Unpause();
        // Half a second is less than the wait of one second that follows the step, so exactly one
        // more step fits in before Stop, and the count goes from 2 to 3.
        clock.Advance(0.5);
        zombie.Stop();
        clock.Advance(5);
        Assert.Equal(3, steps);
        // The empty task ended by itself, and the zombie was stopped. The ordinary task ended with its scene, and reports nothing.
        Assert.Equal([false, true], wasStopped);

        IEnumerable<Wait> Steps()
        {
            while (true)
            {
                steps++;
                yield return Wait.Seconds(1);
            }
        }
    }

    [Theory]
    [InlineData(100, 4000, true)]
    [InlineData(101, 4000, false)]
    [InlineData(0, 0, false)]
    public void Memory_is_short_at_100_free_megabytes_or_fewer_unless_the_amount_is_unknown(
        long freeMegabytes, long totalMegabytes, bool isShort)
    {
        // The device reports bytes, and shifting by 20 turns megabytes into them: 100 becomes
        // 104,857,600. A total of 0 marks the amount as unknown, which is why 0 free megabytes
        // don't count as short in the last case.
        using var game = new GameRoot(new()
        {
            ReadDevice = () => new Machine("oven", "brick", freeMegabytes << 20, totalMegabytes << 20),
        });
        Assert.Equal(isShort, game.GameUtilities.CheckIsNotEnoughtMemory());
    }
}

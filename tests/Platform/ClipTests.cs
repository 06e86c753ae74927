/*
 * Checks how clips are read from JSON, played on a clock and looked up in a library. The tests of
 * playback and poses share one clip, parsed once, and drive it with a clock that moves only when
 * told, so that exact times can be compared. The library tests collect log lines in a list to
 * count the complaints.
 */
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Tests.Platform;

public class ClipTests
{
    /// <summary>
    /// The mark "ring" has two times, which callers tell apart by number. The part with the empty
    /// name is the one that the tests reach through Clip.Whole.
    /// </summary>
    private static readonly Clip Burst = ClipReader.Read("""
        {
          "Bomb/Burst": {
            "length": 0.5,
            "marks": { "near end": 0.4, "ring": [0.1, 0.2] },
            "parts": { "": { "scale": [[0, 1], [0.1, 2, "QuadIn"]], "picture": [[0.3, "Smoke"]] } },
            "sounds": [[0, "Boom"]]
          }
        }
        """).Single();

    [Fact]
    public void Marks_are_raised_at_their_times_and_unknown_ones_at_the_end()
    {
        var clock = new Clock();
        var seen = new List<(string, double)>();
        // The callbacks are added out of time order, so the order seen must come from the clip.
        // The end and the unknown mark are both due at 0.5 and run in the order in which they were
        // added.
        new Playing(Burst, clock)
            .AtEnd(() => seen.Add(("end", clock.Now)))
            .At("ring", number: 0, () => seen.Add(("ring 0", clock.Now)))
            .At("ring", number: 1, () => seen.Add(("ring 1", clock.Now)))
            .At("near end", () => seen.Add(("near end", clock.Now)))
            .At("unknown", () => seen.Add(("unknown", clock.Now)));

        clock.Advance(1);

        Assert.Equal([("ring 0", 0.1), ("ring 1", 0.2), ("near end", 0.4), ("end", 0.5), ("unknown", 0.5)], seen);
    }

    [Fact]
    public void A_clip_finished_early_loses_no_mark_and_repeats_none()
    {
        var clock = new Clock();
        var seen = new List<string>();
        var playing = new Playing(Burst, clock)
            .AtEnd(() => seen.Add("end"))
            .At("ring", number: 0, () => seen.Add("ring 0"))
            .At("ring", number: 1, () => seen.Add("ring 1"));

        // At 0.15, ring 0 has been raised and ring 1, due at 0.2, has not. Finish must raise the
        // latter before the end, and the further second would reveal any repeat.
        clock.Advance(0.15);
        playing.Finish();
        clock.Advance(1);

        Assert.Equal(["ring 0", "ring 1", "end"], seen);
    }

    [Fact]
    public void Poses_follow_the_keys()
    {
        // In half of its time, QuadIn covers a quarter of the way from 1 to 2.
        Assert.Equal(1.25, Burst.PoseOf(Clip.Whole, 0.05).ScaleX, precision: 6);
        // After the last key, at 0.1, the scale keeps its final value. The key's single number
        // sets both ScaleX and ScaleY.
        Assert.Equal(2, Burst.PoseOf(Clip.Whole, 9).ScaleY);
        Assert.Null(Burst.PoseOf(Clip.Whole, 0.2).Picture);
        Assert.Equal("Smoke", Burst.PoseOf(Clip.Whole, 0.3).Picture);
        Assert.Equal(Pose.Rest, Burst.PoseOf("no such part", 0.2));
    }

    [Fact]
    public void A_missing_clip_is_logged_once_and_has_a_stand_in()
    {
        var warnings = new List<string>();
        var library = new ClipLibrary([Burst], new Log((_, line) => warnings.Add(line)));

        Assert.True(library.Get("Cup", "Burst").Length > 0);
        library.Get("Cup", "Burst");

        Assert.Single(warnings);
    }

    [Theory]
    [InlineData("{ \"Cup/Burst\": {")]
    [InlineData("{ \"Cup/Burst\": { \"length\": 1, \"parts\": { \"\": { \"x\": [] } } } }")]
    [InlineData("[]")]
    public void A_file_that_cannot_be_read_costs_only_its_own_clips(string broken)
    {
        using var folder = new TempFolder();
        Directory.CreateDirectory(folder.PathOf("clips"));
        File.WriteAllText(folder.PathOf("clips/broken.json"), broken);
        File.WriteAllText(folder.PathOf("clips/good.json"), """{ "*/Burst": { "length": 3 } }""");
        var faults = new List<string>();

        var library = ClipLibrary.Load(new(folder.Path), new Log((_, line) => faults.Add(line)));

        Assert.Equal(3, library.Get("Cup", "Burst").Length);
        Assert.Contains("clips/broken.json", Assert.Single(faults));
    }
}

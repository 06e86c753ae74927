/*
 * One list is scrolled to and fro on a stage that all rounds share, first with 20 rows and then
 * with 10,000, so that the two printed lines can be compared. Scroll builds the list, times each
 * frame in two parts and removes the list again. The list gets its rows from Make and their
 * content from Fill.
 */
using System.Diagnostics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Benchmarks;

/// <summary>The time per frame while a list scrolls fast. The number of its rows must not matter.</summary>
internal static class Lists
{
    private const int Frames = 900;
    /// <summary>
    /// In 900 frames the list moves at most 54,000 units.
    /// </summary>
    private const float UnitsPerFrame = 60;

    public static void Measure(DrawingSurface surface, string assets)
    {
        using var gallery = new Gallery(Path.Combine(assets, "art"), null, Log.Silent);
        using var lettering = new Lettering(Path.Combine(assets, "font", "Sugar-Bold.ttf"));
        using var stage = new Stage(new Clocks(), gallery, lettering);
        // The first round loads the pictures and warms up the code.
        Scroll(20);
        foreach (var count in (int[])[20, 10_000]) Console.WriteLine($"A list of {count,6} rows: {Scroll(count)}");

        string Scroll(int count)
        {
            var list = stage.Root.Add(new Vexo_VerticleRecyclableScrollView<Row, int>(
                width: 1000, height: 1500, Gap.Small, Make, Fill)
            { Place = new(1080 / 2, 1920 / 2) });
            // Each item is just its number, from which Fill derives the text: 1 + number * 7 % 10
            // sentences, so item 0 has 1, item 1 has 8 and item 2 has 5.
            list.Items = [.. Enumerable.Range(0, count)];
            var placingTimes = new double[Frames];
            var frameTimes = new double[Frames];
            var step = UnitsPerFrame;
            for (var frame = 0; frame < Frames; frame++)
            {
                var start = Stopwatch.GetTimestamp();
                // Turns round at either end, so a short list keeps moving for all frames.
                if (list.Offset >= list.End) step = -UnitsPerFrame;
                else if (list.Offset <= 0) step = UnitsPerFrame;
                list.Offset += step;
                // Taken before the draw, so this is only the cost of changing the offset. The
                // frame time below starts at the same moment and includes it.
                placingTimes[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                if (!stage.Draw(surface.Canvas, width: 540, height: 960)) gallery.WaitForPictures();
                surface.Finish();
                frameTimes[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
            // Keeps this list out of the frames of the next round.
            list.Remove();
            Array.Sort(frameTimes);
            var median = frameTimes[Frames / 2];
            return $"half the frames take {median:0.0} ms or less; placing the rows takes {placingTimes.Average():0.00} ms on average";
        }

        Row Make() => new(Gap.Medium, new Label(lettering, "", TypeSize.Body), new Sprite(gallery["rewards/Star"]))
        {
            Ground = gallery["ui/Row"],
            Padding = Gap.Medium,
        };

        // The rows have different heights: each has from 1 to 10 sentences.
        static void Fill(Row row, int number) =>
            ((Label)row.Children[0]).Text = $"{number} {string.Join(' ', Enumerable.Repeat("Save a rocket!", 1 + number * 7 % 10))}";
    }
}

using System.Diagnostics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Benchmarks;

/// <summary>
/// The time of a frame of a list with rows of different heights during fast scrolling. It must not depend on the list's length.
/// </summary>
internal static class Lists
{
    private const int Frames = 900;
    private const float Speed = 60;

    public static void Measure(DrawingTarget target, string assets)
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
                1000, 1500, Gap.Small, Make, Fill)
            { Place = new(540, 960) });
            list.Items = [.. Enumerable.Range(0, count)];
            var laying = new double[Frames];
            var whole = new double[Frames];
            var speed = Speed;
            for (var frame = 0; frame < Frames; frame++)
            {
                var start = Stopwatch.GetTimestamp();
                speed = list.Offset >= list.End ? -Speed : list.Offset <= 0 ? Speed : speed;
                list.Offset += speed;
                laying[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                if (!stage.Draw(target.Canvas, 540, 960)) gallery.WaitForPictures();
                target.Finish();
                whole[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
            list.Remove();
            Array.Sort(whole);
            return $"half the frames take {whole[Frames / 2]:0.0} ms or less, of which {laying.Average():0.00} ms lay the rows";
        }

        Row Make() => new(Gap.Medium, new Label(lettering, "", TypeSize.Body), new Sprite(gallery["rewards/Star"]))
        {
            Ground = gallery["ui/Row"],
            Padding = Gap.Medium,
        };

        static void Fill(Row row, int number) =>
            ((Label)row.Children[0]).Text = $"{number} {string.Join(' ', Enumerable.Repeat("Save a rocket!", 1 + number * 7 % 10))}";
    }
}

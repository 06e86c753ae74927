using Dornapel.Platform.Scene;
using SkiaSharp;

namespace Dornapel.Tests.Platform;

public class StageTests
{
    [Fact]
    public void Draws_pictures_where_they_stand()
    {
        using var stage = new TestStage();
        var sweet = stage.Root.Add(new Sprite(stage.Stage.Gallery["drops/BlueColor"]) { X = 540, Y = 960, Size = new(400, 400) });
        stage.Root.Add(new Node { Clips = true, Size = new(100, 100), Place = new(50, 50) })
            .Add(new Sprite(stage.Stage.Gallery["board/Tile"]) { Size = new(800, 800) });

        using (var bitmap = stage.Draw())
        {
            var blue = bitmap.GetPixel(135, 250);
            Assert.True(blue.Blue > 150 && blue.Red < 100, $"{blue}");
            Assert.NotEqual(Ground, bitmap.GetPixel(20, 20));
            Assert.Equal(Ground, bitmap.GetPixel(30, 30));
        }
        sweet.Opacity = 0;
        using var empty = stage.Draw();
        Assert.Equal(Ground, empty.GetPixel(135, 250));
    }

    [Fact]
    public void Missing_and_broken_pictures_show_a_stand_in_and_say_so_once()
    {
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            File.WriteAllText(Path.Combine(folder.FullName, "Broken.svg"), "<svg viewBox=\"0 0 64 64\"><rect");
            using var stage = new TestStage(folder.FullName);
            foreach (var (name, x) in new[] { ("Broken", 200), ("Missing", 600), ("Missing", 900) })
                stage.Root.Add(new Sprite(stage.Stage.Gallery[name]) { X = x, Y = 200, Size = new(160, 160) });

            using var bitmap = stage.Draw();

            Assert.Equal(SKColors.White, bitmap.GetPixel(50, 50));
            Assert.Equal(SKColors.White, bitmap.GetPixel(150, 50));
            Assert.Equal(2, stage.Log.Count);
            Assert.Contains(stage.Log, line => line.Contains("Broken.svg"));
            Assert.Contains(stage.Log, line => line.Contains("Missing.svg"));
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    private static readonly SKColor Ground = new(0x2a, 0x0a, 0x30);
}

/*
 * Checks what the stage draws and which pictures the gallery keeps. Most tests build a small
 * scene, draw it into a bitmap and compare single pixels. The others call the stage directly: Draw
 * and Prepare return false while a picture is still missing, and WaitForPictures lets a test wait
 * for it. Pictures are made for the size in pixels at which they appear, which is why the byte
 * counts and cached files below depend on the window.
 */
using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using SkiaSharp;

namespace Dornapel.Tests.Platform;

/// <summary>
/// Pictures are drawn at a quarter of the surface's size: the middle of the surface, (540, 960), is the pixel (135, 240).
/// </summary>
public class StageTests
{
    /// <summary>
    /// The colour of a pixel that no node covers.
    /// </summary>
    private static readonly SKColor EmptySurface = new(0x2a, 0x0a, 0x30);

    [Fact]
    public void Pictures_are_drawn_at_their_places()
    {
        using var stage = new TestStage();
        var sweet = stage.Root.Add(new Sprite(stage.Stage.Gallery["drops/BlueColor"]) { X = 540, Y = 960, Size = new(400, 400) });
        // The holder covers the surface from 0 to 100, and its child is far larger. Pixel (20, 20)
        // is at 80, inside the holder, and pixel (30, 30) is at 120, where the overflow must be
        // cut off.
        stage.Root.Add(new Node { HidesOverflow = true, Size = new(100, 100), Place = new(50, 50) })
            .Add(new Sprite(stage.Stage.Gallery["board/Tile"]) { Size = new(800, 800) });

        using (var bitmap = stage.Draw())
        {
            var blue = bitmap.GetPixel(135, 250);
            Assert.True(blue.Blue > 150 && blue.Red < 100, $"{blue}");
            Assert.NotEqual(EmptySurface, bitmap.GetPixel(20, 20));
            Assert.Equal(EmptySurface, bitmap.GetPixel(30, 30));
        }
        sweet.Opacity = 0;
        using var empty = stage.Draw();
        Assert.Equal(EmptySurface, empty.GetPixel(135, 250));
    }

    /// <summary>
    /// The first case leaves the page in place and opaque, and shows that the sweet is really
    /// hidden then.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(200, 1)]
    [InlineData(0, 0.1f)]
    public void Pictures_behind_a_page_appear_in_the_first_frame_in_which_it_moves_or_fades(float x, float opacity)
    {
        using var stage = new TestStage();
        stage.Stage.Gallery.MaxSpareBytes = 0;
        // The sweet reaches from -100 to 300. Pixel (25, 250) is the point (100, 1000), which a
        // page moved by 200 no longer covers.
        stage.Root.Add(new Sprite(stage.Stage.Gallery["drops/BlueColor"]) { X = 100, Y = 960, Size = new(400) });
        var page = stage.Root.Add(new Dim { Colour = Colour.Of("#ff0000") });
        using var frame = SKSurface.Create(new SKImageInfo(270, 480));
        // Without spare memory, an unused picture would be dropped within these 20 frames.
        for (var i = 0; i < 20; i++) stage.Draw().Dispose();

        page.X = x;
        page.Opacity = opacity;
        // Drawn once and without waiting: true means that the picture behind the page was still
        // there, although it had been covered for 20 frames.
        Assert.True(stage.Stage.Draw(frame.Canvas, 270, 480));
        using var pixels = frame.PeekPixels();
        var hasMovedOrFaded = x > 0 || opacity < 1;
        // The red page has no blue in it, so blue can come only from the sweet.
        var isSweetVisible = pixels.GetPixelColor(25, 250).Blue > 120;
        Assert.Equal(hasMovedOrFaded, isSweetVisible);
    }

    [Fact]
    public void A_snapshot_looks_like_the_nodes_it_replaces()
    {
        using var stage = new TestStage();
        // The sprite's place counts from the photographer's corner, so (300, 300) is its centre,
        // which lies at the middle of the surface.
        var photographer = stage.Root.Add(new Photographer(stage.Stage) { Place = new(540, 960), Size = new(600, 600) });
        photographer.Add(new Sprite(stage.Stage.Gallery["drops/BlueColor"]) { Place = new(300, 300), Size = new(400, 400) });
        using var before = stage.Draw();
        photographer.CaptureScreenShot();
        using var after = stage.Draw();
        Assert.Empty(photographer.Children);
        // Without this check, two empty pictures would also count as equal.
        Assert.NotEqual(EmptySurface, after.GetPixel(135, 250));
        Assert.Equal(before.GetPixel(135, 250), after.GetPixel(135, 250));
    }

    [Fact]
    public void Pictures_of_closed_screens_are_dropped_oldest_first_and_reloaded_when_needed()
    {
        // 400 units are 100 pixels at a quarter of the size, with four bytes for each pixel.
        const long BytesOfPicture = 100 * 100 * 4;
        using var stage = new TestStage();
        var gallery = stage.Stage.Gallery;
        gallery.MaxSpareBytes = 2 * BytesOfPicture;
        var openScreen = Show("drops/BlueColor");
        var closedScreens = new List<Sprite>();
        foreach (var colour in (string[])["Red", "Green", "Yellow", "Purple", "Orange"])
        {
            var screen = Show($"drops/{colour}Color");
            // Drawn while the screen is open, so that its picture is made. The screens close one
            // after the other, which makes red the oldest and orange the newest.
            stage.Draw().Dispose();
            screen.Detach();
            closedScreens.Add(screen);
        }
        // Gives the gallery some frames in which to drop what is over the limit.
        for (var frame = 0; frame < 5; frame++) stage.Draw().Dispose();

        // One picture is on the stage, and two are spare.
        Assert.Equal(3 * BytesOfPicture, gallery.Bytes);
        // Blue is still on the stage, and orange and purple were closed last, so these three are
        // ready. Red was closed first and has to be made again.
        Assert.True(stage.Stage.Prepare(openScreen) && stage.Stage.Prepare(closedScreens[^1]) && stage.Stage.Prepare(closedScreens[^2]));
        Assert.False(stage.Stage.Prepare(closedScreens[0]));
        stage.Root.Add(closedScreens[0]);
        using var again = stage.Draw();
        // The red sweet lies on top of the blue one at the same place. If its picture had not been
        // reloaded, the pixel would be blue.
        Assert.True(again.GetPixel(135, 240) is { Red: > 150, Blue: < 120 });

        Sprite Show(string picture) => stage.Root.Add(new Sprite(gallery[picture]) { X = 540, Y = 960, Size = new(400) });
    }

    [Fact]
    public void A_large_window_keeps_as_many_spare_pictures_as_a_small_one()
    {
        using var stage = new TestStage();
        // This canvas paints nothing. Only the window's size matters here.
        using var frame = new SKNoDrawCanvas(1080, 1920);
        // The bytes of one picture in a window of half this size.
        stage.Stage.Gallery.MaxSpareBytes = 200 * 200 * 4;
        // In this window, the picture takes 400 * 400 * 4 = 640,000 bytes, four times the limit of
        // 160,000. It can stay only if the limit grows with the window.
        var sweet = stage.Root.Add(new Sprite(stage.Stage.Gallery["drops/BlueColor"]) { Size = new(400) });
        while (!stage.Stage.Draw(frame, 1080, 1920)) stage.Stage.Gallery.WaitForPictures();
        sweet.Detach();
        // Enough frames to drop the detached picture if it were over the limit.
        for (var i = 0; i < 20; i++) stage.Stage.Draw(frame, 1080, 1920);
        Assert.True(stage.Stage.Prepare(sweet));
    }

    /// <summary>
    /// At a scale of 0.02, the coin is first drawn 2 pixels wide, and at 0 it has no size at all.
    /// </summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(0.02f)]
    public void A_picture_enlarged_while_in_constant_motion_is_sharp(float scaleBefore)
    {
        using var stage = new TestStage();
        var holder = stage.Root.Add(new Node { Place = new(540, 960), Scale = scaleBefore });
        var coin = holder.Add(new Sprite(stage.Stage.Gallery["rewards/Coin"]) { Size = new(400) });
        stage.Draw().Dispose();

        holder.Scale = 1;
        // From here on, the coin moves whenever the mover is painted. A sharp picture that waited
        // for the coin to rest would never come.
        holder.Add(new EndlessMover(coin) { Order = -1 });
        // The coin is now 100 pixels wide, with a radius of 50. The point checked is 46 pixels to
        // the left and 46 up, about 65 from the centre: outside the circle, but inside its square.
        using var shown = stage.Draw();

        // A picture made for a few pixels and then stretched would fill the corners of the round coin.
        Assert.Equal(EmptySurface, shown.GetPixel(135 - 46, 240 - 46));
    }

    /// <summary>
    /// Draws nothing. Painting it shifts the other node by a step far too small to see, but enough
    /// to count as motion.
    /// </summary>
    private sealed class EndlessMover(Node moved) : Node
    {
        protected override void Paint(Painter painter) => moved.X += 0.001f;
    }

    [Fact]
    public void Missing_and_broken_pictures_show_a_placeholder_and_are_logged_once()
    {
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            // The text ends in the middle of a tag, so the file exists but cannot be parsed.
            File.WriteAllText(Path.Combine(folder.FullName, "Broken.svg"), "<svg viewBox=\"0 0 64 64\"><rect");
            using var stage = new TestStage(folder.FullName);
            // The missing picture is shown twice, which lets the check of the log tell one line
            // for each name from one line for each sprite.
            foreach (var (name, x) in new[] { ("Broken", 200), ("Missing", 600), ("Missing", 900) })
                stage.Root.Add(new Sprite(stage.Stage.Gallery[name]) { X = x, Y = 200, Size = new(160, 160) });

            using var bitmap = stage.Draw();

            Assert.Equal(SKColors.White, bitmap.GetPixel(50, 50));
            Assert.Equal(SKColors.White, bitmap.GetPixel(150, 50));
            Assert.Single(stage.Log, line => line.Contains("Broken.svg"));
            Assert.Single(stage.Log, line => line.Contains("Missing.svg"));
        }
        finally
        {
            // The stage is declared inside the try block, so it is disposed before its folder is
            // deleted.
            folder.Delete(recursive: true);
        }
    }

    /// <summary>
    /// All rows describe a page of 64 by 32. In millimetres, 16.9333 / 25.4 * 96 is 63.9999, hence
    /// the rounding in the check. A width of 128 beside a view box of 64 still gives 64, and so
    /// does a width of 99mm without a height.
    /// </summary>
    [Theory]
    [InlineData("""viewBox="5 5 64 32" """)]
    [InlineData("""viewBox="0 -1e1 6.4e1 +32" """)]
    [InlineData("""width="100%" height="100%" viewBox="0 0 64 32" """)]
    [InlineData("""width="64px" height="32px" """)]
    [InlineData("""width="64pt" height="32pt" viewBox="0 0 64 32" """)]
    [InlineData("""width="128" height="64" viewBox="0 0 64 32" """)]
    [InlineData("""width="16.9333mm" height="8.46667mm" viewBox="0 0 16.9333 8.46667" """)]
    [InlineData("""width="64" height="32" viewBox="0 0 16.9333 8.46667" """)]
    [InlineData("""width="99mm" viewBox="0 0 64 32" """)]
    public void A_picture_has_the_size_of_its_page(string page)
    {
        using var folder = new TempFolder();
        File.WriteAllText(folder.PathOf("A.svg"), $"<svg {page}></svg>");
        using var gallery = new Gallery(folder.Path, cacheFolder: null, Log.Silent);
        Assert.Equal((64, 32), (MathF.Round(gallery["A"].Width, 2), MathF.Round(gallery["A"].Height, 2)));
    }

    [Fact]
    public void A_still_node_is_redrawn_when_something_in_it_changes()
    {
        using var stage = new TestStage();
        // A still node is drawn from a stored picture of its content. The box is one level deeper
        // than the square's parent needs to be, so that a change further down is noticed as well.
        var still = stage.Root.Add(new Node { Size = stage.Root.Size, Pivot = new(0, 0), IsStill = true });
        var box = still.Add(new Node());
        box.Add(new Dim { Size = new(200, 200), Colour = Colour.Of("#ff0000") });
        Check(at: 100, elsewhere: 600);

        // The square now covers 500 to 700 instead of 0 to 200.
        box.X = 500;
        Check(at: 600, elsewhere: 100);

        // Here the still node itself moves, and -500 + 500 brings the square back to the left
        // edge.
        still.X = -500;
        Check(at: 100, elsewhere: 600);

        // After 700 frames, the picture of the hidden node has been released.
        still.IsVisible = false;
        for (var i = 0; i < 700; i++) stage.Draw().Dispose();
        still.IsVisible = true;
        Check(at: 100, elsewhere: 600);

        void Check(int at, int elsewhere)
        {
            using var bitmap = stage.Draw();
            // Both points are at the height of 100 on the surface, in the middle of the square's
            // 200.
            Assert.Equal(SKColors.Red, bitmap.GetPixel(at / 4, 25));
            Assert.Equal(EmptySurface, bitmap.GetPixel(elsewhere / 4, 25));
        }
    }

    /// <summary>
    /// The surface is 9 to 16. The first window leaves room at its sides, the second above and
    /// below, and the third has an odd size that divides into no whole scale.
    /// </summary>
    [Theory]
    [InlineData(1200, 480)]
    [InlineData(270, 900)]
    [InlineData(301, 403)]
    public void A_window_of_any_shape_shows_the_whole_surface_and_wallpaper_beside_it(int width, int height)
    {
        using var stage = new TestStage();
        stage.Root.Add(new Row(spacing: 0) { Size = stage.Root.Size, Pivot = new(0, 0), Fill = Colour.Of("#ff0000") });
        using var bitmap = Shoot();

        Assert.Equal(SKColors.Red, bitmap.GetPixel(width / 2, height / 2));
        var corner = bitmap.GetPixel(0, 0);
        // Neither the row's red nor the bare surface may reach the corner, so what shows there is
        // the wallpaper.
        Assert.True(corner != SKColors.Red && corner != EmptySurface, $"{corner}");
        var middle = stage.Stage.ToSurface(width / 2f, height / 2f, width, height);
        // The distance is in units of the surface. In the third window, a pixel is almost 5 units,
        // so 10 allows about two pixels for rounding.
        Assert.InRange(Vector2.Distance(new(540, 960), middle), 0, 10);

        // A dimmed surface dims the whole window.
        stage.Root.Add(new Dim { Colour = Colour.Of("#00000080") });
        using var dark = Shoot();
        // Black with an alpha of 0x80, 128 of 255, leaves about half of the red.
        Assert.InRange(dark.GetPixel(0, 0).Red, corner.Red / 2 - 3, corner.Red / 2 + 3);

        SKBitmap Shoot()
        {
            using var image = Snapshot.Take(stage.Stage, width, height);
            return SKBitmap.FromImage(image);
        }
    }

    [Fact]
    public void Pictures_are_ready_before_a_panel_opens()
    {
        using var stage = new TestStage();
        var panel = stage.Root.Add(new Panel(stage.Stage.Gallery["ui/PanelSmall"])
        { X = 500, Y = 500, Size = new(600, 400), IsVisible = false });
        // The first call finds nothing ready, which shows that the loop after it really waits for
        // something. Preparing must not make the panel visible.
        Assert.False(stage.Stage.Prepare(panel));
        while (!stage.Stage.Prepare(panel)) stage.Stage.Gallery.WaitForPictures();
        Assert.False(panel.IsVisible);

        panel.IsVisible = true;
        using var surface = SKSurface.Create(new SKImageInfo(1080, 1920));
        // No waiting here: the first frame with the panel must be complete.
        Assert.True(stage.Stage.Draw(surface.Canvas, 1080, 1920));
    }

    [Fact]
    public void Pictures_are_remembered_between_runs_unless_the_file_is_damaged()
    {
        var cache = Directory.CreateTempSubdirectory();
        try
        {
            var first = Sweet();
            var file = Assert.Single(cache.GetFiles());
            // Read before the file is overwritten, to compare with the file that replaces it.
            var size = file.Length;
            Assert.Equal(first, Sweet());

            // A damaged file must not change what is drawn. The picture is made again, and the
            // file is replaced by one of the former length.
            File.WriteAllBytes(file.FullName, new byte[100]);
            Assert.Equal(first, Sweet());
            Assert.Equal(size, Assert.Single(cache.GetFiles()).Length);
        }
        finally
        {
            cache.Delete(recursive: true);
        }

        byte[] Sweet()
        {
            // A new stage with the same folder stands for another run of the game. It is disposed
            // with its gallery on return, so only the folder carries the picture over.
            using var stage = new TestStage(cache: cache.FullName);
            stage.Root.Add(new Sprite(stage.Stage.Gallery["drops/RedColor"]) { X = 540, Y = 960, Size = new(600) });
            using var bitmap = stage.Draw();
            return bitmap.Bytes;
        }
    }

    [Fact]
    public void Dragging_the_windows_edge_makes_no_pictures_for_the_sizes_in_between()
    {
        var cache = Directory.CreateTempSubdirectory();
        using (var stage = new TestStage(cache: cache.FullName))
        {
            stage.Root.Add(new Sprite(stage.Stage.Gallery["drops/RedColor"]) { Size = new(600) });
            stage.Draw().Dispose();
            using var frame = new SKNoDrawCanvas(350, 622);
            // Seven widths from 280 to 340, with three frames each: too few for a picture to be
            // made for any of them. The window then stays at 350 until the picture for that size
            // is ready.
            for (var width = 280; width < 350; width += 10)
                for (var moment = 0; moment < 3; moment++)
                    stage.Stage.Draw(frame, width, width * 16 / 9);
            while (!stage.Stage.Draw(frame, 350, 622)) stage.Stage.Gallery.WaitForPictures();
        }
        // There is a picture for the first size and one for the last.
        Assert.Equal(2, cache.GetFiles("RedColor*").Length);
        cache.Delete(recursive: true);
    }
}

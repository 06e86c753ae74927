/*
 * Checks in the test process itself that one window can serve several games in turn, and that a
 * remembered place is moved into the visible area or refused. In an area 1920 wide, for example, a
 * window of 517 at X 1500 moves to 1920 - 517 = 1403.
 */
using System.Runtime.InteropServices;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Window;
using Dornapel.Tests.Platform;

namespace Dornapel.Tests.Desktop;

public sealed class WindowTests
{
    [Fact]
    public async Task A_restarted_game_keeps_its_window()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "elsewhere only the first thread may open a window");
        // Runs on another thread so that `WaitAsync` can give up at the limit; a `Run` that
        // doesn't return would otherwise hang the test.
        await Task.Run(() =>
        {
            // SDL reads this hint when its video part starts, so it must be set before the window
            // is made. The dummy driver needs no display.
            SetHint([.. "SDL_VIDEO_DRIVER\0"u8], [.. "dummy\0"u8]);
            SetHint([.. "SDL_NO_SIGNAL_HANDLERS\0"u8], [.. "1\0"u8]);
            using var window = new GameWindow("Test", remembered: null, Log.Silent);
            for (var start = 0; start < 2; start++)
            {
                using var game = new TestStage();
                window.Show(game.Stage);
                window.Icon = game.Stage.Gallery["rewards/Coin"];
                // Closed beforehand, so that Run returns at once.
                window.Close();
                window.Run(game.Stage, new InputRouter(game.Stage));
            }
        }, TestContext.Current.CancellationToken).WaitAsync(Patience.Limit, TestContext.Current.CancellationToken);
    }

    /// <summary>A place is written as X, Y, width and height, with "full" for a full screen.</summary>
    [Theory]
    [InlineData("381 40 517 920", "381 40 517 920")]
    [InlineData("1500 300 517 700", "1403 300 517 700")]
    [InlineData("-100 800 517 320 full", "0 730 517 320 full")]
    [InlineData("381 200 517 1040", null)] // too tall with its title bar
    [InlineData("-900 40 517 920", null)] // on another screen
    [InlineData("381 40 0 920", null)]
    public void A_window_reopens_where_all_of_it_is_visible(string remembered, string? expected) =>
        Assert.Equal(expected, WindowPlace.Parse(remembered).Within(new(0, 0, 1920, 1050))?.ToString());

    /// <summary>
    /// SDL expects C strings, so callers must end both arrays with a zero byte.
    /// </summary>
    [DllImport("SDL3", EntryPoint = "SDL_SetHint")]
    private static extern void SetHint(byte[] name, byte[] value);
}

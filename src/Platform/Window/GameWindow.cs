using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Input;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Dornapel.Platform.Window;

/// <summary>
/// The window on the player's desktop. In each frame it passes on the input, advances the clocks by the time that has passed, and draws the
/// stage.
/// </summary>
public sealed unsafe class GameWindow : IDisposable
{
    /// <summary>The maximum time in seconds by which a frame advances the clocks, so that play doesn't jump ahead after a sleep.</summary>
    private const double MaxFrameSeconds = 0.25;
    private const int IconSize = 128;

    private const SDL_WindowFlags Unseen =
        SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_OCCLUDED | SDL_WindowFlags.SDL_WINDOW_HIDDEN;

    /// <summary>Without the focus, a frame is drawn only at every fourth refresh of the screen.</summary>
    private const int RefreshesWhenIdle = 4;

    /// <summary>A frame that takes longer than this is a visible stutter.</summary>
    private const double StutterSeconds = 0.033;

    /// <summary>Whether the window is minimised, or another one has the keyboard. Play is paused meanwhile.</summary>
    public bool IsPaused { get; private set; }

    public event Action? Paused;

    public event Action? Minimised;

    public event Action? Resumed;

    /// <summary>The position at which to open the window next time.</summary>
    public WindowPlace Place { get; private set; }

    public TextHost TextHost { get; }

    /// <summary>The icon of the window on the desktop.</summary>
    public Picture? Icon { get; set; }

    /// <summary>
    /// Called when the player closes the window. If it returns false, call <see cref="Close"/> to close the window later.
    /// </summary>
    public Func<bool> MayClose { get; set; } = () => true;

    private bool IsHidden => (SDL_GetWindowFlags(window) & Unseen) != 0;

    private readonly SDL_Window* window;
    private readonly WindowCanvas canvas;
    private readonly Log log;
    private Matrix3x2 toWindow = Matrix3x2.Identity;
    private bool isOpen = true;

    /// <param name="remembered">The last position. If there is none, or it no longer fits, the window opens in the middle.</param>
    /// <param name="isWide">Whether a window that opens in the middle is wide instead of tall.</param>
    /// <exception cref="NoDisplayException"/>
    public GameWindow(string title, WindowPlace? remembered, Log log, bool isWide = false)
    {
        this.log = log;
        // Touches arrive as such, and not once more as clicks.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        // Turns off XInput 2, which reports a quick click twice under some window managers. Touches on X11 then arrive as mouse events.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");
        // The click that activates the window counts as a press, because friends play side by side on one screen.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        // The screen may blank and lock as usual. SDL would keep it on, even while the window is minimised.
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        // Without this folder there is no Wayland, and its library would only print an error in the player's terminal.
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is null or "")
            SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "x11", SDL_HintPriority.SDL_HINT_DEFAULT);
        SDL_SetAppMetadata(title, null, title.ToLowerInvariant());
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new NoDisplayException(SDL_GetError() ?? "no reason given");

        var earlierPlace = remembered is null ? null : MoveOntoDisplay(remembered);
        var aspectRatio = isWide ? 16.0 / 9 : 9.0 / 16;
        Place = earlierPlace ?? MiddleOfTheScreen(aspectRatio) with { IsFullScreen = remembered?.IsFullScreen ?? false };

        window = Open(title, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        var reason = SDL_GetError();
        if (window != null && GlCanvas.TryCreate(window, out reason) is { } gl)
        {
            canvas = gl;
        }
        else
        {
            log.Info($"Drawing by processor, because OpenGL 3.2 is missing: {reason}");
            if (window != null) SDL_DestroyWindow(window);
            window = Open(title, openGlFlag: 0);
            if (window == null) throw new NoDisplayException(SDL_GetError() ?? "no reason given");
            canvas = new MemoryCanvas(window);
        }
        TextHost = new WindowTextHost(window, place => Vector2.Transform(place, toWindow));
    }

    /// <summary>Draws one complete picture of <paramref name="stage"/>. The first call makes the window visible.</summary>
    public void Show(Stage stage)
    {
        while (true)
        {
            // The icon is requested even if the stage isn't complete yet, so that all pictures are drawn at the same time.
            var isComplete = Paint(stage);
            var hasIcon = SetIcon();
            if (isComplete && hasIcon) break;
            stage.Gallery.WaitForPictures();
        }

        var isFirst = (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_HIDDEN) != 0;
        if (isFirst)
        {
            SDL_ShowWindow(window);
            if (Place.IsFullScreen)
            {
                // The window has its final size only now, and the canvas notices that after a first, empty picture.
                SDL_SyncWindow(window);
                canvas.Begin(Place.Width, Place.Height).Clear();
                canvas.Show();
            }
            while (!Paint(stage)) stage.Gallery.WaitForPictures();
        }
        canvas.Show();
        if (isFirst) log.Debug("The first picture is there.");
    }

    /// <summary>Shows <paramref name="stage"/> until the player closes the window.</summary>
    public void Run(Stage stage, IInputTarget target)
    {
        Show(stage);
        var input = new WindowInput(target);
        var last = SDL_GetTicksNS();
        while (isOpen)
        {
            FitInput(stage, input);
            if (IsHidden && !stage.RunsUnwatched) WaitForPlayer();
            SDL_Event happened;
            while (SDL_PollEvent(&happened)) Take(happened, input);

            var now = SDL_GetTicksNS();
            var seconds = Math.Min((now - last) / 1e9, MaxFrameSeconds);
            var isResting = (IsPaused || IsHidden) && !stage.RunsUnwatched;
            if (isResting) stage.Clocks.Mailbox.Deliver();
            else stage.Clocks.Advance(seconds);
            // Countdowns and loading go on while the player is in another window.
            if (isResting && !IsHidden) stage.Clocks.Real.Advance(seconds);
            last = now;
            var advanced = SDL_GetTicksNS();

            if (!IsHidden)
            {
                Paint(stage);
                canvas.Show();
            }
            var shown = SDL_GetTicksNS();
            LogStutter(now, advanced, shown);
            WaitForScreen(now);
        }

        // Another stage may follow in the same window, with an icon from its own gallery.
        isOpen = true;
        Icon = null;
        Paused = null;
        Minimised = null;
        Resumed = null;
    }

    /// <summary>Brings the window to the front, if the desktop allows it.</summary>
    public void Raise()
    {
        if (IsHidden) SDL_RestoreWindow(window);
        SDL_RaiseWindow(window);
    }

    /// <summary>Ends <see cref="Run"/> after the present frame.</summary>
    public void Close() => isOpen = false;

    public void Dispose()
    {
        canvas.Dispose();
        SDL_DestroyWindow(window);
        SDL_Quit();
    }

    private SDL_Window* Open(string title, SDL_WindowFlags openGlFlag)
    {
        if (openGlFlag != 0) GlCanvas.RequestOpenGl();
        var full = Place.IsFullScreen ? SDL_WindowFlags.SDL_WINDOW_FULLSCREEN : 0;
        var flags = openGlFlag | full | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        var opened = SDL_CreateWindow(title, Place.Width, Place.Height, flags | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        if (opened == null) return null;
        SDL_SetWindowMinimumSize(opened, 180, 320);
        SDL_SetWindowPosition(opened, Place.X, Place.Y);
        return opened;
    }

    private void Take(in SDL_Event happened, WindowInput input)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                isOpen = !MayClose();
                if (isOpen) Raise();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                SetPaused(true);
                if (happened.Type == SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED) Minimised?.Invoke();
                break;
            // Not every desktop gives the focus to a window that is clicked.
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED
                or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_FINGER_DOWN:
                SetPaused(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOVED or SDL_EventType.SDL_EVENT_WINDOW_RESIZED:
                RememberPlace();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when AsksForFullScreen(happened.key):
                if (!happened.key.repeat) SDL_SetWindowFullscreen(window, !Place.IsFullScreen);
                return;
            case SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN or SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                Place = Place with { IsFullScreen = happened.Type == SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN };
                break;
        }
        input.Take(happened);
    }

    private static bool AsksForFullScreen(in SDL_KeyboardEvent key) =>
        key.key == SDL_Keycode.SDLK_F11 || (key.key == SDL_Keycode.SDLK_RETURN && (key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0);

    private void SetPaused(bool isPaused)
    {
        if (IsPaused == isPaused) return;
        IsPaused = isPaused;
        (isPaused ? Paused : Resumed)?.Invoke();
    }

    private void RememberPlace()
    {
        const SDL_WindowFlags special =
            SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED;
        if ((SDL_GetWindowFlags(window) & special) != 0) return;
        int x, y, width, height;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        Place = new WindowPlace(x, y, width, height);
    }

    /// <summary>Logs a frame that was a visible stutter. The times are in nanoseconds.</summary>
    private void LogStutter(ulong began, ulong advanced, ulong shown)
    {
        if (shown - began <= StutterSeconds * 1e9) return;
        log.Debug($"A frame took {(shown - began) / 1e6:0} ms: the game {(advanced - began) / 1e6:0}, "
            + $"the picture {(shown - advanced) / 1e6:0}.");
    }

    private void FitInput(Stage stage, WindowInput input)
    {
        int width, height, pixelWidth, pixelHeight;
        SDL_GetWindowSize(window, &width, &height);
        SDL_GetWindowSizeInPixels(window, &pixelWidth, &pixelHeight);
        toWindow = stage.Fit(pixelWidth, pixelHeight) * Matrix3x2.CreateScale((float)width / pixelWidth, (float)height / pixelHeight);
        input.ToSurface = Matrix3x2.Invert(toWindow, out var toSurface) ? toSurface : Matrix3x2.Identity;
        input.Size = new Vector2(width, height);
    }

    /// <returns>False while the icon is still being drawn.</returns>
    private bool SetIcon()
    {
        if (Icon is null) return true;
        var picture = Icon.At(IconSize, IconSize, out var isMade);
        if (!isMade) return false;
        using var pixels = new SKBitmap(IconSize, IconSize, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        picture!.ReadPixels(pixels.Info, pixels.GetPixels(), pixels.RowBytes, 0, 0);
        var surface =
            SDL_CreateSurfaceFrom(IconSize, IconSize, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, pixels.GetPixels(), pixels.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
        return true;
    }

    private bool Paint(Stage stage)
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        return stage.Draw(canvas.Begin(width, height), width, height);
    }

    /// <summary>Sleeps while the window is hidden, but wakes up now and then for results from other threads.</summary>
    private static void WaitForPlayer()
    {
        const int milliseconds = 200;
        SDL_WaitEventTimeout(null, milliseconds);
    }

    /// <summary>Showing a picture normally waits for the screen's refresh. If it doesn't, this method waits instead.</summary>
    private void WaitForScreen(ulong began)
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        var rate = mode != null && mode->refresh_rate > 0 ? mode->refresh_rate : 60;
        // Less than a whole refresh: if canvas.Show has already waited for the screen, waiting any longer could miss the next refresh.
        var refreshes = IsPaused ? RefreshesWhenIdle : 0.9;
        var due = began + (ulong)(refreshes * 1e9 / rate);
        var now = SDL_GetTicksNS();
        if (now >= due) return;
        if (IsPaused) SDL_DelayNS(due - now);
        else SDL_DelayPrecise(due - now);
    }

    private static WindowPlace MiddleOfTheScreen(double aspectRatio)
    {
        const double shareOfScreen = 0.92;
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free)) free = new SDL_Rect { w = 1280, h = 800 };
        var height = Math.Min(free.h * shareOfScreen, free.w * shareOfScreen / aspectRatio);
        var width = height * aspectRatio;
        return new WindowPlace(free.x + (int)(free.w - width) / 2, free.y + (int)(free.h - height) / 2, (int)width, (int)height);
    }

    /// <summary>Returns null if the window's screen is gone or has become too small.</summary>
    private static WindowPlace? MoveOntoDisplay(WindowPlace place)
    {
        using var displays = SDL_GetDisplays();
        for (var i = 0; i < (displays?.Count ?? 0); i++)
        {
            SDL_Rect free;
            if (SDL_GetDisplayUsableBounds(displays![i], &free) && place.Within(new(free.x, free.y, free.w, free.h)) is { } fitting)
                return fitting;
        }
        return null;
    }
}

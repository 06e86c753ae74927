/*
 * Takes a set of pictures of the running game, one for each size in a JSON settings file.
 * TriggerNewCapture has the settings read again for each new set and hands them to StartCapture.
 * That runs Capture as a routine, which waits some frames before each picture and then writes it
 * through the tool folder. Progress goes to the log, and a failure also shows a toast.
 */
using System.Text.Json;
using Dornapel.Game.App;
using Dornapel.Game.UI;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools;

/// <summary>Saves a picture of the screen in each size that <see cref="SettingsFile"/> lists.</summary>
/// <param name="draw">Returns a PNG with this width and height.</param>
public sealed class CaptureRunner(GameApp app, ToolFolder files, Func<int, int, byte[]> draw)
{
    /// <summary>This file is read from the testers' folder, or else from the game's data.</summary>
    public const string SettingsFile = "MultiResCaptureSettings.json";

    public const int MaxSide = 8192;

    /// <summary>
    /// True from the start of the routine until the last size is done. In between,
    /// TriggerNewCapture only logs a warning, so that two sets don't run at once.
    /// </summary>
    public bool IsCapturingScreenshots { get; private set; }

    private Log Log => app.Game.Log;

    /// <summary>
    /// The summary shown by the last finished capture, kept so that the next one can recognise that
    /// toast by its text and remove it.
    /// </summary>
    private string? lastToast;

    public void TriggerNewCapture()
    {
        if (IsCapturingScreenshots) Log.Warn("MultiResCapture: Already capturing, please wait...");
        else LoadSettingsAndCapture();
    }

    private void LoadSettingsAndCapture()
    {
        try
        {
            var text = files.Read(SettingsFile) ?? app.Game.Options.ReadData(SettingsFile);
            // Deserialize returns null for a file that holds just null. The default settings then
            // take over, and their empty list ends in the message about no resolutions.
            if (text is null) Fail($"settings file not found at: {files.PathOf(SettingsFile)}");
            else StartCapture(JsonSerializer.Deserialize<RuntimeCaptureSettings>(text, JsonForms.Handwritten) ?? new());
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            Fail($"failed reading settings: {e.Message}");
        }
    }

    private void StartCapture(RuntimeCaptureSettings settings)
    {
        Say($"Loaded settings with {settings.resolutions?.Count ?? 0} resolutions");
        if (settings.resolutions is null or [])
        {
            Fail("No resolutions configured!");
            return;
        }
        IsCapturingScreenshots = true;
        app.Game.Clocks.Real.Run(Capture(settings), app.Life);
    }

    private IEnumerable<Wait> Capture(RuntimeCaptureSettings settings)
    {
        var baseName = string.IsNullOrEmpty(settings.screenshotName) ? "Screenshot" : settings.screenshotName;
        var count = settings.resolutions.Count;
        // With the name Screenshot, the attempts are Screenshot, Screenshot2, Screenshot3 and so
        // on. One existing file of the set is enough to reject a prefix, so the whole set shares
        // one number.
        var prefix = baseName;
        // Numbers the prefix, so that no earlier picture is overwritten.
        for (var set = 2; HasPicture(prefix); set++) prefix = $"{baseName}{set}";
        // The toast of an earlier capture would be in the pictures.
        foreach (var toast in app.Ui.CoverLayer.Children.OfType<ToastMessage>().ToList())
            if (toast.Text == lastToast) toast.Remove();
        Say("Starting capture sequence");
        Say($"Will capture {count} resolutions as '{prefix}'");
        var saved = 0;
        foreach (var (i, size) in settings.resolutions.Index())
        {
            var step = $"[{i + 1}/{count}]";
            var pixels = $"{size?.width}x{size?.height}";
            Say($"{step} Setting resolution to {pixels}");
            // Waits at least one frame, even if the settings say 0 or less.
            yield return Wait.Frames(Math.Max(1, settings.waitFrames));
            Say($"{step} Capturing pixels...");
            var file = FileOf(prefix, size);
            // A null or out-of-range size yields a fault without a call to draw. The loop then
            // goes on, so one bad size costs only its own picture.
            var fault = size is { width: > 0 and <= MaxSide, height: > 0 and <= MaxSide }
                ? files.Write(file, draw(size.width, size.height))
                : $"{pixels} is not a valid size";
            if (fault is null)
            {
                saved++;
                Say($"{step} Saved {files.PathOf(file)}");
            }
            else Fail($"Failed to write file: {fault}");
            yield return Wait.Frames(1);
        }
        Say($"Completed capture set '{prefix}'");
        lastToast = $"{saved} of {count} pictures are saved.";
        app.Ui.Toast(lastToast);
        IsCapturingScreenshots = false;
        Say(settings.keepPlayModeActive
            ? "Ready for next capture. Navigate to another screen and capture again!"
            : "Stopping play mode...");
        if (!settings.keepPlayModeActive) app.QuitWanted.Raise();

        bool HasPicture(string prefix) => settings.resolutions.Exists(size => files.Has(FileOf(prefix, size)));

        string FileOf(string prefix, RuntimeCaptureSettings.ResolutionDef? size)
        {
            var pixels = $"{size?.width}x{size?.height}";
            // A 640x480 entry without a name gives Screenshot_640x480_640x480.png. HasPicture and
            // the write both build their path here, so the check looks at the very files that
            // would be written.
            var name = ToolFolder.Clean($"{prefix}_{(string.IsNullOrEmpty(size?.name) ? pixels : size.name)}_{pixels}.png");
            return $"{settings.outputFolder}/{name}";
        }
    }

    private void Say(string line) => Log.Info($"MultiResCapture: {line}");

    private void Fail(string line)
    {
        Log.Error($"MultiResCapture: {line}");
        app.Ui.Toast("The capture has failed: see the log.");
    }
}

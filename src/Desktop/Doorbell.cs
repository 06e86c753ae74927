using Dornapel.Game.App;
using Dornapel.Platform.Logging;

namespace Dornapel.Desktop;

/// <summary>How a second start hands its shortcut to the game that runs already: by the name of an empty file in the data folder.</summary>
internal static class Doorbell
{
    private const string Prefix = "open-";

    /// <returns>False when no game has taken it.</returns>
    public static bool Ring(string folder, string shortcut)
    {
        if (!Directory.Exists(folder)) return false;
        var bell = Path.Combine(folder, Prefix + shortcut);
        File.Delete(bell);
        // The game may be quicker than the end of this line. Windows lets it delete an open file only when that was agreed.
        using (new FileStream(bell, FileMode.Create, FileAccess.Write, FileShare.Delete)) { }
        if (SpinWait.SpinUntil(() => !File.Exists(bell), TimeSpan.FromSeconds(2))) return true;
        File.Delete(bell);
        return false;
    }

    /// <param name="rung">Called on another thread.</param>
    public static IDisposable Listen(string folder, Log log, Action<ShortcutOpenCommand> rung)
    {
        var watcher = new FileSystemWatcher(folder, Prefix + "*");
        watcher.Created += (_, bell) =>
        {
            try
            {
                File.Delete(bell.FullPath);
                rung(ShortcutsData.CommandOf(bell.Name?[Prefix.Length..]));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                log.Warn($"A shortcut is not heard: {e.Message}");
            }
        };
        try
        {
            watcher.EnableRaisingEvents = true;
        }
        catch (IOException e)
        {
            log.Warn($"Shortcuts won't reach the running game: {e.Message}");
        }
        return watcher;
    }
}

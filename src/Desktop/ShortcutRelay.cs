using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;

namespace Dornapel.Desktop;

/// <summary>Passes a desktop shortcut to the game that is already running, as the name of an empty file in the data folder.</summary>
internal static class ShortcutRelay
{
    private const string Prefix = "open-";

    /// <returns>False if no game has taken the shortcut.</returns>
    public static bool Send(string folder, string shortcut)
    {
        if (!Directory.Exists(folder)) return false;
        var file = Path.Combine(folder, Prefix + shortcut);
        // FileShare.Delete lets the game delete the file while it is still open here. Only Windows needs it.
        using (new FileStream(file, FileMode.Create, FileAccess.Write, FileShare.Delete)) { }
        // A game that is just starting takes the shortcut when its window is open.
        if (SpinWait.SpinUntil(() => !File.Exists(file), TimeSpan.FromSeconds(5))) return true;
        File.Delete(file);
        return false;
    }

    /// <summary>Looks for new files four times a second, because not every system and folder reports them.</summary>
    /// <param name="received">Called on another thread.</param>
    public static IDisposable Listen(string folder, Log log, Action<ShortcutOpenCommand> received)
    {
        var timer = new PeriodicTimer(TimeSpan.FromSeconds(0.25));
        Task.Run(Wait).Forget(log);
        return timer;

        async Task Wait()
        {
            while (await timer.WaitForNextTickAsync()) Look();
        }

        void Look()
        {
            try
            {
                foreach (var file in Directory.GetFiles(folder, Prefix + "*"))
                {
                    File.Delete(file);
                    received(ShortcutsData.CommandOf(Path.GetFileName(file)[Prefix.Length..]));
                }
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                log.Debug($"A shortcut can't be read yet: {e.Message}");
            }
        }
    }
}

using Dornapel.Game.App;
using Dornapel.Game.Foundation;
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
        // Windows lets the game delete a file that is still open only when that was agreed.
        using (new FileStream(bell, FileMode.Create, FileAccess.Write, FileShare.Delete)) { }
        // A game that is just starting hears it when its window is there.
        if (SpinWait.SpinUntil(() => !File.Exists(bell), TimeSpan.FromSeconds(5))) return true;
        File.Delete(bell);
        return false;
    }

    /// <summary>Looks for itself, four times a second: not every system and folder tells of new files.</summary>
    /// <param name="rung">Called on another thread.</param>
    public static IDisposable Listen(string folder, Log log, Action<ShortcutOpenCommand> rung)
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
                foreach (var bell in Directory.GetFiles(folder, Prefix + "*"))
                {
                    File.Delete(bell);
                    rung(ShortcutsData.CommandOf(Path.GetFileName(bell)[Prefix.Length..]));
                }
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                log.Debug($"A shortcut is not heard yet: {e.Message}");
            }
        }
    }
}

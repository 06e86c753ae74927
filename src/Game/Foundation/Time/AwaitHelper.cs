using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Foundation;

/// <summary>Awaits a task, and writes its failure to the log before the caller gets it.</summary>
public static partial class AwaitHelper
{
    /// <summary>Lets a task run that nobody awaits. If it fails, the log says so.</summary>
    public static async void Forget(this Task task, Log log)
    {
        try
        {
            await task;
        }
        catch (Exception e)
        {
            log.Error("Work in the background has failed", e);
        }
    }

    /// <summary>Hands the answer to a screen, unless that has gone meanwhile.</summary>
    public static void ThenWith<T>(this Task<T> task, Life life, Log log, Action<T> then)
    {
        Hand().Forget(log);

        async Task Hand()
        {
            var answer = await task;
            if (!life.HasEnded) then(answer);
        }
    }
}

using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Foundation;

/// <summary>Awaits a task, and writes its failure to the log before the caller gets it.</summary>
public static class AwaitHelper
{
    public static async Task<bool> TryCatch(this Task task, string context, Log log)
    {
        try
        {
            await task;
            return true;
        }
        catch (Exception e)
        {
            log.Error($"[AwaitHelper] Exception in {context}", e);
            throw;
        }
    }

    public static async Task<T> TryCatch<T>(this Task<T> task, string context, Log log)
    {
        await TryCatch((Task)task, context, log);
        return await task;
    }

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

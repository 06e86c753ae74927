using Dornapel.Platform.Logging;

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
}

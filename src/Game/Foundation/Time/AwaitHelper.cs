using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Foundation;

/// <summary>Awaits tasks, and logs their failures.</summary>
public static partial class AwaitHelper
{
    /// <summary>Lets a task run without awaiting it. A failure is logged.</summary>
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

    /// <summary>Calls back with the result of a task, unless the caller's life has ended by then.</summary>
    public static void ThenWith<T>(this Task<T> task, Life life, Log log, Action<T> then)
    {
        CallBack().Forget(log);

        async Task CallBack()
        {
            var result = await task;
            if (!life.HasEnded) then(result);
        }
    }
}

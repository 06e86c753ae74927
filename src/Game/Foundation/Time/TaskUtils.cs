using Dornapel.Platform.Time;

namespace Dornapel.Game.Foundation;

public static class TaskUtils
{
    /// <summary>Completes once the condition holds. It is checked at once, and then every <paramref name="sleep"/> milliseconds.</summary>
    public static Task WaitUntil(this Clock clock, Func<bool> condition, int sleep = 50)
    {
        var waiting = new TaskCompletionSource();
        Check();
        return waiting.Task;

        void Check()
        {
            try
            {
                if (condition()) waiting.SetResult();
                else clock.After(Math.Max(sleep, 1) / 1000.0, Check);
            }
            catch (Exception e)
            {
                waiting.SetException(e);
            }
        }
    }
}

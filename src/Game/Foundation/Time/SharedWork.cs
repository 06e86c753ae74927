using Dornapel.Platform.Logging;

namespace Dornapel.Game.Foundation;

/// <summary>
/// Runs work once for all callers that ask while it is under way. Each caller must await its own <see cref="Join"/>: if several awaited the
/// same task, the runtime would continue all but the first on other threads than the game's.
/// </summary>
/// <param name="work">Must end on the game's thread. If it throws, that is logged and the result is false.</param>
public sealed class SharedWork(Func<Task<bool>> work, Log log)
{
    public bool IsUnderWay => waiting.Count > 0;

    private readonly List<TaskCompletionSource<bool>> waiting = [];

    /// <summary>Starts the work, unless it is under way.</summary>
    public Task<bool> Join()
    {
        var caller = new TaskCompletionSource<bool>();
        waiting.Add(caller);
        if (waiting.Count == 1) Run().Forget(log);
        return caller.Task;
    }

    private async Task Run()
    {
        var isDone = false;
        try
        {
            isDone = await work();
        }
        finally
        {
            var callers = waiting.ToList();
            waiting.Clear();
            callers.ForEach(caller => caller.SetResult(isDone));
        }
    }
}

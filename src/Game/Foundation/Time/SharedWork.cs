using Dornapel.Platform.Logging;

namespace Dornapel.Game.Foundation;

/// <summary>
/// Work that runs once for all who ask while it is under way. Each gets a task of his own, and goes on in the game's thread: of
/// several who await one and the same task, the runtime sends all but the first to other threads. So never keep a task to hand it out.
/// </summary>
/// <param name="work">Ends on the game's thread. If it throws, that is logged and counts as false.</param>
public sealed class SharedWork(Func<Task<bool>> work, Log log)
{
    public bool IsUnderWay => waiting.Count > 0;

    private readonly List<TaskCompletionSource<bool>> waiting = [];

    /// <summary>Begins the work, unless it is under way.</summary>
    public Task<bool> Join()
    {
        var mine = new TaskCompletionSource<bool>();
        waiting.Add(mine);
        if (waiting.Count == 1) Run().Forget(log);
        return mine.Task;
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
            var told = waiting.ToList();
            waiting.Clear();
            told.ForEach(each => each.SetResult(isDone));
        }
    }
}

namespace Dornapel.Game.Foundation;

/// <summary>Runs pieces of work one after another on the game's thread, so that none can change what another has just checked.</summary>
public sealed class TaskQueue
{
    public bool IsUnderWay => !last.IsCompleted;

    private Task last = Task.CompletedTask;

    public async Task<T> Run<T>(Func<Task<T>> work)
    {
        var previous = last;
        var done = new TaskCompletionSource();
        last = done.Task;
        await previous;
        try
        {
            return await work();
        }
        finally
        {
            done.SetResult();
        }
    }
}

namespace Dornapel.Game.Foundation;

/// <summary>Work on the game's thread that runs one after another: what one piece has found is still so when it acts on it.</summary>
public sealed class WorkInTurn
{
    public bool IsUnderWay => !last.IsCompleted;

    private Task last = Task.CompletedTask;

    public async Task<T> Run<T>(Func<Task<T>> work)
    {
        var before = last;
        var done = new TaskCompletionSource();
        last = done.Task;
        await before;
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

/*
 * Checks that callers who join work already under way resume together, in the order they joined,
 * once it ends. Callers 1 to 3 wait for the cloud's start directly, and callers 4 to 6 for a
 * SharedWork that itself waits for that start. Completing cloudStart and advancing the clocks
 * releases them.
 */
using Dornapel.Game;
using Dornapel.Game.Foundation;

namespace Dornapel.Tests.Foundation;

public sealed class SharedWorkTests
{
    [Fact]
    public void All_callers_of_shared_work_continue_in_order_on_the_games_thread()
    {
        var cloudStart = new TaskCompletionSource();
        using var game = new GameRoot(new() { StartCloud = () => cloudStart.Task });
        var runs = 0;
        // The thread is noted beside the caller, so a continuation that resumed on a pool thread
        // would fail the comparison.
        var continued = new List<(int Caller, int Thread)>();
        var work = new SharedWork(Work, game.Log);

        // CloudInit.Init is itself shared work.
        foreach (var caller in (int[])[1, 2, 3]) Follow(caller, game.CloudInit.Init()).Forget(game.Log);
        foreach (var caller in (int[])[4, 5, 6]) Follow(caller, work.Join()).Forget(game.Log);

        cloudStart.SetResult();
        game.Clocks.Advance(1);

        Assert.Equal(Enumerable.Range(1, 6).Select(caller => (caller, Environment.CurrentManagedThreadId)), continued);
        Assert.Equal(1, runs);
        Assert.False(work.IsUnderWay);

        async Task<bool> Work()
        {
            runs++;
            await game.CloudInit.Init();
            return true;
        }

        async Task Follow(int caller, Task task)
        {
            await task;
            continued.Add((caller, Environment.CurrentManagedThreadId));
        }
    }
}

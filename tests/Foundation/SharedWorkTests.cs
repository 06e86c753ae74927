using Dornapel.Game;
using Dornapel.Game.Foundation;

namespace Dornapel.Tests.Foundation;

public sealed class SharedWorkTests
{
    [Fact]
    public void All_callers_of_shared_work_continue_in_order_on_the_games_thread()
    {
        var power = new TaskCompletionSource();
        using var game = new GameRoot(new() { StartCloud = () => power.Task });
        var runs = 0;
        var told = new List<(int Who, int Thread)>();
        var work = new SharedWork(Work, game.Log);
        foreach (var who in (int[])[1, 2, 3]) Follow(who, game.CloudInit.Init()).Forget(game.Log);
        foreach (var who in (int[])[4, 5, 6]) Follow(who, work.Join()).Forget(game.Log);

        power.SetResult();
        game.Clocks.Advance(1);

        Assert.Equal(Enumerable.Range(1, 6).Select(who => (who, Environment.CurrentManagedThreadId)), told);
        Assert.Equal((1, false), (runs, work.IsUnderWay));

        async Task<bool> Work()
        {
            runs++;
            await game.CloudInit.Init();
            return true;
        }

        async Task Follow(int who, Task task)
        {
            await task;
            told.Add((who, Environment.CurrentManagedThreadId));
        }
    }
}

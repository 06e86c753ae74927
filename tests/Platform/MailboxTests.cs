/*
 * Checks that a method which awaits tasks through the mailbox goes on in the thread that calls
 * Settle, even if the tasks end elsewhere.
 */
using Dornapel.Platform.Time;

namespace Dornapel.Tests.Platform;

public sealed class MailboxTests
{
    [Fact]
    public void Results_and_faults_from_other_threads_can_be_awaited_on_the_games_thread()
    {
        var mailbox = new Clocks().Mailbox;
        var slow = new TaskCompletionSource<int>();
        var threads = new List<int>();
        // Runs up to its first await, so one answer is outstanding.
        var asking = Ask();

        Assert.False(mailbox.Settle(seconds: 0.01));
        Assert.Equal(1, mailbox.Outstanding);
        Task.Run(() => slow.SetResult(1));
        // Also settles the answers that Ask requests meanwhile. The final fault ends up in the
        // task of Ask and isn't thrown here.
        Assert.True(mailbox.Settle());
        Assert.True(asking.IsFaulted);
        Assert.Equal([Environment.CurrentManagedThreadId, Environment.CurrentManagedThreadId], threads);

        async Task Ask()
        {
            await mailbox.Answer(slow.Task);
            threads.Add(Environment.CurrentManagedThreadId);
            await mailbox.Answer(Task.Run(() => 2));
            threads.Add(Environment.CurrentManagedThreadId);
            await mailbox.Answer(Task.FromException<int>(new IOException()));
        }
    }
}

namespace Dornapel.Platform.Online;

/// <summary>A connection to a host in the same program. With a store in memory, every call has completed when it returns.</summary>
internal sealed class LocalConnection(LocalHost host, Call.Hello hello, ICloudEvents watcher) : ICloudConnection
{
    private readonly CallHandler handler = new(host, watcher.Hear);
    private readonly Lock gate = new();
    private Task last = Task.CompletedTask;
    private bool isGreeted;

    public Task<Reply> Send(Call call)
    {
        lock (gate)
        {
            var answer = Answer(last, call);
            last = answer;
            return answer;
        }
    }

    public void Dispose()
    {
        lock (gate) last.ContinueWith(_ => handler.Dispose(), TaskContinuationOptions.ExecuteSynchronously);
    }

    private async Task<Reply> Answer(Task before, Call call)
    {
        await before;
        if (!isGreeted)
        {
            var greeting = await handler.Answer(hello);
            if (greeting.Status != CloudStatus.Done) return greeting;
            isGreeted = true;
            watcher.Connected(greeting, isAgain: false);
        }
        var reply = await handler.Answer(call);
        // The listeners get the news before the reply, so that a driven game always runs the same way.
        if (call is Call.Commit commit) await host.Notifier.WaitForNews(commit.Writes.Select(write => write.Path));
        return reply;
    }
}

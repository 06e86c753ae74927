namespace Dornapel.Platform.Online;

/// <summary>The line to a keeper in the same program. Over a store in memory every call has ended when it returns.</summary>
internal sealed class DirectLink(Keeper keeper, Call.Hello hello, ILinkWatcher watcher) : ICloudLink
{
    private readonly Desk desk = new(keeper, watcher.Hear);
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
        lock (gate) last.ContinueWith(_ => desk.Dispose(), TaskContinuationOptions.ExecuteSynchronously);
    }

    private async Task<Reply> Answer(Task before, Call call)
    {
        await before;
        if (!isGreeted)
        {
            var greeting = await desk.Answer(hello);
            if (greeting.Status != CloudStatus.Done) return greeting;
            isGreeted = true;
            watcher.Connected(greeting, isAgain: false);
        }
        var reply = await desk.Answer(call);
        // Whoever waits for the answers has then heard the news as well, and a driven game goes the same way every time.
        if (call is Call.Commit commit) await keeper.Feeds.Told(commit.Writes.Select(write => write.Path));
        return reply;
    }
}

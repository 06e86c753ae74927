/*
 * Drives a RemoteHost link over a wire, and lets a test lose the link or an answer at a chosen
 * moment. The link reports to this object, which informs the watcher first and then sets the
 * signal that a waiting Cut, Mend or constructor needs. CutDuring returns with the wire still cut,
 * so the caller has to call Mend before the link can work again.
 */
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;

namespace Dornapel.Tests.Year;

/// <summary>
/// The game's own connection to a server, over sockets that are really closed. It notices that, and reconnects by itself.
/// </summary>
internal sealed class SocketLine : ILine, ICloudEvents
{
    private static readonly TimeSpan Forever = TimeSpan.FromMinutes(2);

    private readonly Server.Cable wire;
    private readonly ICloudConnection link;
    private readonly ICloudEvents watcher;
    private readonly ManualResetEventSlim connected = new(), lost = new(), swallowed = new();
    private int writes;

    public SocketLine(Uri server, Call.Hello hello, ICloudEvents watcher, bool isCut)
    {
        // Must be set before Connect, since the constructor itself waits for an event that goes
        // through the watcher.
        this.watcher = watcher;
        wire = new(server) { IsCut = isCut };
        wire.Swallowed += swallowed.Set;
        link = new RemoteHost([wire.Address], Log.Silent) { MaxReconnectDelay = TimeSpan.FromSeconds(0.1) }.Connect(hello, this);
        Await(isCut ? lost : connected);
    }

    public Reply Send(Call call)
    {
        if (call is Call.Commit) writes++;
        return link.Send(call).Result;
    }

    public Reply CutDuring(Call call, bool isForGood)
    {
        // Clears the signal of an earlier call, which would otherwise let the wait below pass at
        // once.
        swallowed.Reset();
        wire.SwallowsAnswers = true;
        var answer = link.Send(call);
        Await(swallowed);
        Cut();
        wire.SwallowsAnswers = false;
        if (isForGood) return new(CloudStatus.Unknown);
        // Either the connection reaches its time-out, or it gets through once more and sends the write again.
        if (writes % 2 == 0) return answer.Result;
        Mend();
        answer.Wait();
        Cut();
        return answer.Result;
    }

    public void Cut()
    {
        wire.IsCut = true;
        Await(lost);
    }

    public void Mend()
    {
        wire.IsCut = false;
        Await(connected);
    }

    public void Connected(Reply greeting, bool isAgain)
    {
        watcher.Connected(greeting, isAgain);
        // The old loss is cleared before Mend can return, so a Cut right after it waits for a new
        // loss.
        lost.Reset();
        connected.Set();
    }

    public void Lost()
    {
        watcher.Lost();
        connected.Reset();
        lost.Set();
    }

    public void Hear(Reply news) => watcher.Hear(news);

    public void Dispose()
    {
        link.Dispose();
        wire.Dispose();
    }

    private static void Await(ManualResetEventSlim sign) => Assert.True(sign.Wait(Forever), "The link has not noticed its cable.");
}

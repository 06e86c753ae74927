/*
 * Runs a RemoteHost connection through a cable that can be cut, and turns its asynchronous events
 * into blocking calls. Connected and Lost pass the event to the watcher and then flip a pair of
 * signals, on which Cut, Mend and the constructor wait. So when one of these returns, the
 * connection has noticed the change and the watcher has been told.
 */
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;

namespace Dornapel.Tests.Year;

/// <summary>
/// The game's own connection to a server, over a cable that tests can cut. It reconnects by itself once the cable is mended.
/// </summary>
internal sealed class SocketConnection : ICuttableConnection, ICloudEvents
{
    private static readonly TimeSpan MaxWait = TimeSpan.FromMinutes(2);

    private readonly Server.Cable cable;
    private readonly ICloudConnection connection;
    private readonly ICloudEvents watcher;
    private readonly ManualResetEventSlim connected = new(), lost = new(), answerLost = new();
    /// <summary>
    /// Counts the commits passed to Send, not those passed to CutDuring. Its parity picks the
    /// branch in CutDuring: 2 waits for the time-out, 3 mends the cable.
    /// </summary>
    private int writes;

    public SocketConnection(Uri server, Call.Hello hello, ICloudEvents watcher, bool isCut)
    {
        this.watcher = watcher;
        cable = new(server) { IsCut = isCut };
        cable.Swallowed += answerLost.Set;
        connection = new RemoteHost([cable.Address], Log.Silent) { MaxReconnectDelay = TimeSpan.FromSeconds(0.1) }.Connect(hello, this);
        Await(isCut ? lost : connected);
    }

    public Reply Send(Call call)
    {
        if (call is Call.Commit) writes++;
        return connection.Send(call).Result;
    }

    public Reply CutDuring(Call call, bool isCallerDead)
    {
        answerLost.Reset();
        cable.SwallowsAnswers = true;
        var answer = connection.Send(call);
        // Cutting sooner could stop the call before an answer had come back to be swallowed.
        Await(answerLost);
        Cut();
        cable.SwallowsAnswers = false;
        if (isCallerDead) return new(CloudStatus.Unknown);

        // Covers two cases: the call times out, or the connection returns for a moment and sends it again.
        var waitsForTimeout = writes % 2 == 0;
        if (waitsForTimeout) return answer.Result;
        Mend();
        // The answer must be in before the second cut, which leaves the cable cut on return, as in
        // the other branches.
        answer.Wait();
        Cut();
        return answer.Result;
    }

    public void Cut()
    {
        cable.IsCut = true;
        Await(lost);
    }

    public void Mend()
    {
        cable.IsCut = false;
        Await(connected);
    }

    public void Connected(Reply greeting, bool isAgain)
    {
        watcher.Connected(greeting, isAgain);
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
        connection.Dispose();
        cable.Dispose();
    }

    private static void Await(ManualResetEventSlim change) =>
        Assert.True(change.Wait(MaxWait), "The connection has not noticed its cable.");
}

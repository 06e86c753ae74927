using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.CompilerServices;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Platform.Time;

namespace Dornapel.Tests;

/// <summary>Reads and writes the shared documents without a game, and waits for every answer.</summary>
internal sealed class Visitor : IDisposable
{
    public Cloud Cloud { get; }

    public Clocks Clocks { get; } = new();

    public string Id => Cloud.PlayerId!;

    /// <summary>Warnings and errors in the client's log.</summary>
    public ConcurrentQueue<string> Faults { get; } = new();

    public Visitor(ICloudHost host, string? staffKey = null, Keyring? keyring = null) =>
        Cloud = new(host, Clocks, Log.OfFaults(Faults.Enqueue), keyring, staffKey);

    public Account SignIn(string platform = Account.Local)
    {
        var answer = Await(Cloud.SignIn(platform));
        Assert.True(answer.IsThere, $"{answer.Status}: {string.Join("; ", Faults)}");
        return answer.Value;
    }

    /// <summary>Returns the document, or null when it is missing.</summary>
    public Document? Read(string path)
    {
        var answer = Await(Cloud.Read(path));
        Assert.False(answer.HasFailed, $"{path}: {answer.Status}");
        return answer.Value;
    }

    public IReadOnlyList<Document> Find(Query query)
    {
        var answer = Await(Cloud.Find(query));
        Assert.Equal(CloudStatus.Done, answer.Status);
        return answer.Value!;
    }

    public void Set(string path, Fields fields) => Commit(Write.Set(path, fields));

    public void Commit(params Write[] writes) => Assert.Equal(CloudStatus.Done, Try(writes));

    public CloudStatus Try(params Write[] writes) => Await(Cloud.Commit(writes));

    public T Await<T>(Task<T> call)
    {
        Clocks.Mailbox.Settle(Patience.Limit.TotalSeconds);
        Assert.True(call.IsCompleted, "The call has not ended.");
        return call.Result;
    }

    /// <summary>Waits for news, which arrive without a request.</summary>
    public void WaitUntil(Func<bool> isSo, [CallerArgumentExpression(nameof(isSo))] string what = "")
    {
        // Nothing sets this, so a wait for it is a pause.
        using var neverSet = new ManualResetEventSlim();
        var began = Stopwatch.GetTimestamp();
        for (Clocks.Advance(0); !isSo(); Clocks.Advance(0.1))
        {
            Assert.True(Stopwatch.GetElapsedTime(began) < Patience.Limit, $"Never so: {what}");
            neverSet.Wait(millisecondsTimeout: 5);
        }
    }

    public void Dispose() => Cloud.Dispose();
}

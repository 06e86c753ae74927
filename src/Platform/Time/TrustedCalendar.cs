namespace Dornapel.Platform.Time;

/// <summary>
/// The day and the time, universal time, that the game goes by. It follows the machine until a time server, if there is one,
/// has answered.
/// </summary>
public sealed class TrustedCalendar(Func<DateTime> machine, Clock clock, Func<Task<DateTime>>? server = null)
{
    /// <summary>A server that has not answered by then counts as failed.</summary>
    private const double Patience = 20;

    public DateTime Now => machine() + correction;

    public DateTime DeviceNow => machine();

    /// <summary>The time is the server's, or there is no server to ask.</summary>
    public bool IsCheckedServerTime { get; private set; } = server is null;

    /// <summary>The first question is over, well or badly. The start of the game waits for this.</summary>
    public bool IsServerTimeFatchComplete { get; private set; } = server is null;

    private TimeSpan correction;
    private double nextQuestion;

    /// <summary>Moves the game to another day. For tests, and for a tester's hand.</summary>
    public void Jump(TimeSpan time) => correction += time;

    /// <summary>Asks the server, at most once a second, until it has answered.</summary>
    public void FetchServerTime()
    {
        if (IsCheckedServerTime || clock.Now < nextQuestion) return;
        nextQuestion = clock.Now + 1;
        clock.Run(Ask());
    }

    /// <summary>Before something that hangs on the time: asks the server if it has not answered yet, and goes on without waiting.</summary>
    public void CheckForTimeMismatchAndOpenPopUpIfMismatch(Action? then = null)
    {
        FetchServerTime();
        then?.Invoke();
    }

    private IEnumerable<Wait> Ask()
    {
        var answer = Begin();
        var end = clock.Now + Patience;
        yield return Wait.Until(() => answer.IsCompleted || clock.Now >= end);
        if (answer.IsCompletedSuccessfully && !IsCheckedServerTime)
        {
            correction = answer.Result - machine();
            IsCheckedServerTime = true;
        }
        IsServerTimeFatchComplete = true;
    }

    // A question that throws at once is a failed task like any other.
    private async Task<DateTime> Begin() => await server!();
}

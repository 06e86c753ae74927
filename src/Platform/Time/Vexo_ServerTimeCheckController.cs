namespace Dornapel.Platform.Time;

/// <summary>
/// The game's universal time. It follows the device's clock until a time server, if there is one, has answered. If the device's time jumps
/// after that, only the server can tell whether the device has slept or its clock was changed.
/// </summary>
public sealed class Vexo_ServerTimeCheckController(Func<DateTime> machine, Clock clock, Func<Task<DateTime>>? server = null)
{
    private const double TimeoutSeconds = 20;
    private const double MinJumpSeconds = 120;

    /// <summary>An earlier year means that the device's clock has lost its battery.</summary>
    public const int FirstYear = 2023;

    /// <summary>A later year is not credible either.</summary>
    public const int LastYear = 2100;

    public DateTime Now
    {
        get
        {
            var time = machine();
            if (server is not null && IsCheckedServerTime) NoticeJump(time);
            return time + correction - withheld;
        }
    }

    public DateTime DeviceNow => machine();

    /// <summary>Whether the time comes from the server, or there is no server to ask.</summary>
    public bool IsCheckedServerTime { get; private set; } = server is null;

    /// <summary>Whether the first request has completed or failed. The start of the game waits for it.</summary>
    public bool IsServerTimeFatchComplete { get; private set; } = server is null;

    /// <summary>Whether a server has answered, and the device's time hasn't jumped since.</summary>
    public bool IsSure => server is not null && !IsInDoubt;

    /// <summary>Whether the server still has to answer, at first or after a jump. Until then it would refuse the device's time.</summary>
    public bool IsInDoubt
    {
        get
        {
            // Reading the time may notice a jump.
            _ = Now;
            return isInDoubt;
        }
    }

    /// <summary>Raised when the server has answered, and its time counts from now on.</summary>
    public event Action? Corrected;

    private TimeSpan correction;
    private double nextQuestion;
    private bool isPutOff;

    /// <summary>The times of the device and of the game's clock when they were last compared.</summary>
    private (DateTime Machine, double Clock) seen;

    /// <summary>A jump forward that is ignored until the server confirms it, because a day that has begun can't be taken back.</summary>
    private TimeSpan withheld;

    private bool isInDoubt = server is not null;

    /// <summary>Moves the game to another time, for tests and testers.</summary>
    public void Jump(TimeSpan time) => correction += time;

    /// <summary>Asks the server for its time, at most once a second, until it has answered.</summary>
    public void FetchServerTime()
    {
        if (!isInDoubt || isPutOff) return;
        isPutOff = clock.Now < nextQuestion;
        if (isPutOff)
        {
            clock.After(nextQuestion - clock.Now, () =>
            {
                isPutOff = false;
                FetchServerTime();
            });
            return;
        }
        nextQuestion = clock.Now + 1;
        clock.Run(Ask());
    }

    /// <summary>Asks the server if it has not answered yet, and continues without waiting.</summary>
    public void CheckForTimeMismatchAndOpenPopUpIfMismatch(Action? then = null)
    {
        FetchServerTime();
        then?.Invoke();
    }

    private void NoticeJump(DateTime time)
    {
        var jump = time - seen.Machine - TimeSpan.FromSeconds(clock.Now - seen.Clock);
        seen = (time, clock.Now);
        if (Math.Abs(jump.TotalSeconds) < MinJumpSeconds) return;
        if (jump < TimeSpan.Zero) correction -= jump;
        else withheld += jump;
        isInDoubt = true;
        clock.After(0, () => clock.Run(Ask()));
    }

    private IEnumerable<Wait> Ask()
    {
        var answer = AskServer();
        var asked = machine();
        var end = clock.Now + TimeoutSeconds;
        yield return Wait.Until(() => answer.IsCompleted || clock.Now >= end);
        withheld = TimeSpan.Zero;
        var isAnswered = isInDoubt && answer is { IsCompletedSuccessfully: true, Result.Year: >= FirstYear and <= LastYear };
        if (isAnswered)
        {
            seen = (machine(), clock.Now);
            // The server read its clock at some time between the request and the answer, so each correction from min to min + delay may be
            // right. If the present one is among them, it stays.
            var min = answer.Result - seen.Machine;
            var delay = seen.Machine - asked;
            if (delay.TotalSeconds is < 0 or >= MinJumpSeconds) delay = default;
            correction = new(Math.Clamp(correction.Ticks, min.Ticks, (min + delay).Ticks));
            IsCheckedServerTime = true;
            isInDoubt = false;
        }
        IsServerTimeFatchComplete = true;
        if (isAnswered) Corrected?.Invoke();
    }

    // Async, so that an exception at the start becomes a failed task.
    private async Task<DateTime> AskServer() => await server!();
}

namespace Dornapel.Platform.Time;

/// <summary>
/// The game's universal time. It follows the device's clock until a time server, if there is one, has answered. If the device's time jumps
/// after that, only the server can tell whether the device has slept or its clock was changed.
/// </summary>
public sealed class Vexo_ServerTimeCheckController(Func<DateTime> deviceTime, Clock clock, Func<Task<DateTime>>? server = null)
{
    private const double TimeoutSeconds = 20;
    private const double MinJumpSeconds = 120;

    /// <summary>The earliest credible year. A device whose clock has lost its time may show an earlier one.</summary>
    public const int FirstYear = 2023;

    /// <summary>The latest credible year.</summary>
    public const int LastYear = 2100;

    public DateTime Now
    {
        get
        {
            var time = deviceTime();
            if (server is not null && IsCheckedServerTime) NoticeJump(time);
            return time + correction - withheld;
        }
    }

    public DateTime DeviceNow => deviceTime();

    /// <summary>Whether the time comes from the server, or there is no server to ask.</summary>
    public bool IsCheckedServerTime { get; private set; } = server is null;

    /// <summary>Whether the first request has completed or failed. The start of the game waits for it.</summary>
    public bool IsServerTimeFatchComplete { get; private set; } = server is null;

    /// <summary>Whether a server has answered, and the device's time hasn't jumped since.</summary>
    public bool IsSure => server is not null && !IsInDoubt;

    /// <summary>Whether the server's time is unknown: before its first answer, and after a jump.</summary>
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
    private (DateTime Device, double Clock) seen;

    /// <summary>
    /// A jump forward that doesn't count until the server has answered or timed out, because a day that has begun can't be taken back.
    /// </summary>
    private TimeSpan withheld;

    private bool isInDoubt = server is not null;

    /// <summary>Adds a duration to the game's time, for tests and testers.</summary>
    public void Jump(TimeSpan duration) => correction += duration;

    /// <summary>Asks the server for its time, unless it is already known. Requests are at least one second apart.</summary>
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

    /// <summary>Calls <paramref name="then"/> at once. If the server's time is unknown, also asks the server.</summary>
    public void CheckForTimeMismatchAndOpenPopUpIfMismatch(Action? then = null)
    {
        FetchServerTime();
        then?.Invoke();
    }

    private void NoticeJump(DateTime time)
    {
        var jump = time - seen.Device - TimeSpan.FromSeconds(clock.Now - seen.Clock);
        seen = (time, clock.Now);
        if (Math.Abs(jump.TotalSeconds) < MinJumpSeconds) return;
        // For now, the game's time continues as if there had been no jump.
        if (jump < TimeSpan.Zero) correction -= jump;
        else withheld += jump;
        isInDoubt = true;
        clock.After(seconds: 0, () => clock.Run(Ask()));
    }

    private IEnumerable<Wait> Ask()
    {
        var answer = AskServer();
        var asked = deviceTime();
        var end = clock.Now + TimeoutSeconds;
        yield return Wait.Until(() => answer.IsCompleted || clock.Now >= end);
        withheld = TimeSpan.Zero;
        var endsDoubt = isInDoubt && answer is { IsCompletedSuccessfully: true, Result.Year: >= FirstYear and <= LastYear };
        if (endsDoubt)
        {
            seen = (deviceTime(), clock.Now);
            // The server read its clock at some time between the request and the answer, so each correction from min to min + delay may be
            // right. If the present one is among them, it stays.
            var min = answer.Result - seen.Device;
            var delay = seen.Device - asked;
            var hasClockJumped = delay.TotalSeconds is < 0 or >= MinJumpSeconds;
            if (hasClockJumped) delay = TimeSpan.Zero;
            correction = new(Math.Clamp(correction.Ticks, min.Ticks, (min + delay).Ticks));
            IsCheckedServerTime = true;
            isInDoubt = false;
        }
        IsServerTimeFatchComplete = true;
        if (endsDoubt) Corrected?.Invoke();
    }

    // Async, so that an exception at the start becomes a failed task.
    private async Task<DateTime> AskServer() => await server!();
}

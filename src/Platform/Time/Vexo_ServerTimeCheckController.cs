namespace Dornapel.Platform.Time;

/// <summary>
/// The day and the time, universal time, that the game goes by. It follows the machine until a time server, if there is one,
/// has answered. When the machine's time jumps after that, only the server can say whether it has slept or its clock was set.
/// </summary>
public sealed class Vexo_ServerTimeCheckController(Func<DateTime> machine, Clock clock, Func<Task<DateTime>>? server = null)
{
    /// <summary>A server that has not answered by then counts as failed.</summary>
    private const double Patience = 20;

    private const double SmallestJump = 120;

    /// <summary>A clock before this has lost its battery.</summary>
    public const int FirstYear = 2023;

    /// <summary>Nor is a later year one to believe.</summary>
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

    /// <summary>The time is the server's, or there is no server to ask.</summary>
    public bool IsCheckedServerTime { get; private set; } = server is null;

    /// <summary>The first question is over, well or badly. The start of the game waits for this.</summary>
    public bool IsServerTimeFatchComplete { get; private set; } = server is null;

    /// <summary>A server has said what time it is, and nothing has happened since that would make it doubtful.</summary>
    public bool IsSure => server is not null && !IsInDoubt;

    /// <summary>The server has yet to say the time, at first or after a jump of the machine's. Until then it would refuse ours.</summary>
    public bool IsInDoubt
    {
        get
        {
            _ = Now;
            return isInDoubt;
        }
    }

    /// <summary>The server has answered, and from now on the time is its own.</summary>
    public event Action? Corrected;

    private TimeSpan correction;
    private double nextQuestion;
    private bool isPutOff;
    private (DateTime Machine, double Clock) seen;

    /// <summary>A jump forward that waits for the server's word: a day that has once begun can't be taken back.</summary>
    private TimeSpan withheld;

    private bool isInDoubt = server is not null;

    /// <summary>Moves the game to another day. For tests, and for a tester's hand.</summary>
    public void Jump(TimeSpan time) => correction += time;

    /// <summary>Asks the server, at most once a second, until it has answered.</summary>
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

    /// <summary>Before something that hangs on the time: asks the server if it has not answered yet, and goes on without waiting.</summary>
    public void CheckForTimeMismatchAndOpenPopUpIfMismatch(Action? then = null)
    {
        FetchServerTime();
        then?.Invoke();
    }

    private void NoticeJump(DateTime time)
    {
        var jump = time - seen.Machine - TimeSpan.FromSeconds(clock.Now - seen.Clock);
        seen = (time, clock.Now);
        if (Math.Abs(jump.TotalSeconds) < SmallestJump) return;
        if (jump < TimeSpan.Zero) correction -= jump;
        else withheld += jump;
        isInDoubt = true;
        clock.After(0, () => clock.Run(Ask()));
    }

    private IEnumerable<Wait> Ask()
    {
        var answer = Begin();
        var asked = machine();
        var end = clock.Now + Patience;
        yield return Wait.Until(() => answer.IsCompleted || clock.Now >= end);
        withheld = TimeSpan.Zero;
        var isAnswered = isInDoubt && answer is { IsCompletedSuccessfully: true, Result.Year: >= FirstYear and <= LastYear };
        if (isAnswered)
        {
            seen = (machine(), clock.Now);
            // The server has said it at some moment since the question. Slow frames make that long, and what fits then stays.
            var least = answer.Result - seen.Machine;
            var delay = seen.Machine - asked;
            if (delay.TotalSeconds is < 0 or >= SmallestJump) delay = default;
            correction = new(Math.Clamp(correction.Ticks, least.Ticks, (least + delay).Ticks));
            IsCheckedServerTime = true;
            isInDoubt = false;
        }
        IsServerTimeFatchComplete = true;
        if (isAnswered) Corrected?.Invoke();
    }

    // A question that throws at once is a failed task like any other.
    private async Task<DateTime> Begin() => await server!();
}

using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.DevTools.Driving;

/// <summary>Lets simulated time pass, and ends the drive as soon as something is wrong with the game.</summary>
internal sealed partial class Watch
{
    /// <summary>So often the driver looks up, in seconds.</summary>
    public const double Tick = 0.05;

    /// <summary>So long a step waits for what it needs.</summary>
    public const double Patience = 10;

    private const double LongestBlock = 30;

    /// <summary>So many seconds of the real world another thread has to answer in, before the game goes on without it.</summary>
    private const double LongestWork = 15;

    /// <summary>Seconds between two drawings on nothing. They bring out what only goes wrong when it is shown.</summary>
    private const double RehearsesEvery = 1;

    public double Now => session.Game.Clocks.Real.Now;

    /// <summary>How long the machine has slept.</summary>
    public TimeSpan Skipped { get; private set; }

    public double PanelOpenedAt { get; private set; } = double.NegativeInfinity;

    public IEnumerable<string> Blockers => session.Input.Blocks.Current.Select(hold => hold.Owner).Distinct();

    private readonly Session session;
    private readonly Eyes eyes;
    private readonly ConcurrentQueue<string> faults;
    private double freeAt;
    private double rehearsedAt;
    private int lateAnswers;

    /// <param name="faults">The errors of the log, from any thread.</param>
    public Watch(Session session, Eyes eyes, ConcurrentQueue<string> faults)
    {
        this.session = session;
        this.eyes = eyes;
        this.faults = faults;
        session.Game.MyDB.RewardTypeAmountChange.Listen(_ => CountStocks());
        session.App.Ui.PanelOpened.Listen(_ => PanelOpenedAt = Now);
        session.Stage.Sounded += name =>
        {
            if (!session.App.Audio.Sounds.Has(name)) faults.Enqueue($"There is no sound {name}. Put {name}.ogg into assets/sounds.");
        };
    }

    public void Pass(double seconds)
    {
        var clocks = session.Game.Clocks;
        for (var left = seconds; left > 1e-9; left -= Tick)
        {
            WaitForOtherThreads();
            clocks.Advance(Math.Min(left, Tick));
            clocks.Game.ShowMotions();
            clocks.Real.ShowMotions();
            if (Now >= rehearsedAt + RehearsesEvery) Rehearse();
            if (!session.Input.Blocks.Any) freeAt = Now;
            if (Now >= freeAt + LongestBlock - 1e-6)
            {
                freeAt = Now;
                throw new DriveException($"The input has been blocked for {LongestBlock} s by {string.Join(", ", Blockers)}.");
            }
            Complain();
            if (session.App.IsRestartWanted) throw new RestartException();
        }
    }

    /// <summary>The calendar jumps and the clocks don't, as when the machine has slept.</summary>
    public void Skip(TimeSpan span)
    {
        Skipped += span;
        // What asks the calendar once a second has noticed by then.
        Pass(1 + Tick);
    }

    /// <summary>False when it has not come about in time.</summary>
    public bool Until(Func<bool> isSo, double seconds = Patience)
    {
        for (var end = Now + seconds; !isSo(); Pass(Tick))
            if (Now >= end) return false;
        return true;
    }

    /// <summary>A close look, after each step.</summary>
    public void Inspect()
    {
        Rehearse();
        CountStocks();
        Complain();
    }

    private void WaitForOtherThreads()
    {
        var mailbox = session.Game.Clocks.Mailbox;
        // Who has let the game wait once is not waited for again: the game's own time-outs are for him.
        if (mailbox.Outstanding <= lateAnswers) lateAnswers = mailbox.Outstanding;
        else lateAnswers = mailbox.Settle(LongestWork, but: lateAnswers) ? lateAnswers : mailbox.Outstanding;
    }

    private void Rehearse()
    {
        rehearsedAt = Now;
        session.Stage.Rehearse();
        // Where a key or finished words may be given, a mistyped key passes for words.
        foreach (var key in eyes.Texts().Where(text => KeyOfAText().IsMatch(text)))
            faults.Enqueue($"The text {key} is missing: its key is shown.");
    }

    private void CountStocks()
    {
        foreach (var kind in Enum.GetValues<RewardTypes>().Where(MyDB.IsKept))
            if (session.Game.MyDB.GetRewardData(kind) is var stock and < 0) faults.Enqueue($"The player has {stock} of {kind}.");
    }

    private void Complain()
    {
        if (!faults.TryDequeue(out var first)) return;
        faults.Clear();
        throw new DriveException(first);
    }

    [GeneratedRegex(@"^[A-Z][A-Za-z]{3,}/[A-Za-z][\w./]{3,}$")]
    private static partial Regex KeyOfAText();
}

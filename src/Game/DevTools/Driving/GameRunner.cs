using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.DevTools.Driving;

/// <summary>Runs the game on simulated time, and ends the drive as soon as something is wrong.</summary>
internal sealed partial class GameRunner
{
    /// <summary>The length of a step of simulated time, in seconds.</summary>
    public const double Tick = 0.05;

    /// <summary>The usual time-out for a condition that a step waits for, in seconds.</summary>
    public const double MaxWait = 10;

    private const double MaxBlockSeconds = 30;

    /// <summary>The real seconds in which another thread has to answer, before the game continues without it.</summary>
    private const double MaxThreadSeconds = 15;

    /// <summary>The seconds between two drawings without a screen, which reveal errors that only drawing causes.</summary>
    private const double RehearsalInterval = 1;

    public double Now => session.Game.Clocks.Real.Now;

    /// <summary>The time for which the device has slept. Sleep counts for the calendar, but not for the clocks.</summary>
    public TimeSpan Skipped { get; private set; }

    public double PanelOpenedAt { get; private set; } = double.NegativeInfinity;

    public IEnumerable<string> Blockers => session.Input.Blocks.Current.Select(hold => hold.Owner).Distinct();

    private readonly Session session;
    private readonly StageReader reader;
    private readonly ConcurrentQueue<string> faults;
    private double lastFreeAt;
    private double rehearsedAt;
    private int lateAnswers;

    /// <param name="faults">The errors of the log, from any thread.</param>
    public GameRunner(Session session, StageReader reader, ConcurrentQueue<string> faults)
    {
        this.session = session;
        this.reader = reader;
        this.faults = faults;
        session.Game.MyDB.RewardTypeAmountChange.Listen(_ => CheckStocks());
        session.App.Ui.PanelOpened.Listen(_ => PanelOpenedAt = Now);
        session.Stage.Sounded += name =>
        {
            if (!session.App.Audio.Sounds.Has(name)) faults.Enqueue($"There is no sound {name}. Put {name}.ogg into assets/sounds.");
        };
    }

    public void PassTime(double seconds)
    {
        var clocks = session.Game.Clocks;
        // 1e-9 and 1e-6 make up for rounding.
        for (var left = seconds; left > 1e-9; left -= Tick)
        {
            WaitForOtherThreads();
            clocks.Advance(Math.Min(left, Tick));
            clocks.Game.ShowMotions();
            clocks.Real.ShowMotions();
            if (Now >= rehearsedAt + RehearsalInterval) Rehearse();
            if (!session.Input.Blocks.Any) lastFreeAt = Now;
            if (Now >= lastFreeAt + MaxBlockSeconds - 1e-6)
            {
                lastFreeAt = Now;
                throw new DriveException($"The input has been blocked for {MaxBlockSeconds} s by {string.Join(", ", Blockers)}.");
            }
            ThrowFault();
            if (session.App.IsRestartWanted) throw new RestartException();
        }
    }

    /// <summary>Moves the calendar but not the clocks, as if the device had slept.</summary>
    public void Skip(TimeSpan span)
    {
        Skipped += span;
        // After this time, all code that checks the calendar once a second has noticed the new date.
        PassTime(1 + Tick);
    }

    /// <summary>Runs the game until the condition holds. Returns false after the time-out.</summary>
    public bool Until(Func<bool> condition, double seconds = MaxWait)
    {
        var end = Now + seconds;
        while (!condition())
        {
            if (Now >= end) return false;
            PassTime(Tick);
        }
        return true;
    }

    /// <summary>Checks the drawing, the texts and the player's stocks after a step, and throws if anything is wrong.</summary>
    public void Inspect()
    {
        Rehearse();
        CheckStocks();
        ThrowFault();
    }

    private void WaitForOtherThreads()
    {
        var mailbox = session.Game.Clocks.Mailbox;
        // A thread that was late once isn't waited for again. The game has its own time-outs for it.
        if (mailbox.Outstanding > lateAnswers)
        {
            var isInTime = mailbox.Settle(MaxThreadSeconds, maxOutstanding: lateAnswers);
            if (isInTime) return;
        }
        lateAnswers = mailbox.Outstanding;
    }

    private void Rehearse()
    {
        rehearsedAt = Now;
        session.Stage.Rehearse();
        // Many controls take either the key of a text or finished words, so they show a mistyped key as it is.
        foreach (var key in reader.Texts().Where(text => KeyOfAText().IsMatch(text)))
            faults.Enqueue($"The text {key} is missing: its key is shown.");
    }

    private void CheckStocks()
    {
        foreach (var kind in Enum.GetValues<RewardTypes>().Where(MyDB.IsKept))
        {
            var stock = session.Game.MyDB.GetRewardData(kind);
            if (stock < 0) faults.Enqueue($"The player has {stock} of {kind}.");
        }
    }

    private void ThrowFault()
    {
        if (!faults.TryDequeue(out var first)) return;
        faults.Clear();
        throw new DriveException(first);
    }

    [GeneratedRegex(@"^[A-Z][A-Za-z]{3,}/[A-Za-z][\w./]{3,}$")]
    private static partial Regex KeyOfAText();
}

using Dornapel.Game.Foundation;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>
/// Counts down to an end time, and is hidden if there is none. It reads the game's calendar each time, so it is still correct when the
/// device wakes up.
/// </summary>
public sealed class CountdownChip : Chip
{
    /// <summary>Raised once for each end time, even if it was already past at the start. Never raised inside the constructor.</summary>
    public event Action? Ended;

    /// <summary>The text after the end.</summary>
    public Words EndWords
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    public TimerTextStringType Form
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = TimerTextStringType.DIGITAL_TEXT_FORMAT;

    private readonly Ui ui;
    private readonly Func<EndTime> endsAt;
    private EndTime? reported;
    private bool isEndless;

    public CountdownChip(Ui ui, DateTime endsAt, ChipLook look = ChipLook.Light) : this(ui, () => endsAt, look)
    {
    }

    /// <param name="endsAt">Called several times a second, so the end time may change.</param>
    public CountdownChip(Ui ui, Func<EndTime> endsAt, ChipLook look = ChipLook.Light)
        : base(ui, look == ChipLook.Dark ? "ui/Stopwatch" : "ui/Timer", words: "", look, width: 250)
    {
        this.ui = ui;
        this.endsAt = endsAt;
        EndWords = ui.Texts["Time/Finished"];
        ui.Stage.Clocks.Real.After(Countdown.SecondsBetweenUpdates, () => ui.Follow(this, Tick), Life);
    }

    private void Show()
    {
        var end = endsAt();
        // Set only on a change, because the chip's owner may hide it too.
        if (end.IsNever != isEndless)
        {
            isEndless = end.IsNever;
            IsVisible = !isEndless;
        }
        Words = ui.TimeLeft(end, Form, EndWords);
    }

    private void Tick()
    {
        Show();
        var end = endsAt();
        if (end.LeftAt(ui.Game.Calendar.Now) > TimeSpan.Zero || end == reported) return;
        // An event that has ended loses its end time. That isn't a second end.
        if (reported is not null && end == EndTime.NotRunning) return;
        reported = end;
        Ended?.Invoke();
    }
}

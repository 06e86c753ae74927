using Dornapel.Game.Foundation;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>
/// Counts down to a moment of the game's calendar, and is hidden where none will come. It keeps no time itself, so sleep and restarts
/// can't put it wrong.
/// </summary>
public sealed class CountdownChip : Chip
{
    /// <summary>The moment has come, or was past from the start. Raised once for each moment, never inside the constructor.</summary>
    public event Action? Ended;

    /// <summary>What it says from then on.</summary>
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
    private EndTime? told;
    private bool isEndless;

    public CountdownChip(Ui ui, DateTime endsAt, ChipLook look = ChipLook.Light) : this(ui, () => endsAt, look)
    {
    }

    /// <param name="endsAt">Asked again and again, so the moment may change.</param>
    public CountdownChip(Ui ui, Func<EndTime> endsAt, ChipLook look = ChipLook.Light)
        : base(ui, look == ChipLook.Dark ? "ui/Stopwatch" : "ui/Timer", "", look, 250)
    {
        this.ui = ui;
        this.endsAt = endsAt;
        EndWords = ui.Texts["Time/Finished"];
        ui.Stage.Clocks.Real.After(Countdown.Tick, () => ui.Follow(this, Tick), Life);
    }

    private void Show()
    {
        var end = endsAt();
        if (end.IsNever != isEndless) IsVisible = !(isEndless = end.IsNever);
        Words = ui.TimeLeft(end, Form, EndWords);
    }

    private void Tick()
    {
        Show();
        var end = endsAt();
        if (end.LeftAt(ui.Game.Calendar.Now) > TimeSpan.Zero || end == told || (told is not null && end == EndTime.NotRunning)) return;
        told = end;
        Ended?.Invoke();
    }
}

using System.Globalization;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Framework;

/// <summary>
/// Writes an event's remaining time into labels: days and hours, or a clock on the last day. The text is empty for an event without an end.
/// </summary>
public sealed partial class OnlineEventTimer(Ui ui, Vexo_IBasicEvent rules)
{
    public Words TimerString => rules.EndsAt.LeftAt(ui.Game.Calendar.Now) switch
    {
        _ when rules.EndsAt.IsNever => "",
        { Days: > 0 } left => ui.Texts.OfTime($"{left.Days}d {left.Hours:00}h"),
        { Ticks: > 0 } left => left.ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture),
        _ => ui.Texts["Time/Finished"],
    };

    private readonly HashSet<Label> TimerTextAr = [];

    /// <summary>Keeps the label up to date until its life ends, or until <see cref="TurnOffTimer"/> is called.</summary>
    public void AddText(Label label)
    {
        if (!TimerTextAr.Add(label)) return;
        label.Life.AtEnd(() => TimerTextAr.Remove(label));
        ui.Follow(label, () =>
        {
            if (TimerTextAr.Contains(label)) label.Words = TimerString;
        });
    }
}

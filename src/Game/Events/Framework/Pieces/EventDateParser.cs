using System.Globalization;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Framework;

/// <summary>The first and the last moment of an event's period, one below the other.</summary>
public class EventDateParser : Column
{
    public EventDateParser(Ui ui, WeekMonthlyEventTimer timer)
        : this(ui, () => timer.Latest is { IsEndless: false } ? (timer.GetEventStartDateTime, timer.GetEventEndDateTime) : null)
    {
    }

    /// <summary>For an event that keeps times of its own.</summary>
    public EventDateParser(Ui ui, Func<(DateTime Start, DateTime End)?> dates) : base(0)
    {
        var (start, end) = (Add(ui.Caption("", TypeSize.Tiny)), Add(ui.Caption("", TypeSize.Tiny)));
        ui.Follow(this, () => (start.Text, end.Text) = dates() is var (first, last) ? (Text(first), Text(last)) : ("", ""));
    }

    private static string Text(DateTime time) => time.ToString(CultureInfo.InvariantCulture);
}

using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Framework;

/// <summary>Shows the start and the end of an event's period, one below the other.</summary>
public class EventDateParser : Column
{
    private readonly Picture card;

    public EventDateParser(Ui ui, WeekMonthlyEventTimer timer)
        : this(ui, () => timer.Latest is { IsEndless: false } ? (timer.GetEventStartDateTime, timer.GetEventEndDateTime) : null)
    {
    }

    /// <summary>For an event with dates of its own instead of the calendar's.</summary>
    public EventDateParser(Ui ui, Func<(DateTime Start, DateTime End)?> dates) : base(Gap.None)
    {
        card = ui.Art["ui/CardCream"];
        var targetStartDateText = Add(ui.Caption("", TypeSize.Tiny));
        var targetEndDateText = Add(ui.Caption("", TypeSize.Tiny));
        ui.Follow(this, () => (targetStartDateText.Text, targetEndDateText.Text) = ParseStartAndEndDates(dates()));
    }

    /// <summary>Adds a card as background, so that the dates are readable on top of a picture.</summary>
    public EventDateParser OnCard()
    {
        Ground = card;
        Padding = new(Gap.Large, Gap.Medium);
        return this;
    }

    private static (string Start, string End) ParseStartAndEndDates((DateTime Start, DateTime End)? dates) =>
        dates is { } known ? (Timers.Text(known.Start), Timers.Text(known.End)) : ("", "");
}

using System.Globalization;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Framework;

/// <summary>The first and the last moment of an event's period, one below the other.</summary>
public sealed class EventDateParser : Column
{
    public EventDateParser(Ui ui, WeekMonthlyEventTimer timer) : base(0)
    {
        var (start, end) = (Add(ui.Caption("", TypeSize.Tiny)), Add(ui.Caption("", TypeSize.Tiny)));
        ui.Follow(this, () => (start.Text, end.Text) = timer.Latest is { IsEndless: false }
            ? (Text(timer.GetEventStartDateTime), Text(timer.GetEventEndDateTime)) : ("", ""));
    }

    private static string Text(DateTime time) => time.ToString(CultureInfo.InvariantCulture);
}

/*
 * Holds the challenges of the weekly menu and checks them once they are read: a single fault from
 * Faults makes Figures.Parse return null, and WeeklyMenuFeature then adds nothing to the game.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.WeeklyMenu;

public sealed record WeeklyMenuFigures(IReadOnlyList<Vexo_WeeklyMenuData> WeeklyEvents) : IFigures
{
    public static string File => "weekly-menu.json";

    public IEnumerable<string> Faults() => Check.Each(WeeklyEvents, "weeklyEvents", FaultsOf);

    private IEnumerable<string> FaultsOf(Vexo_WeeklyMenuData day, string at)
    {
        // The seven challenges come first in the enum.
        if (day.EventsNames > EventsNames.Vexo_ExtraComboSunday) yield return $"{at}: {day.EventsNames} is none of the seven challenges.";
        // The count includes the day itself, so 1 is normal, and two clashing entries are both
        // reported. Empty entries stay in the list, hence the null checks.
        if (WeeklyEvents.Count(other => other?.EventsNames == day.EventsNames || other?.StartAtTheDay == day.StartAtTheDay) > 1)
            yield return $"{at}: another entry has the same challenge or the same day. Take one of them out.";
        foreach (var fault in Check.Each(day.WeekTargetRewardDatas, $"{at}, weekTargetRewardDatas", (week, place) => week.Faults(place)))
            yield return fault;
    }
}

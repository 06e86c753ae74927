/*
 * Opens the calendar over the home screen, jumps 83 days ahead and checks that the monthly tab
 * opens.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.EventsPage;

public class EventCalendarScene : AllEventsScene
{
    /// <summary>
    /// Set by Build, so a derived scene can use it only after base.Build().
    /// </summary>
    protected Vexo_EventCalenderUI Calendar { get; private set; } = null!;

    protected override void Build()
    {
        Fill(level: 38);
        OpenHome();
        Calendar = Ui.Open(new Vexo_EventCalenderUI(Events));

        Step("jump to a month that spans six weeks", () => Game.Calendar.Jump(TimeSpan.FromDays(83)));
        Step("open the monthly tab", () => Click(Calendar.Tabs[1]));
        Expect("the tab is open", () => Calendar.Tabs.Chosen == 1);
    }
}

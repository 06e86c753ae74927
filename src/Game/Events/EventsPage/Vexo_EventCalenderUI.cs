using Dornapel.Game.Economy;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.EventsPage;

/// <summary>Shows when the events run, this week and this month. It is drawn from their schedules, so it is always right.</summary>
public sealed class Vexo_EventCalenderUI : Dialog
{
    public Pills Tabs { get; }

    private readonly Vexo_EventsStarterController events;
    private readonly Column sheet;

    public Vexo_EventCalenderUI(Vexo_EventsStarterController events)
        : base(events.App.Ui, events.App.Ui.Texts["Calendar/Title"], Theme.Purple, width: 1000)
    {
        this.events = events;
        SetFigure("quests/TopCalendar");
        Content.Height = 1480;
        Content.Padding = new(48, 116, 48, 64);
        Tabs = new(Ui, Theme, Texts["Calendar/Weekly"], Texts["Calendar/Monthly"]);
        sheet = new(Gap.None) { FillsWidth = true, FillsHeight = true };
        Content.Put(Tabs, sheet);
        Tabs.Opened += _ => RefreshUI();
        Ui.Game.Days.OnNewDay(RefreshUI, Life);
        RefreshUI();
    }

    private void RefreshUI()
    {
        if (Tabs.Chosen == 0) ShowWeeklyTab();
        else ShowMonthlyTab();
    }

    private void ShowWeeklyTab()
    {
        var week = new CalendarWeek(Ui, events.Store.GetTodayDate, [.. events.Announced]);
        if (events.App.Find<EndlessTreasureFeature>()?.Treasure?.Periods is { } treasureTimer) week.Put(TreasureNews(treasureTimer));
        ShowSheet(week);
    }

    private void ShowMonthlyTab() => ShowSheet(new CalendarMonth(Ui, events.Store.GetTodayDate, [.. events.Announced]));

    /// <summary>Says when the endless treasure returns, because the calendar's bars don't show its cooldown.</summary>
    private Row TreasureNews(StaticEndlessTreasureEventTimer treasureTimer)
    {
        var words = Ui.Text("", TypeSize.Small);
        var news = new Row(Gap.None, words) { Ground = Ui.Art["ui/PanelSmall"], Padding = new(Gap.Large, Gap.Medium) };
        Ui.Follow(news, () =>
        {
            var cooldown = treasureTimer.Rest;
            news.IsVisible = cooldown is not null;
            if (cooldown is not null) words.Words = DescribeReturn(treasureTimer, cooldown.Value);
        });
        return news;
    }

    private Words DescribeReturn(StaticEndlessTreasureEventTimer treasureTimer, TimeSpan cooldown)
    {
        var name = Texts["Treasure/Title"];
        // The cooldown is over, and the treasure returns when the player comes home.
        if (cooldown == TimeSpan.Zero) return Texts["Events/BackSoon", ("name", name)];
        var isBackInThisPeriod = cooldown < treasureTimer.weekTimer?.EndsAt.LeftAt(Ui.Game.Calendar.Now);
        if (isBackInThisPeriod) return Texts["Events/BackIn", ("name", name), ("time", Ui.TimeLeft(cooldown))];
        // The treasure returns in its next period, or later if the cooldown isn't over by then.
        var untilNextPeriod = treasureTimer.weekTimer?.UntilNext;
        return Ui.Finished(name, untilNextPeriod < cooldown ? cooldown : untilNextPeriod);
    }

    private void ShowSheet(Node shown)
    {
        sheet.Refill(shown);
        shown.Opacity = 0;
        shown.FadeIn(0.2);
    }
}

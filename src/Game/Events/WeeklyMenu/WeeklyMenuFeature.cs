using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>A challenge for each weekday, with a side button, a homecoming step and rewards in the inbox.</summary>
public sealed class WeeklyMenuFeature : IFeature
{
    /// <summary>The rules of the weekly menu. Null without an <see cref="EventsFeature"/>, or if the menu's figures are broken.</summary>
    public Vexo_WeeklyMenuManager? Menu { get; private set; }

    /// <summary>Null without a <see cref="Menu"/>.</summary>
    public Vexo_WeeklyMenuUIButton? Button { get; private set; }

    public void PlugInto(GameApp app)
    {
        var sockets = app.Sockets;
        if (app.Find<EventsFeature>()?.Events is not { } events || app.Game.Figures.Read<WeeklyMenuFigures>() is not { } figures) return;
        var menu = new Vexo_WeeklyMenuManager(events, figures);
        var button = new Vexo_WeeklyMenuUIButton(app, menu);
        Menu = menu;
        Button = button;

        events.Show(menu, new(Vexo_WeeklyMenuUIButton.Name, () => button.MakePanel())
        {
            Card = "quests/EventCardWeeklyMenu",
            PrefersRight = true,
            TimerForm = TimerTextStringType.DIGITAL_TEXT_FORMAT,
            Button = _ => button.CheckForButtonEnable(),
        });
        sockets.LevelListeners.Add(menu, LevelListenerOrder.RunningEvents);
        // Comes after the other events' invitations, because its panel ends the homecoming.
        sockets.HomeSteps.Add(new WeeklyEventProgressAnimationPlayer(app, menu, button), HomeStepOrder.News + 50);

        const int step = Vexo_WeeklyMenuUIPanel.cheatValue;
        sockets.TesterActions.Add(new("Weekly menu", $"Add {step}", () => menu.CheatSetBaseWeeklyData(step)));
        sockets.TesterActions.Add(new("Weekly menu", $"Take {step} away", () => menu.CheatSetBaseWeeklyData(-step)));
        sockets.TesterActions.Add(
            new("Weekly menu", "Begin the day again", () => menu.CheatSetBaseWeeklyData(cheatScore: 0, isReset: true)));
    }
}

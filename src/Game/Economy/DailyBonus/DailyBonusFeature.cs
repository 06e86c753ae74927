using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The daily bonus streak: an entry on the events page, an entry in the inbox, and a side button.</summary>
public sealed class DailyBonusFeature : IFeature
{
    public const string ButtonName = "Daily bonus";

    /// <summary>Null if the figures of the daily bonus are invalid.</summary>
    public Vexo_DailyBonusRewardController? Bonus { get; private set; }

    private GameApp app = null!;

    public void PlugInto(GameApp app)
    {
        this.app = app;
        var sockets = app.Sockets;
        app.Game.CloudSave.UserData.Follow(
            "DailyBonus", numbers: [DBKeys.dailyRewardIndexNew, DBKeys.dailyRewardStreak, DBKeys.bestDailyRewardStreak],
            texts: [DBKeys.DailyBonusRewardTimer]);
        app.Game.Days.RememberEnd(DBKeys.DailyBonusRewardTimer, daysAhead: 2);
        app.Game.Days.Remember(DBKeys.dailyRewardIndexNew, DBKeys.dailyRewardStreak);
        if (app.Game.Figures.Read<DailyBonusData>() is not { } data) return;
        var bonus = new Vexo_DailyBonusRewardController(app, data);
        Bonus = bonus;
        app.OnComingHome(() => app.Game.Calendar.CheckForTimeMismatchAndOpenPopUpIfMismatch(then: bonus.SetStatus));
        app.Game.Days.OnNewDay(bonus.SetStatus, app.Life);
        sockets.SideButtons.Add(
            new(ButtonName, "shop/SideDailyBonus", State, () => OpenPanel()) { PrefersRight = true }, SideOrder.DailyBonus);
        sockets.EventEntries.Add(new(ButtonName, "Daily Bonus", "shop/SideDailyBonus", EntryState, () => OpenPanel())
        {
            ButtonText = () => bonus.CanCollectReward ? "Collect" : "Open",
        }, order: 1);
        sockets.TesterActions.Add(new("Daily bonus", "Set the streak to 5", bonus.AddIntoIndexAdmin));
        sockets.TesterActions.Add(new("Daily bonus", "Make the next day due", bonus.MakeDue));

        SideButtonState? EntryState() => bonus.IsUnlocked ? new() { CanCollect = bonus.CanCollectReward } : null;

        SideButtonState? State()
        {
            if (bonus.CanCollectReward) return new() { CanCollect = true, Caption = app.Ui.Texts["Collect"] };
            if (!bonus.IsUnlocked) return null;

            // Until the next reward is due, the events page shows the bonus. A game without that page keeps the button.
            var hasEventsPage = sockets.Pages.All.Any(page => page.Page == HomePage.Events);
            return hasEventsPage ? null : new() { EndsAt = bonus.NextAt ?? EndTime.Never };
        }
    }

    /// <summary>Opens the panel. While the bonus is locked, this returns null and calls <paramref name="onCloseAction"/> at once.</summary>
    public DailyBonusPanel? OpenPanel(Action? onCloseAction = null)
    {
        var panel = Bonus is { IsUnlocked: true } ? app.Ui.Open(new DailyBonusPanel(app.Ui, Bonus)) : null;
        if (panel is null) onCloseAction?.Invoke();
        else panel.Closed += onCloseAction;
        return panel;
    }
}

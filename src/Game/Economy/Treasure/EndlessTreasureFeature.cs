using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>The endless treasure. Its turns start and end on the home screen, which has a side button for it while it runs.</summary>
public sealed class EndlessTreasureFeature : IFeature
{
    public const string ButtonName = "Endless treasure";

    /// <summary>Null if the figures of the endless treasure are invalid.</summary>
    public EndlessTreasure? Treasure { get; private set; }

    public void PlugInto(GameApp app)
    {
        // The turn is part of the save. Otherwise, another device would start its own turn, and reset the player's positions in the chains.
        app.Game.CloudSave.UserData.FollowTexts(
            StaticEndlessTreasureEventTimer.ChefEndlessTreasureEventTimerKey,
            StaticEndlessTreasureEventTimer.ChefEndlessTreasureEventStatus,
            StaticEndlessTreasureEventTimer.TurnKey);
        foreach (var panel in Enum.GetValues<SidePanels>()) app.Game.CloudSave.UserData.FollowNumbers(EndlessTreasure.KeyOf(panel));
        app.Game.Days.Remember(
        [
            StaticEndlessTreasureEventTimer.ChefEndlessTreasureEventStatus,
            StaticEndlessTreasureEventTimer.ChefEndlessTreasureEventTimerKey,
            StaticEndlessTreasureEventTimer.ChefEndlessTreasureEventUnlockedKey,
            StaticEndlessTreasureEventTimer.TurnKey,
            .. Enum.GetValues<SidePanels>().Select(EndlessTreasure.KeyOf),
        ]);
        if (app.Game.Figures.Read<EndlessTreasureData>() is not { } data) return;
        var treasure = new EndlessTreasure(app, data);
        Treasure = treasure;
        Routine? watch = null;
        app.OnComingHome(Watch);
        app.Home.onTabChanged.Listen(page =>
        {
            if (page == HomePage.Home) Watch();
        }, app.Life);
        app.Sockets.SideButtons.Add(
            new(ButtonName, "shop/SideTreasure", UpdateButtonInfo, UnlockBtnClicked) { PrefersRight = true }, SideOrder.Treasure);
        app.Sockets.TesterActions.Add(new("Endless treasure", "End this turn", () =>
        {
            treasure.Periods.EventEnds();
            Watch();
        }));

        void Watch()
        {
            watch?.Stop();
            treasure.Periods.CheckEventStatus();
            watch = app.Game.Clocks.Real.Run(treasure.Periods.TimerRunning(), app.SceneController.Life);
        }

        // The exclamation mark shows until the player opens the treasure.
        SideButtonState? UpdateButtonInfo() =>
            treasure.Periods.IsOpen ? new() { EndsAt = treasure.Periods.EndsAt, CanCollect = treasure.Periods.IsEventFreshUnlocked } : null;

        void UnlockBtnClicked() => app.Ui.Open(new Vexo_InfinityTreasureController(app.Ui, treasure));
    }
}

using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>The endless treasure: its turns are watched while the player is at home, and a side button is there while it runs.</summary>
public sealed class EndlessTreasureFeature : IFeature
{
    public const string ButtonName = "Endless treasure";

    /// <summary>Null when its figures are broken.</summary>
    public EndlessTreasure? Treasure { get; private set; }

    public void PlugInto(GameApp app)
    {
        const string count = DBKeys.totalSaleOfferCollectedRewardCount;
        app.Game.CloudSave.UserData.FollowNumbers($"{count}Coin", $"{count}Booster");
        // Without its turn a position is worth nothing: the other device would begin a turn, and the chains with it.
        app.Game.CloudSave.UserData.FollowTexts(
            EndlessTreasure.ChefEndlessTreasureEventStatus, EndlessTreasure.ChefEndlessTreasureEventTimerKey);
        if (app.Game.Figures.Read<EndlessTreasureData>() is not { } data) return;
        var treasure = Treasure = new(app, data);
        Routine? watch = null;
        app.OnComingHome(Watch);
        app.Sockets.SideButtons.Add(new(ButtonName, "shop/SideTreasure", State, Open) { PrefersRight = true }, SideOrder.Treasure);
        app.Sockets.TesterActions.Add(new("Endless treasure", "End this turn", () =>
        {
            treasure.EventEnds();
            Watch();
        }));

        void Watch()
        {
            watch?.Stop();
            treasure.CheckEventStatus();
            watch = app.Game.Clocks.Real.Run(treasure.TimerRunning(), app.SceneController.Life);
        }

        SideButtonState? State() => treasure.IsOpen ? new() { EndsAt = treasure.EndsAt, CanCollect = treasure.IsEventFreshUnlocked } : null;

        void Open() => app.Ui.Open(new Vexo_InfinityTreasureController(app.Ui, treasure));
    }
}

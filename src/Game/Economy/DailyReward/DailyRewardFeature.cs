using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The ladder of daily gifts. Its side button is shown while a gift can be opened.</summary>
public sealed class DailyRewardFeature : IFeature
{
    public const string ButtonName = "Daily reward";

    /// <summary>Null if the figures of the daily gifts are invalid.</summary>
    public DailyRewardLadder? Ladder { get; private set; }

    public void PlugInto(GameApp app)
    {
        app.Game.CloudSave.UserData.Follow("DailyReward", numbers: [DBKeys.DailyRewardLastReward], texts: [DBKeys.DailyRewardDate]);
        app.Game.Days.Remember(DBKeys.DailyRewardDate);
        if (app.Game.Figures.Read<DailyRewardData>() is not { } data) return;
        var ladder = new DailyRewardLadder(app.Game, data);
        Ladder = ladder;
        app.Sockets.SideButtons.Add(new(ButtonName, "shop/SideDailyReward", State, Open) { PrefersRight = true }, SideOrder.DailyReward);
        app.Sockets.TesterActions.Add(
            new("Daily reward", "Make the next gift due", () => app.Game.SPrefs.DeleteKey(DBKeys.DailyRewardDate)));

        SideButtonState? State() => ladder.IsDue ? new() { CanCollect = true, Caption = app.Ui.Texts["Home/Today"] } : null;

        void Open() => app.Ui.Open(new DailyRewardScript(app.Ui, ladder));
    }
}

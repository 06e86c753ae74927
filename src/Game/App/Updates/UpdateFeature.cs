using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>Tells of a newer version, and thanks for installing it.</summary>
public sealed class UpdateFeature : IFeature
{
    public void PlugInto(GameApp app)
    {
        var ui = app.Ui;
        if (app.Game.Figures.Read<UpdateData>() is not { } data) return;
        var checker = new Vexo_UpdateChecker(app.Game, data);
        checker.Start();
        app.Sockets.HomeSteps.Add(new HomeStep(() => checker.IsRewardDue, UpdateClaimPopup), HomeStepOrder.Gift);
        app.Sockets.HomeSteps.Add(new HomeStep(() => checker.IsPromptDue, UpdatePopup) { IsOwed = true }, HomeStepOrder.News);
        app.Sockets.TesterActions.Add(new("Update", "Offer an update, and pay for it at the next homecoming", () =>
        {
            app.Game.SPrefs.SetString(DBKeys.lastGameVersion, "0.0.1");
            UpdatePopup(() => { });
        }));

        void UpdatePopup(Action over)
        {
            checker.NotePrompt();
            Action? fetch = app.Links.StoreLink is { } store ? () => app.Links.Open(store) : null;
            ui.Open(new UpdatePanel(ui, data.Reward, isUpdateClaimPanel: false, fetch)).Closed += over;
        }

        void UpdateClaimPopup(Action over) => ui.Open(new UpdatePanel(ui, data.Reward, isUpdateClaimPanel: true, () =>
            ui.Rewards.PlayRewardChestAnimation(checker.GiveReward(), over, ui.Texts["Upgrade Reward!"], isVisibleWatchAd: true)));
    }
}

using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>Tells the player about a newer version, and rewards them for installing it.</summary>
public sealed class UpdateFeature : IFeature
{
    public void PlugInto(GameApp app)
    {
        if (app.Game.Figures.Read<UpdateData>() is not { } data) return;
        var checker = new Vexo_UpdateChecker(app.Game, data);
        checker.Start();
        var prompt = new Vexo_UpdateForcePopup(app, checker, data.Reward) { IsOwed = true };
        app.Sockets.HomeSteps.Add(new Vexo_UpdateRewardAnimation(app.Ui, checker, data.Reward), HomeStepOrder.Gift);
        app.Sockets.HomeSteps.Add(prompt, HomeStepOrder.News);
        app.Sockets.TesterActions.Add(new("Update", "Offer an update, and pay for it at the next homecoming", TestShowUpdatePanel));

        void TestShowUpdatePanel()
        {
            app.Game.SPrefs.SetString(DBKeys.lastGameVersion, "0.0.1");
            prompt.OnPlayAnimation(actionToCallOnAnimationOver: () => { });
        }
    }
}

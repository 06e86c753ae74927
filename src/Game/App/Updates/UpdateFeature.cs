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
        // With IsOwed, the prompt never waits for a later homecoming.
        var prompt = new Vexo_UpdateForcePopup(app, checker, data.Reward) { IsOwed = true };
        app.Sockets.HomeSteps.Add(new Vexo_UpdateRewardAnimation(app.Ui, checker, data.Reward), HomeStepOrder.Gift);
        app.Sockets.HomeSteps.Add(prompt, HomeStepOrder.News);
        app.Sockets.TesterActions.Add(new("Update", "Offer an update (its reward is paid once per version)", TestShowUpdatePanel));

        void TestShowUpdatePanel()
        {
            // The running version now counts as a new one, so the player gets the reward at the next homecoming.
            app.Game.SPrefs.SetString(DBKeys.lastGameVersion, "0.0.1");
            prompt.OnPlayAnimation(actionToCallOnAnimationOver: () => { });
        }
    }
}

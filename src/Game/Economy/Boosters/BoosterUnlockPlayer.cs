/*
 * Adds two tester actions: one grants and presents the booster whose FreeLevel equals the current
 * level, and the other resets the keys that record presentations. Nothing happens at a level that
 * introduces no booster.
 */
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>For testers: presents the booster that the player's level introduces, and gives the player a few, but only once.</summary>
public static class BoosterUnlockPlayer
{
    public static void PlugInto(GameApp app)
    {
        app.Sockets.TesterActions.Add(new("Boosters", "Present this level's booster", () => PlayTutorial(app.Ui)));
        app.Sockets.TesterActions.Add(new("Boosters", "Forget which were presented", app.Game.MyDB.ResetBoosterAnimationKeys));
    }

    private static void PlayTutorial(Ui ui)
    {
        var game = ui.Game;
        var introduced = MyDB.Tools.FirstOrDefault(booster => booster.FreeLevel == game.MyDB.CurrentLevel);
        if (introduced is null) return;
        // The panel only shows the boosters, so they are granted here. A claim that was made
        // before returns null, and the panel stays closed.
        var granted = game.Rewards.ClaimOnce(introduced.UnlockFlag, [new(introduced.Reward, game.Globalvariables.FreeBoosterAmount)]);
        if (granted is not null) NewBoosterUnlockPanel.OpenNewBoosterUnlockPanel(ui, introduced.Reward);
    }
}

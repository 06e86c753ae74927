using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>For testers: presents the booster that the player's level unlocks, and gives the player a few, once for each booster.</summary>
public static class BoosterUnlockPlayer
{
    public static void PlugInto(GameApp app)
    {
        app.Sockets.TesterActions.Add(new("Boosters", "Present this level's tool", () => PlayTutorial(app.Ui)));
        app.Sockets.TesterActions.Add(new("Boosters", "Forget which were presented", app.Game.MyDB.ResetBoosterAnimationKeys));
    }

    private static void PlayTutorial(Ui ui)
    {
        var game = ui.Game;
        if (MyDB.Tools.FirstOrDefault(tool => tool.FreeLevel == game.MyDB.CurrentLevel) is not { } booster) return;
        var granted = game.Rewards.ClaimOnce(booster.UnlockFlag, [new(booster.Reward, game.Globalvariables.FreeBoosterAmount)]);
        if (granted is not null) NewBoosterUnlockPanel.OpenNewBoosterUnlockPanel(ui, booster.Reward);
    }
}

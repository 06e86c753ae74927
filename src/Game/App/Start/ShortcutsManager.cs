using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>Which shortcuts the desktop should offer, and the one that the player has used, until the home has acted on it.</summary>
public sealed class ShortcutsManager
{
    public ShortcutOpenCommand userSelectedShortcutOpenCommand { get; private set; }

    public IEnumerable<ShortcutsData> Offered =>
        ShortcutsData.All.Where(shortcut => shortcut.shortcutOpenCommand != ShortcutOpenCommand.COLLECT_REWARDS || CanCollectThisReward);

    /// <summary>What is <see cref="Offered"/> may be different now.</summary>
    public Signal Changed { get; }

    public FirstInfLifeRewardCollector FirstReward { get; }

    private bool CanCollectThisReward => app.Game.SPrefs.GetString(DBKeys.WelcomeRewardCollectDate) != "" && !FirstReward.IsRewardCollected;

    private readonly GameApp app;

    public ShortcutsManager(GameApp app)
    {
        this.app = app;
        Changed = new(app.Game.Log, nameof(ShortcutsManager));
        FirstReward = new(app.Game);
        userSelectedShortcutOpenCommand = ShortcutsData.CommandOf(app.Game.Options.Open);
        FirstReward.onRewardCollected.Listen(Changed.Raise);
        app.SceneController.Leaving.Listen(_ => Changed.Raise());
        app.SceneController.Entered.Listen(kind =>
        {
            if (kind != MyScenes.LevelScene) UseShortcutOpenCommand();
        });
    }

    /// <summary>A shortcut was used while the game runs. At home the home starts over with it; a level is never broken off.</summary>
    public void CheckForUserShortcutInputCommandWhileAppInBackground(ShortcutOpenCommand command)
    {
        if (command == ShortcutOpenCommand.NONE || app.SceneController.LoadingScene != MyScenes.LevelScene) return;
        userSelectedShortcutOpenCommand = command;
        app.SceneController.Load(MyScenes.LevelScene);
    }

    /// <summary>Acts on the command that waits, once.</summary>
    /// <returns>False when there is none, or nothing that it could open: the home then starts as always.</returns>
    public bool CheckForUserShortcutCommand() => UseShortcutOpenCommand() switch
    {
        ShortcutOpenCommand.DAILY_OFFER => app.Doors.Open(Door.Shop),
        ShortcutOpenCommand.PLAY_LEVEL => app.Doors.Open(Door.Level),
        ShortcutOpenCommand.COLLECT_REWARDS => CanCollectThisReward && CollectReward(),
        _ => false,
    };

    private bool CollectReward()
    {
        Granted? granted = null;
        FirstReward.OnShowRewardCollection(() => granted = app.Home.Welcome.Claim());
        app.Home.PlayWelcomeRewardAnimation(granted);
        return true;
    }

    private ShortcutOpenCommand UseShortcutOpenCommand()
    {
        var command = userSelectedShortcutOpenCommand;
        userSelectedShortcutOpenCommand = ShortcutOpenCommand.NONE;
        return command;
    }
}

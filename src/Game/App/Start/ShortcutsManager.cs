using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>Decides which shortcuts the desktop offers, and keeps the one that the player has used until it is handled.</summary>
public sealed class ShortcutsManager
{
    public ShortcutOpenCommand userSelectedShortcutOpenCommand { get; private set; }

    public IEnumerable<ShortcutsData> Offered =>
        ShortcutsData.All.Where(shortcut => shortcut.shortcutOpenCommand != ShortcutOpenCommand.COLLECT_REWARDS || CanCollectThisReward);

    /// <summary>Raised when the shortcuts in <see cref="Offered"/> may have changed.</summary>
    public Signal Changed { get; }

    public FirstInfLifeRewardCollector FirstReward { get; }

    /// <summary>
    /// Whether the welcome gift can be paid: only once, and only after the first visit to the home screen, which stores the date.
    /// </summary>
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
            // Only the home screen can handle a shortcut. In any other scene, it is dropped.
            if (kind != MyScenes.LevelScene) UseShortcutOpenCommand();
        });
    }

    /// <summary>
    /// Handles a shortcut while the game is running. The home screen loads again to open it; a level is never interrupted.
    /// </summary>
    public void CheckForUserShortcutInputCommandWhileAppInBackground(ShortcutOpenCommand command)
    {
        if (command == ShortcutOpenCommand.NONE || app.SceneController.LoadingScene != MyScenes.LevelScene) return;
        userSelectedShortcutOpenCommand = command;
        app.SceneController.Load(MyScenes.LevelScene);
    }

    /// <summary>Handles the waiting command, once.</summary>
    /// <returns>False if there is no command, or nothing for it to open. Then the home screen starts as usual.</returns>
    public bool CheckForUserShortcutCommand() => UseShortcutOpenCommand() switch
    {
        ShortcutOpenCommand.DAILY_OFFER => app.Doors.Open(Door.Shop),
        ShortcutOpenCommand.PLAY_LEVEL => app.Doors.Open(Door.Level),
        ShortcutOpenCommand.COLLECT_REWARDS => TryCollectReward(),
        _ => false,
    };

    private bool TryCollectReward()
    {
        if (!CanCollectThisReward) return false;
        Granted? granted = null;
        FirstReward.OnShowRewardCollection(() => granted = app.Home.Welcome.Claim());
        app.Home.PlayWelcomeRewardAnimation(granted);
        return true;
    }

    /// <summary>Returns the waiting command, and forgets it.</summary>
    private ShortcutOpenCommand UseShortcutOpenCommand()
    {
        var command = userSelectedShortcutOpenCommand;
        userSelectedShortcutOpenCommand = ShortcutOpenCommand.NONE;
        return command;
    }
}

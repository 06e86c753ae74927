using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>The home screen's interface for features. It lasts for the whole run, but every homecoming makes a new screen.</summary>
public sealed class LevelSceneController
{
    public WelcomeChest Welcome { get; }

    /// <summary>The current home screen. Null while the player isn't home.</summary>
    public UICanvasController? Screen { get; private set; }

    /// <summary>The steps of the current homecoming. Null while the player isn't home.</summary>
    public Vexo_LevelSceneStartAnimationPlayerSystem? Steps { get; private set; }

    /// <summary>The player has opened another page.</summary>
    public Signal<HomePage> onTabChanged { get; }

    /// <summary>Whether the player sees the room with its bars, and nothing covers it.</summary>
    public bool IsInFront =>
        Screen is { Tabs.CurrentTabIndex: HomePage.Home, IsCleared: false } && ui.Panels.Count == 0 && !app.SceneController.IsLoadingState;

    private readonly GameApp app;
    private readonly Ui ui;
    private readonly LowRamHandler lowRam;
    private StarCountUp? stars;

    /// <summary>Whether an advertisement was shown when the player wanted to quit.</summary>
    private bool isLevelCompleteAd;

    /// <summary>Whether the last homecoming had an offer, a request or a reminder. Then the next one has none.</summary>
    private bool wasAskedLastTime;

    public LevelSceneController(GameApp app)
    {
        this.app = app;
        ui = app.Ui;
        onTabChanged = new(app.Game.Log, nameof(onTabChanged));
        Welcome = new(app.Game);
        lowRam = new(ui);
        app.Game.Days.Remember(DBKeys.WelcomeRewardCollectDate);
        app.Game.CloudSave.UserData.FollowNumbers(FirstInfLifeRewardCollector.FirstInfLifeRewardCollectKey);
        app.SceneController.Register(MyScenes.LevelScene, Make);
        ui.BackWithNothingOpen = Back;
        app.Game.MyDB.AnimationsWanted += CanPlayAnimationOrMinigameAnimation;
    }

    /// <summary>
    /// Finds a control of the home screen by its name, as the target of a flight or a lesson: "Level", "Shop", "Lives", "Tasks",
    /// "Settings", "Profile", a page, or a side button, which is scrolled into view. Returns null if it isn't shown.
    /// </summary>
    public Node? Find(string name) => Screen?.Find(name);

    public void OpenPage(HomePage page) => Screen?.Tabs.OpenTabByButton(page);

    public void OpenCloseExitPanel(bool isOpen)
    {
        var panel = ui.Panels.OfType<ExitPanelController>().FirstOrDefault();
        if (!isOpen) panel?.Close();
        else if (panel is null) ui.Open(new ExitPanelController(ui, ExitGame));
    }

    /// <summary>Quits the game. If an advertisement is shown first, the next press quits.</summary>
    public void ExitGame()
    {
        if (!isLevelCompleteAd)
        {
            isLevelCompleteAd = ShowIntertitialAds();
            if (isLevelCompleteAd) return;
        }
        app.QuitWanted.Raise();
    }

    /// <summary>Shows the chest if one was paid, then counts up the stars, and then plays the steps.</summary>
    internal void PlayWelcomeRewardAnimation(Granted? granted)
    {
        var starCounter = stars!;
        var life = Screen!.Life;
        ui.Rewards.PlayRewardChestAnimation(granted, StartCollection, ui.Texts["Welcome Back!"], isVisibleWatchAd: true);

        void StartCollection()
        {
            if (!life.HasEnded) starCounter.StartCollection(app.Game.MyDB.ContinuePlayingOtherAnimations);
        }
    }

    internal SceneContent Make()
    {
        var screen = new UICanvasController(app, onTabChanged);
        Screen = screen;
        var steps = new Vexo_LevelSceneStartAnimationPlayerSystem(app, screen.Life, () => IsInFront) { IsQuiet = wasAskedLastTime };
        Steps = steps;
        stars = new(ui, screen);
        isLevelCompleteAd = false;
        screen.Life.AtEnd(() =>
        {
            Screen = null;
            Steps = null;
            stars = null;
            wasAskedLastTime = steps.HasAsked;
        });
        app.Audio.SetMusic(MusicName.MainTheme);
        app.Audio.PlaySong();
        return new(screen) { Start = Begin };
    }

    // A story may open while the cover lifts. Then everything else waits until the story is over.
    private void Begin()
    {
        if (IsInFront) StartLevelSceneCollection();
        else ui.Stage.Clocks.Real.Run(OnceSeen(), Screen!.Life);

        IEnumerable<Wait> OnceSeen()
        {
            yield return Wait.Until(() => IsInFront);
            StartLevelSceneCollection();
        }
    }

    private void StartLevelSceneCollection()
    {
        Screen!.LevelButton.PlayLevelWinAnimation();
        var command = app.Shortcuts.userSelectedShortcutOpenCommand;
        var isShortcutHandled = app.Try("The shortcut", app.Shortcuts.CheckForUserShortcutCommand);
        if (!isShortcutHandled)
            PlayWelcomeRewardAnimation(app.Try("The welcome chest", Welcome.WelcomeRewardCheck));
        else if (command != ShortcutOpenCommand.COLLECT_REWARDS)
        {
            // The shortcut for rewards counts up the stars and plays the steps itself. Any other shortcut replaces them.
            stars?.Skip();
            Steps?.Skip();
        }

        lowRam.Check();
    }

    /// <summary>Plays the steps that are due.</summary>
    private void CanPlayAnimationOrMinigameAnimation()
    {
        stars?.Skip();
        Steps?.OnPlayLevelSceneStartAnimationSystem(Screen!.SideButtons.Rewind, isWait: true);
    }

    private void Back()
    {
        if (Screen is not { IsCleared: false } screen) return;
        if (screen.Tabs.CurrentTabIndex == HomePage.Home) OpenCloseExitPanel(isOpen: true);
        else screen.Tabs.OpenTabByButton(HomePage.Home);
    }

    private bool ShowIntertitialAds() => app.Ads.Interstitials.TryToShowInterstialShowing();
}

using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>The loading screen, which covers the first scene while that is created.</summary>
public sealed class StartSceneController : SceneCover
{
    private const double loadingTime = 1.2;

    private const double MaxSecondsForServices = 20;

    /// <summary>The progress bar stops here until everything else is ready.</summary>
    private const float NearlyFull = 0.9f;

    public LoadingTipFillComponent loadingTipFill { get; }

    public StartSceneController(GameApp app) : base(app.Ui)
    {
        var ui = app.Ui;
        Add(Backdrop(ui.Stage));
        Add(new Puppet(ui.Art, "Baker", 0.72f) { Place = new(520, 1590), Greets = true, Clock = ui.Stage.Clocks.Real });
        Add(new Puppet(ui.Art, "Dog", 0.7f) { Place = new(750, 1600), Greets = true, Clock = ui.Stage.Clocks.Real });
        var logo = Add(ui.Picture("shell/Logo", 1020));
        logo.Pivot = new(0.5f, 1);
        logo.Place = new(540, 410);
        logo.MoveTo(540, 520, 0.22, AutoEase.QuadIn).Then().ScaleTo(1.06f, 0.86f, 0.08).Then().ScaleTo(1, 1, 0.3, AutoEase.BackOut);
        loadingTipFill = Add(new LoadingTipFillComponent(app));
        loadingTipFill.SetRandomTip(isPlayAnimation: false);
    }

    public static Sprite Backdrop(Stage stage) => new(stage.Gallery["shell/LoadingBakery"]) { Size = stage.Size, Pivot = TopLeft };

    /// <summary>Loads the first level for a new player, and the home screen for everybody else.</summary>
    /// <param name="skipsFirstLevel">Whether new players start at home too.</param>
    public static void LoadNext(GameApp app, bool skipsFirstLevel = false)
    {
        AddTesterActions(app);
        app.Scene.NoteChange(MyScenes.Start);
        var startsInLevel = !skipsFirstLevel && app.Game.MyDB.CurrentLevel <= 1 && app.SceneController.Has(MyScenes.Match3Scene);
        var screen = new StartSceneController(app);
        screen.Clock.Run(screen.GameStarterRoutine(app), screen.Life);
        app.SceneController.LoadFirst(startsInLevel ? MyScenes.Match3Scene : MyScenes.LevelScene, screen);
    }

    /// <summary>
    /// For testers: waits until the online services are up, the game is offline, or the time is over. Despite its name, it starts nothing.
    /// </summary>
    public static Wait WaitAndStart(GameRoot game)
    {
        var deadline = game.Clocks.Real.Now + MaxSecondsForServices;
        return Wait.Until(IsOver, every: 0.1);

        bool IsOver() => game.InternetConnection.IsInternetOff || game.CloudInit.IsInitDone || game.Clocks.Real.Now >= deadline;
    }

    private static void AddTesterActions(GameApp app)
    {
        var ui = app.Ui;
        var clock = app.Game.Clocks.Real;
        var actions = app.Sockets.TesterActions;
        actions.Add(new("Clock", "Time mismatch", () => Vexo_TimeMismatchPopUpUI.CheckForTimeMismatchResult(ui, isMismatch: true)));
        actions.Add(new("Clock", "Ask for the time again", () =>
            clock.Run(Vexo_TimeMismatchPopUpUI.OnClosePopUpAndCheckForTimeMismatch(ui), app.Life)));
        actions.Add(new("Start", "Wait for the online services", () => clock.Run(Report(app), app.Life)));
    }

    private static IEnumerable<Wait> Report(GameApp app)
    {
        var game = app.Game;
        yield return WaitAndStart(game);
        var wantToShowAd = !game.GameUtilities.IsPurchasedNoAds;
        var wasLanguageAsked = game.Preferences.Has("LanguageSelect");
        app.Ui.Toast($"Services up: {game.CloudInit.IsInitDone}, ads: {wantToShowAd}, language asked: {wasLanguageAsked}");
    }

    private IEnumerable<Wait> GameStarterRoutine(GameApp app)
    {
        var game = app.Game;
        var filling =
            Clock.Change(loadingTime * NearlyFull, t => loadingTipFill.SetLoadingPercentageText((float)t * NearlyFull), life: Life);

        // Lets the logo land first, because creating the scene makes the animation stutter.
        yield return Wait.Seconds(0.35);
        var deadline = Clock.Now + game.Globalvariables.ServerTimeInitializeWaitTime;
        yield return Wait.Until(() => game.Calendar.IsServerTimeFatchComplete || game.InternetConnection.IsInternetOff
            || Clock.Now >= deadline);
        // Lets the scene behind the cover be created.
        IsDown = true;
        app.Try("MovesDownloader Error", app.Levels.MovesDownloader.LoadData);

        yield return Wait.Until(() => IsSceneReady && !filling.IsRunning);
        filling = Clock.Change(
            loadingTime * (1 - NearlyFull), t => loadingTipFill.SetLoadingPercentageText(float.Lerp(NearlyFull, 1, (float)t)), life: Life);
        yield return Wait.Until(() => !filling.IsRunning);
        MayLift = true;
    }
}

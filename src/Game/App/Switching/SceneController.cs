using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Changes between scenes behind a cover, one change at a time. It knows none of the scenes.</summary>
public sealed partial class SceneController
{
    public const double MaxSceneWait = 7;

    /// <summary>The level at which teams become available.</summary>
    public const int teamModuleUnlockLevel = 19;

    /// <summary>Whether the scene is changing.</summary>
    public bool IsLoadingState { get; private set; }

    /// <summary>The scene that was loaded last, or that is loading now.</summary>
    public MyScenes LoadingScene { get; private set; } = MyScenes.Start;

    /// <summary>The scene from which the player came to <see cref="LoadingScene"/>.</summary>
    public MyScenes CameFrom { get; private set; } = MyScenes.Start;

    /// <summary>Set when a level is won, and cleared when the next level loads.</summary>
    public bool isWonLastLevel { get; set; }

    /// <summary>Set when a level is lost, and cleared when the next level loads.</summary>
    public bool isLostLastLevel { get; set; }

    public bool startedLevelWithUnlimitedLife { get; set; }

    /// <summary>Ends when the player leaves the current scene.</summary>
    public Life Life => content?.View.Life ?? app.Life;

    /// <summary>The cover hides this scene, which is about to be removed.</summary>
    public Signal<MyScenes> Leaving { get; }

    /// <summary>This scene was created, and is still behind the cover.</summary>
    public Signal<MyScenes> Entered { get; }

    /// <summary>The change to this scene is over, and the cover lifts. The scene's own start follows.</summary>
    public Signal<MyScenes> Arrived { get; }

    private readonly GameApp app;
    private readonly Ui ui;
    private readonly Dictionary<MyScenes, Func<SceneContent?>> makers = [];
    private SceneContent? content;
    private SceneCover? areaCover;

    public SceneController(GameApp app)
    {
        this.app = app;
        ui = app.Ui;
        var log = ui.Game.Log;
        Leaving = new(log, nameof(Leaving));
        Entered = new(log, nameof(Entered));
        Arrived = new(log, nameof(Arrived));
        // The results of the last level belong to the player who has just signed out.
        ui.Game.Vexo_GameDelegates.onLogout.Listen(ForgetLastLevel, app.Life);
    }

    /// <param name="make">Creates the scene for every visit. If it throws or returns null, the home screen is loaded instead.</param>
    public void Register(MyScenes kind, Func<SceneContent?> make) => makers[kind] = make;

    public bool Has(MyScenes kind) => makers.ContainsKey(kind);

    /// <summary>Replaces the current scene and its panels by a new scene, which may be of the same kind.</summary>
    /// <param name="make">Creates the scene for this visit, instead of the registered function.</param>
    /// <returns>False if another change is in progress or the scene isn't registered. Then nothing happens.</returns>
    public bool Load(MyScenes kind, Func<SceneContent?>? make = null)
    {
        make ??= makers.GetValueOrDefault(kind);
        if (IsLoadingState || make is null) return false;
        app.Audio.StopSong();
        Begin(kind, make, ChooseHintAnimation(kind), blocksInput: true);
        return true;
    }

    public bool RestartCurrentActiveScene() => Load(app.Scene.Kind);

    /// <summary>Covers the current scene with the logo while something in it changes.</summary>
    /// <param name="autoHideLoadingDuration">
    /// The time until the logo goes, in seconds. With 0 it stays until <see cref="HideLoadingForArea"/>.
    /// </param>
    /// <param name="actionCall">The time until <paramref name="onComplete"/> is called, in seconds.</param>
    public void DoCommonLoadingAnimation(double autoHideLoadingDuration, double actionCall, Action? onComplete = null)
    {
        ShowLoadingForAreaLoad();
        var clock = ui.Stage.Clocks.Real;
        if (autoHideLoadingDuration > 0) clock.After(autoHideLoadingDuration, HideLoadingForArea, areaCover!.Life);
        if (onComplete is not null) clock.After(actionCall, onComplete, Life);
    }

    public void ShowLoadingForAreaLoad() => areaCover ??= ui.CoverLayer.Add(new LogoCover(ui));

    public void HideLoadingForArea()
    {
        areaCover?.Lift();
        areaCover = null;
    }

    /// <summary>Loads the first scene of a run. Its cover is the loading screen, which accepts presses.</summary>
    internal void LoadFirst(MyScenes kind, SceneCover loading) => Begin(kind, makers[kind], loading, blocksInput: false);

    private LogoCover ChooseHintAnimation(MyScenes kind) => kind == MyScenes.Match3Scene ? DoDynamicLoadingAnimation() : new(ui);

    private LogoCover DoDynamicLoadingAnimation()
    {
        var hint = LoadingHint.SelectLoadingHintAnim(ui.Game.MyDB.CurrentLevel, ui.Game.DiceFor("LoadingHints"));
        return new(ui, new LoadingHintBoard(ui, app.Bursts, hint));
    }

    private void ForgetLastLevel()
    {
        isWonLastLevel = false;
        isLostLastLevel = false;
    }

    private void Begin(MyScenes kind, Func<SceneContent?> make, SceneCover cover, bool blocksInput)
    {
        app.Game.Log.Debug($"Loading Scene Start: {kind}");
        IsLoadingState = true;
        CameFrom = app.Scene.Kind;
        LoadingScene = kind;
        ui.CoverLayer.Add(cover);
        var inputBlock = blocksInput ? ui.Block("the scene changes", cover.Life) : null;
        ui.Stage.Clocks.Real.Run(LoadLevelAsync(make, cover, inputBlock), app.Life);
    }

    private IEnumerable<Wait> LoadLevelAsync(Func<SceneContent?> make, SceneCover cover, Hold? inputBlock)
    {
        yield return Wait.Until(() => cover.IsDown);
        if (CameFrom != MyScenes.Start) Leave();
        if (LoadingScene == MyScenes.Match3Scene) ForgetLastLevel();
        content = Make(make);
        if (content is null)
        {
            LoadingScene = MyScenes.LevelScene;
            // Without a home screen, the scene stays empty.
            content = Make(makers[MyScenes.LevelScene]) ?? new SceneContent(View: new());
        }
        var kind = LoadingScene;
        var scene = content;
        if (scene.Play is { } play) scene.View.Life.Own(play);
        ui.SceneLayer.Add(scene.View);
        app.Scene.NoteChange(kind, scene.Play);
        Entered.Raise(kind);

        var waitStart = ui.Stage.Clocks.Real.Now;
        var sceneItself = new SceneWait(kind, "the scene", scene.IsSceneReady, MaxSceneWait);
        var waits = app.Sockets.SceneWaits.All.Where(wait => wait.Kind == kind);
        foreach (var wait in waits.Prepend(sceneItself))
            yield return Wait.Until(() => IsOver(wait, waitStart));
        yield return ui.Stage.Ready(scene.View);
        cover.IsSceneReady = true;
        yield return Wait.Until(() => cover.MayLift);

        inputBlock?.Release();
        cover.Lift();
        IsLoadingState = false;
        app.Game.Log.Debug($"Loading Scene Finished: {kind}");
        Arrived.Raise(kind);
        app.Try($"The start of the scene {kind}", () => scene.Start?.Invoke());
    }

    private void Leave()
    {
        Leaving.Raise(CameFrom);
        HideLoadingForArea();
        // Removing a panel may open the next one, so this takes several rounds.
        for (var rounds = 0; rounds < 10 && ui.Panels.Count > 0; rounds++)
            foreach (var panel in ui.Panels.Where(panel => !panel.OutlastsScenes).Reverse().ToList())
                app.Try($"The end of {panel.ScreenName}", panel.Remove);
        foreach (var view in ui.SceneLayer.Children.ToList()) app.Try($"The end of the scene {CameFrom}", view.Remove);
        content = null;
    }

    private SceneContent? Make(Func<SceneContent?> make) =>
        app.Try(LoadingScene == MyScenes.LevelScene ? "LoadLevelScene Error" : $"The scene {LoadingScene}", make);

    private bool IsOver(SceneWait wait, double waitStart)
    {
        if (app.Try($"The wait for {wait.Name}", wait.IsOver, otherwise: true)) return true;
        if (ui.Stage.Clocks.Real.Now < waitStart + wait.MaxSeconds) return false;
        ui.Game.Log.Warn($"After {wait.MaxSeconds} s the game no longer waits for {wait.Name}.");
        return true;
    }
}

using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Loads the scene of a level, and leaves it. Listeners of <see cref="Opened"/> add the panels.</summary>
public sealed class LevelRoad : ILevelRoad
{
    /// <summary>The longest time that a feature may keep the player from the board, in seconds.</summary>
    public const double MaxIntroSeconds = 8;

    public event Action<LevelVisit>? Opened;

    public IAutoPlay? AutoPlay { get; set; }

    public bool IsMeasuring { get; set; }

    /// <summary>
    /// Whether the program shows only this level. The level can be played over and over, and leaving it ends the program.
    /// </summary>
    public bool IsSingleLevel { get; private set; }

    private readonly GameApp app;
    private readonly SceneController scenes;
    private readonly Match3SoundController sounds;

    public LevelRoad(GameApp app)
    {
        this.app = app;
        scenes = app.SceneController;
        sounds = new(app.Audio, app.Game.Clocks.Real);
        scenes.Register(MyScenes.Match3Scene, () => PlayAreaEnter(boosters: null));
        scenes.Arrived.Listen(Arrive);
        app.Levels.Ended += result =>
        {
            scenes.isWonLastLevel = result.LevelResult == LevelResultType.Win;
            scenes.isLostLastLevel = result.LevelResult is LevelResultType.Lose or LevelResultType.Quit;
        };
    }

    /// <summary>Enters the player's next level. If unlimited lives run out while the scene loads, the level still costs no life.</summary>
    public void Enter(Match3BoosterItemSelection boosters)
    {
        var isFree = app.Game.HeartRefillTimer.IsUnlimited;
        scenes.Load(MyScenes.Match3Scene, () => PlayAreaEnter(boosters, isFree));
    }

    public void StartTrial(Func<MyCandyLevelMaster?> make) =>
        scenes.Load(MyScenes.Match3Scene, () => make() is { } play ? Show(play, app.Levels.NumberOnScreen, isReal: false) : null);

    /// <summary>Starts a play at once, without the rest of the game.</summary>
    public void Open(MyCandyLevelMaster play)
    {
        IsSingleLevel = true;
        var view = Show(play, app.Levels.currentLevelNo, isReal: false).View;
        view.Life.Own(play);
        app.Scene.NoteChange(MyScenes.Match3Scene, play);
        app.Ui.SceneLayer.Add(view);
        play.State.PlayLevel();
    }

    public void Leave()
    {
        if (IsSingleLevel)
        {
            app.QuitWanted.Raise();
            return;
        }
        if (app.Levels.IsEditorMode)
        {
            var isGoingToEditor = scenes.Load(MyScenes.Editor);
            if (isGoingToEditor) return;
        }
        var isGoingHome = scenes.Load(MyScenes.LevelScene);
        if (isGoingHome) app.Ads.Interstitials.TryToShowInterstial();
    }

    /// <summary>Makes the scene of a level, or returns null if the player has no life for it or there is no such level yet.</summary>
    private SceneContent? PlayAreaEnter(Match3BoosterItemSelection? boosters, bool isFree = false)
    {
        var isReal = !app.Levels.IsEditorMode;
        isFree |= app.Game.HeartRefillTimer.IsUnlimited;
        if (isReal && !isFree && !app.Game.HeartRefillTimer.CanPlay) return null;
        scenes.startedLevelWithUnlimitedLife = isFree;
        if (isReal) app.InGameEventsHandler.EndAbandonedLevel();

        var number = isReal ? app.Game.MyDB.CurrentLevel : app.Levels.currentLevelNo;
        var play = app.Levels.Enter(boosters, BoosterRushStrip.FindStreak(app).Step, isFree);
        return play is null ? null : Show(play, number, isReal);
    }

    private SceneContent Show(MyCandyLevelMaster play, int number, bool isReal)
    {
        // A level from the editor has no number. A single level also counts as the editor's, but keeps its number.
        if (app.Levels.IsEditorMode && !IsSingleLevel) number = 0;
        var screen = new PlayScreen(app.Ui, play, number, app.Bursts, DifficultyLook.Of(app.GetActiveLevelDifficulty(number)));
        foreach (var overlay in app.Sockets.PlayOverlays.All) screen.Overlay(app.Try("An overlay of the play screen", () => overlay(play)));
        sounds.Listen(play, number, isReal ? app.InGameEventsHandler.TotalTryToCompleteLevel : 0);
        var visit = new LevelVisit(play, screen, number, isReal);
        Opened?.Invoke(visit);
        return new(screen, play) { Start = () => app.Game.Clocks.Real.Run(Begin(visit), visit.Life) };
    }

    private IEnumerable<Wait> Begin(LevelVisit visit)
    {
        var clock = app.Game.Clocks.Real;
        using var input = visit.Play.Level.LockUserInterActionActions("Intro");
        foreach (var intro in visit.IsReal ? app.Sockets.LevelIntros.All : [])
        {
            using var life = new Life(visit.Life);
            var isDone = false;
            var end = clock.Now + MaxIntroSeconds;
            var hasStarted = app.Try("The intro of a level", () => intro(life, () => isDone = true));
            if (hasStarted && !isDone) yield return Wait.Until(() => isDone || clock.Now >= end);
        }
        visit.Play.State.PlayLevel();
    }

    private void Arrive(MyScenes kind)
    {
        if (kind != MyScenes.Match3Scene) app.Levels.DisposeMatch3LevelData();
        if (kind == MyScenes.LevelScene) new BoosterUnlocks(app.Game).CheckBoosterUnlocks();
    }
}

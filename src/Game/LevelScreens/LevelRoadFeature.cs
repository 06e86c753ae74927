/*
 * Connects levels to the rest of the game. PlugInto builds the road, the gate and the handlers
 * that follow each opened level, then registers the level door, a home step and the tester
 * actions. The handlers share one extra move handler, and several read the same figures. Road and
 * Gate are null until PlugInto has run.
 */
using Dornapel.Game.App;
using Dornapel.Game.Play;

namespace Dornapel.Game.LevelScreens;

/// <summary>Entering, playing and leaving a level.</summary>
public sealed class LevelRoadFeature : IFeature
{
    public LevelRoad Road { get; private set; } = null!;

    public LevelButtonClick Gate { get; private set; } = null!;

    public void PlugInto(GameApp app)
    {
        // Without figures, every level can still be played, but with fewer offers.
        var data = app.Game.Figures.Read<LevelRoadData>() ?? new([], []);
        Road = new(app);
        Gate = new(app, Road, data);
        var extras = new LevelScreenExtraMoveHandler(app, data.match3BoosterTypes);
        Road.Opened += new LevelOpening(app, extras, data).Follow;
        Road.Opened += new BoosterBar(app, extras).Follow;
        Road.Opened += new LevelPause(app).Follow;
        Road.Opened += new LevelEndings(app, Road, Gate, extras, data).Follow;
        var unlockEffect = new BoosterUnlockEffect(app);
        Road.Opened += unlockEffect.Follow;
        app.Doors.Lead(Door.Level, Gate.OpenLevelPanel);
        // The lives panel opens once after each return from a lost level.
        UICanvasController? screenThatShowedLives = null;
        // The screen object itself is the memory: the step is held back while the home screen is
        // the one that last showed the panel, and a new screen object makes it due again.
        app.Sockets.HomeSteps.Add(
            new HomeStep("NoLifeLeft", () => LacksLives() && screenThatShowedLives != app.Home.Screen, ShowLives), HomeStepOrder.Gift);
        app.Sockets.TesterActions.Add(new("Levels", "Pick one", () => app.Ui.Open(new LevelSelectionPopup(app, EnterForTrial))));
        app.Sockets.TesterActions.Add(new("Levels", "Unlock effect", unlockEffect.TestKey));
        // Does nothing unless a level is open and in its Playing step.
        app.Sockets.TesterActions.Add(new("Levels", "Extra moves", () =>
        {
            if (app.Scene.Play is { State.Step: PlayStep.Playing } play) extras.AddExtraMove(play, () => app.Ui.Stage.Sound("BellReach"));
        }));
        var counters = app.InGameEventsHandler.PlayInfo;
        app.Sockets.TesterActions.Add(new("Levels", "Log counters", () => app.Game.Log.Info(counters.DebugData())));
        app.Sockets.TesterActions.Add(new("Levels", "Count a rainbow", () => counters.AddTSTData(1)));
        app.Levels.PreCacheLevels();

        void EnterForTrial(int number) => Road.StartTrial(() => app.Levels.LoadLevel(number));

        // The door is checked too, so the step is not due when nothing can open the lives panel.
        bool LacksLives() => app.SceneController.isLostLastLevel && !app.Game.HeartRefillTimer.CanPlay && app.Doors.Has(Door.Lives);

        void ShowLives(Action onClosed)
        {
            // Noted before the door opens, so the condition is already false while the panel is
            // up.
            screenThatShowedLives = app.Home.Screen;
            app.Doors.Open(Door.Lives, onClosed);
        }
    }
}

using Dornapel.Game.App;
using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Editor;

/// <summary>
/// The edited level on the game's own play screen. It costs nothing and pays nothing, and however it ends, the editor is back as it
/// was left.
/// </summary>
public sealed class TestPlay : Control
{
    /// <summary>So long a win is celebrated.</summary>
    private const double Cheer = 2;
    private const double RobotSpeed = 2;

    private readonly LevelEditorManager editor;
    private readonly MyCandyLevelMaster play;
    private readonly List<Node> hidden;
    private readonly bool byRobot;
    private int movesLeft;

    private TestPlay(LevelEditorManager editor, bool byRobot)
    {
        var (app, ui) = (editor.App, editor.App.Ui);
        (this.editor, this.byRobot, hidden) = (editor, byRobot,
            [.. ui.SceneLayer.Children, .. ui.FlightLayer.Children, .. ui.PanelLayer.Children]);
        hidden.RemoveAll(node => !node.IsVisible);
        foreach (var node in hidden) node.IsVisible = false;
        ui.Stage.IsWide = false;
        (Size, Pivot) = (ui.Stage.Size, default);
        ui.SceneLayer.Add(this);

        // The lesson is given whatever number the level has.
        var level = app.Levels.editorLevel = editor.Level.Copy();
        level.tutorialMaxLevelNumber = 0;
        foreach (var step in level.tutorialBaseData.Where(step => !ui.Texts.Has($"Tutorial/{step.bubbleTranslationKey}")))
            step.bubbleTranslationKey = "noText";
        var number = editor.Address.File is null ? editor.Address.Number : new PlayTerms().Number;
        play = app.Levels.LoadLevelFromEditor(new() { Number = number, Settings = app.Game.GameConfigManager, SkipsIntroduction = true })!;
        app.Scene.Show(SceneKind.Play, play);
        Add(new PlayScreen(ui, play, editor.Address.Number, app.Bursts)).Settings.Pressed += () => End(null);
        Add(Buttons());
        new Match3SoundController(app.Audio, app.Game.Clocks.Real).Listen(play);
        Life.Own(play);
        play.State.StepChanged += Follow;
        play.State.PlayLevel();
    }

    /// <summary>Nothing happens but a sentence where the level can't be played.</summary>
    public static void Begin(LevelEditorManager editor, bool byRobot = false)
    {
        if (editor.App.Scene.Kind == SceneKind.Editor && editor.CanBePlayed()) _ = new TestPlay(editor, byRobot);
    }

    /// <summary>Ends the test play, if one is going on.</summary>
    public static void Leave(LevelEditorManager editor) => editor.App.Ui.SceneLayer.Children.OfType<TestPlay>().FirstOrDefault()?.End(null);

    protected override bool Take(KeyPress key)
    {
        if (key.Key == Key.Escape) End(null);
        return key.Key == Key.Escape;
    }

    private Row Buttons()
    {
        var (bench, names) = (editor.Bench, editor.Names);
        var again = bench.Tool("Restart", names.Text("Restart"), () =>
        {
            End(null);
            Begin(editor, byRobot);
        }, face: "ButtonBar");
        var back = bench.Button(names.Text("BackToEditor"), "Previous", () => End(null), "ButtonBar");
        return new(Gap.Tiny, back, again) { Place = new(Width / 2, Height - 46), Scale = 1.7f };
    }

    private void Follow(PlayStep step)
    {
        var names = editor.Names;
        switch (step)
        {
            case PlayStep.Playing when byRobot:
                editor.App.Game.Clocks.Game.Speed = RobotSpeed;
                new Match3AIAutoPlayer(play, editor.App.Game.DiceFor("TestPlays").Split()).StartAutoPlay(editor.Agent);
                break;
            case PlayStep.GoalsMet:
                movesLeft = play.Moves.Left;
                break;
            case PlayStep.GoalsComplete:
                Clock.After(Cheer, play.State.SkipEnding, Life);
                break;
            case PlayStep.Won:
                Clock.After(0.2, () => End(names.Text("TestWon", movesLeft)), Life);
                break;
            case PlayStep.OutOfMoves or PlayStep.Lost:
                var left = play.Goals.Targets.Sum(goal => goal.Left);
                Clock.After(0.6, () => End(names.Text("TestLost", left)), Life);
                break;
            case PlayStep.Stuck:
                Clock.After(0.6, () => End(names.Text("TestStuck")), Life);
                break;
        }
    }

    private void End(Words? result)
    {
        if (Life.HasEnded) return;
        Remove();
        var app = editor.App;
        (app.Game.Clocks.Game.Speed, app.Ui.Stage.IsWide) = (1, true);
        app.Scene.Show(SceneKind.Editor);
        app.Audio.StopSong();
        foreach (var node in hidden) node.IsVisible = true;
        if (result is not null) editor.Bench.ShowToast(result);
    }
}

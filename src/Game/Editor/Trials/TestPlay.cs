using Dornapel.Game.App;
using Dornapel.Game.DevTools;
using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Editor;

/// <summary>
/// Plays the edited level on the game's own play screen. The play costs and pays nothing. When it ends, the editor comes back as it
/// was. Testers also get their panel during the play.
/// </summary>
public sealed class TestPlay : Control
{
    /// <summary>The time in seconds for which a win is celebrated.</summary>
    private const double CelebrationTime = 2;
    private const int TimeScaleForBotPlay = 2;

    /// <summary>The key of the text for lesson steps whose own text hasn't been written yet.</summary>
    private const string PlaceholderText = "noText";

    private readonly LevelEditorManager editor;
    private readonly MyCandyLevelMaster play;
    private readonly List<Node> hiddenNodes;
    private readonly bool isEditorTestWithAgent;
    private readonly Row buttons;
    private int movesLeft;

    private TestPlay(LevelEditorManager editor, MyCandyLevelMaster play, bool isEditorTestWithAgent)
    {
        var app = editor.App;
        var ui = editor.App.Ui;
        this.editor = editor;
        this.play = play;
        this.isEditorTestWithAgent = isEditorTestWithAgent;

        hiddenNodes = [.. ui.SceneLayer.Children, .. ui.FlightLayer.Children, .. ui.PanelLayer.Children];
        hiddenNodes.RemoveAll(node => !node.IsVisible);
        foreach (var node in hiddenNodes) node.IsVisible = false;

        ui.Stage.IsWide = false;
        this.CoverStage(ui);
        ui.SceneLayer.Add(this);

        app.Scene.NoteChange(MyScenes.Match3Scene, play);
        var screen = Add(new PlayScreen(ui, play, app.Levels.currentLevelNo, app.Bursts));
        screen.Settings.Pressed += () => End(result: null);
        buttons = Add(Buttons());
        new Match3SoundController(app.Audio, app.Game.Clocks.Real).Listen(play);
        Life.Own(play);
        play.State.StepChanged += Follow;
        if (editor.Road.Tools is { } tools) ConnectTools(tools, new(play, screen, app.Levels.currentLevelNo, IsReal: false));
        play.State.PlayLevel();
    }

    /// <summary>Starts a test play, or shows a message if the level can't be played.</summary>
    public static void StartMatch3(LevelEditorManager editor, bool isEditorTestWithAgent = false)
    {
        var app = editor.App;
        if (app.Scene.Kind != MyScenes.Editor || !editor.CanBePlayed()) return;

        var level = editor.Level.Copy();
        app.Levels.editorLevel = level;
        // With 0, a designer sees the lesson whatever the level's number is. A robot plays without the lesson.
        level.tutorialMaxLevelNumber = 0;
        if (isEditorTestWithAgent) level.tutorialBaseData.Clear();
        foreach (var step in level.tutorialBaseData.Where(step => !app.Ui.Texts.Has($"Tutorial/{step.bubbleTranslationKey}")))
            step.bubbleTranslationKey = PlaceholderText;

        app.Levels.currentLevelNo = editor.Address.Number;

        // A file has no level number, so its play gets the default one.
        var number = editor.Address.File is null ? editor.Address.Number : new PlayTerms().LevelNumber;
        var terms = new PlayTerms { LevelNumber = number, Settings = app.Game.GameConfigManager, SkipsIntroduction = true };
        _ = new TestPlay(editor, app.Levels.LoadLevelFromEditor(terms)!, isEditorTestWithAgent);
    }

    /// <summary>Ends the test play, if there is one.</summary>
    public static void Leave(LevelEditorManager editor) => Of(editor)?.End(result: null);

    internal static TestPlay? Of(LevelEditorManager editor) => editor.App.Ui.SceneLayer.Children.OfType<TestPlay>().FirstOrDefault();

    /// <summary>Replaces this play by another one.</summary>
    internal void OnReloadGameplayScene(Func<MyCandyLevelMaster?> make)
    {
        RestoreEditor();
        var next = make();
        if (next is not null) _ = new TestPlay(editor, next, isEditorTestWithAgent: false);
        else editor.Road.Tools?.AddTools(MyScenes.Editor);
    }

    protected override bool Take(KeyPress key)
    {
        if (key.Key == Key.Escape) End(result: null);
        if (key is { Key: Key.Space, IsRepeat: false }) buttons.IsVisible = !buttons.IsVisible;
        return key.Key is Key.Escape or Key.Space;
    }

    private Row Buttons()
    {
        var bench = editor.Bench;
        var names = editor.Names;
        var again = bench.Tool("Restart", names.Text("Restart"), OnButtonClick_Restart, face: "ButtonBar");
        var back = bench.Button(names.Text("BackToEditor"), "Previous", () => End(result: null), "ButtonBar");
        return new(Gap.Tiny, back, again) { Place = new(Width / 2, Height - 46), Scale = 1.7f };
    }

    private void OnButtonClick_Restart()
    {
        End(result: null);
        StartMatch3(editor, isEditorTestWithAgent);
    }

    private void ConnectTools(TesterTools tools, LevelVisit visit)
    {
        editor.Road.Open(visit);
        // AddTools removes the testers' layer of the previous play. That layer must not be shown again when the editor comes back.
        tools.AddTools(MyScenes.Match3Scene);
        hiddenNodes.RemoveAll(node => node.Life.HasEnded);
        tools.Harness.SetLevelFinishAction(() => Clock.After(seconds: 0, () => End(Result()), Life));
        if (!isEditorTestWithAgent) return;
        tools.Harness.SetTimeScale(TimeScaleForBotPlay);
        tools.Harness.Start(PlayerType.ProPlayer, robotToUse: editor.Agent);
    }

    private Words Result() => play.State switch
    {
        { Reward: not null } => editor.Names.Text("TestWon", movesLeft),
        { Step: PlayStep.OutOfMoves or PlayStep.Lost } => editor.Names.Text("TestLost", play.Goals.Targets.Sum(goal => goal.Left)),
        _ => editor.Names.Text("TestStuck"),
    };

    private void Follow(PlayStep step)
    {
        switch (step)
        {
            // For testers, ConnectTools starts the robot, so that their panel can stop it and change its speed.
            case PlayStep.Playing when isEditorTestWithAgent && editor.Road.Tools is null:
                editor.App.Game.Clocks.Game.Speed = TimeScaleForBotPlay;
                new Match3AIAutoPlayer(play, editor.App.Game.DiceFor("TestPlays").Split()).StartAutoPlay(editor.Agent);
                break;
            case PlayStep.GoalsMet:
                movesLeft = play.Moves.GetRemainingMoves;
                break;
            case PlayStep.GoalsComplete:
                Clock.After(CelebrationTime, play.State.SkipEnding, Life);
                break;
            case PlayStep.Won:
                Clock.After(seconds: 0.2, () => End(Result()), Life);
                break;
            case PlayStep.OutOfMoves or PlayStep.Lost or PlayStep.Stuck:
                Clock.After(seconds: 0.6, () => End(Result()), Life);
                break;
        }
    }

    private void End(Words? result)
    {
        if (Life.HasEnded) return;
        RestoreEditor();
        editor.Road.Tools?.AddTools(MyScenes.Editor);
        if (result is not null) editor.Bench.ShowToast(result);
    }

    private void RestoreEditor()
    {
        Remove();
        var app = editor.App;
        app.Game.Clocks.Game.Speed = 1;
        app.Ui.Stage.IsWide = true;
        app.Scene.NoteChange(MyScenes.Editor);
        app.Audio.StopSong();
        foreach (var node in hiddenNodes) node.IsVisible = true;
    }
}

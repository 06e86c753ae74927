/*
 * Builds a dialog that has robots play the edited level many times and shows how the plays ended.
 * Settings() binds its controls to the fields, and OnConfirmClicked stores these and starts a
 * RobotRun on a copy of the level. The run plays on other threads and reports its progress back to
 * the game's thread. Results() and Chart() read the run's list of plays, so they show partial
 * figures while it grows. When the run is over, KeepReport writes the table and sets report, which
 * enables the report button.
 */
using System.Globalization;
using System.Text;
using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.Foundation;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Editor;

/// <summary>Lets robots play the level in its present state, and shows the results.</summary>
public sealed class CandyLevelTestSettingsPanel : BenchDialog
{
    private const string Keys = "LevelTestSettings-";
    /// <summary>
    /// The most bars for wins. The bar for lost plays comes on top, so a chart has at most 17.
    /// </summary>
    private const int MaxBars = 16;
    private const float ProgressWidth = 690;

    private readonly LevelEditorManager editor;
    private readonly Preferences store;
    /// <summary>
    /// The height last drawn for each bar, by its caption. Chart() makes new bars on each call, so
    /// they can't remember it themselves.
    /// </summary>
    private readonly Dictionary<string, float> barHeights = [];
    private string folder;
    private string label;
    private int repeat;

    /// <summary>The limit of moves for each play; 0 for the level's own.</summary>
    private int maxMoves;
    private RobotRun? run;
    /// <summary>
    /// What editor.Keep returned for the current run's report. Null means not written yet, which
    /// KeepReport relies on.
    /// </summary>
    private string? report;

    private KindNames Names => editor.Names;

    /// <summary>
    /// False before the first run too. After Stop it remains true until the plays already under way
    /// have finished.
    /// </summary>
    private bool IsRunning => run is { IsOver: false };

    public CandyLevelTestSettingsPanel(LevelEditorManager editor) : base(editor.Bench, "Robot", editor.Names.Text("RobotsRun"), 1160)
    {
        this.editor = editor;
        store = editor.App.Game.Preferences;
        folder = store.Get(Keys + "ReportFolder") ?? "reports";
        label = store.Get(Keys + "Label") ?? "";
        var storedRepeat = Stored("Repeat");
        // A stored count of zero or less gives way to 200. The limit of moves needs no such check,
        // because 0 has a meaning there.
        repeat = storedRepeat > 0 ? storedRepeat : 200;
        maxMoves = Stored("MaxMoves");

        Content.Put(new Row(30, Settings(), Results()) { FillsWidth = true, Gravity = Gravity.Top });

        int Stored(string key) => store.Get(Keys + key).ParseOrDefault();
    }

    private Column Settings()
    {
        var level = editor.Level;
        var about = Bench.Line(editor.Pictures.Thumbnail(level, new(170)), new Spacer(2, 0), new Column(6,
            Bench.Say(editor.Title, 24), Bench.Caption(Names.Text("MoveCount", level.totalMoves)),
            Bench.Caption(Names.Of(editor.Edited.Draft.Difficulty)),
            new Row(4, level.targetItems.Take(4).Select(goal => Bench.Picture(Match3TargetItemsImages.Of(goal.type, level), 38))))
        { Align = Align.Left });
        about.Ground = Bench.Art("Well");
        about.Padding = 10;

        var start = Bench.Filling(Bench.Button(Names.Text("Start"), "Play", OnConfirmClicked, "ButtonGreen"));
        // Only asks the run to stop: plays in progress still finish and are counted, and this
        // button stays until then.
        var stop = Bench.Filling(Bench.Button(Names.Text("Stop"), "Stop", () => run?.Stop(), "ButtonRed"));
        var labelInputField = Bench.Text(Names.Text("Label"), () => label, text => label = text, 380);
        var reportFolderInputField = Bench.Text(Names.Text("ReportFolder"), () => folder, text => folder = text, 380);
        var repeatInputField = Bench.Stepper(Names.Text("Plays"), () => repeat, plays => repeat = plays, 1, 9999, step: 50);
        // Choosing the level's own number stores 0, not the number. With a level of 25 moves,
        // choosing 25 stores 0, and a level of 30 moves then shows 30; choosing 20 stays 20 for
        // both.
        var maxMovesInputField = Bench.Stepper(Names.Text("MostMoves"), () => maxMoves > 0 ? maxMoves : level.totalMoves,
            moves => maxMoves = moves == level.totalMoves ? 0 : moves, 1, LevelCheck.MaxAmount);

        // The limit stays for all levels until it is changed again, so the caption points out when it differs from the level's.
        var caption = Bench.Follow(Bench.Caption(""), caption =>
        {
            var isDifferent = maxMoves > 0 && maxMoves != level.totalMoves;
            caption.Words = isDifferent ? Names.Text("MostMovesNot", level.totalMoves) : Names.Text("MostMoves");
            caption.Colour = isDifferent ? BenchInk.Gold : BenchInk.Quiet;
        });

        // The robot is kept in editor.Agent instead of a field here, so a watched play and a run
        // use the same choice.
        var settings = Bench.Stack(
            Bench.Captioned(Names.Text("Robot"),
                Bench.Menu(Names.Text("Robot"), Enum.GetValues<AIAgentKind>, kind => Names.Of(kind), () => editor.Agent,
                    kind => editor.Agent = kind)),
            Bench.Captioned(Names.Text("Label"), labelInputField),
            Bench.Captioned(Names.Text("ReportFolder"), reportFolderInputField),
            Bench.Line(
                Bench.Captioned(Names.Text("Plays"), repeatInputField),
                new Column(4, caption, maxMovesInputField) { Align = Align.Left, FillsWidth = true }),
            about,

            // The Watch button closes this panel before the play starts.
            Bench.Line(Answer(Names.Text("Watch"), "Eye", PlayNow),
                Bench.When(() => !IsRunning, start), Bench.When(() => IsRunning, stop)));
        settings.FillsWidth = false;
        settings.Width = 380;
        return settings;
    }

    /// <summary>
    /// Shows one play on the play screen. The label, the number of plays and the limit of moves set
    /// here don't apply to it.
    /// </summary>
    private void PlayNow() => TestPlay.StartMatch3(editor, isEditorTestWithAgent: true);

    private Column Results()
    {
        var progress = new Row(0) { Fill = BenchInk.Good, Corner = 5, Height = 10 };
        var sign = Bench.Icon("Good", 26);
        var verdict = Bench.Say("", Bench.Small);
        var reportButton = Bench.Button(Names.Text("Report"), "Folder", () => editor.PingPath(report!));
        // The total comes from the run's own settings once there is one, so turning the stepper
        // during a run doesn't change it.
        var results = Bench.Stack(
            Bench.Say(() => Names.Text("PlaysDone", ("done", run?.Plays.Count ?? 0),
                ("all", run?.Settings.AIautoPlayRepeatAmount ?? repeat))),
            new Row(0, progress) { Fill = BenchInk.Ground, Corner = 5, FillsWidth = true, Align = Align.Left },
            Bench.Line(
                Figure("WinRate", BenchInk.Good, summary => $"{100.0 * summary.Wins / summary.Plays:0.0}%"),
                Figure("MovesLeft", BenchInk.Text, summary => $"{summary.MovesLeftOnWin:0.0}"),
                Figure("GoalsLeft", BenchInk.Text, summary => $"{summary.GoalsLeftOnLoss:0.0}")),
            Bench.Say(Names.Text("MovesTaken")),
            Bench.Live(() => run?.Plays, () => [Chart()]),
            Bench.Line(sign, Bench.Filling(verdict), reportButton));
        return Bench.Follow(results, _ =>
        {
            // 50 of 200 plays give 690 * 50 / 200 = 172.5. Before the first run the divisor is 1
            // and the width stays at the minimum of 1.
            progress.Width = Math.Max(1, ProgressWidth * (run?.Plays.Count ?? 0) / (run?.Settings.AIautoPlayRepeatAmount ?? 1));
            sign.IsVisible = run is { IsOver: true };
            verdict.Opacity = run is { IsOver: true } ? 1 : 0;
            reportButton.IsEnabled = report is not null;

            // A lost play is no fault; a stuck or broken one is. Plays are ordered by seed, so the
            // lowest faulty seed is named, and it can change while plays are still coming in.
            var faultyPlay = run?.Plays.FirstOrDefault(play => play.PlayResult is PlayResult.Stuck or PlayResult.Broken);
            sign.Picture = Bench.Art(faultyPlay is null ? "IconGood" : "IconFault");
            verdict.Colour = faultyPlay is null ? BenchInk.Good : BenchInk.Fault;
            verdict.Words = faultyPlay is null
                ? Names.Text("NoErrors")
                : Names.Text("SomeErrors", ("count", run!.Summary.Stuck + run.Summary.Broken), ("seed", faultyPlay.Seed));
        });
    }

    /// <summary>
    /// The dash also keeps read from dividing by zero plays. The summary is computed anew from the
    /// plays at each reading.
    /// </summary>
    private Node Figure(string key, Colour ink, Func<LevelSummary, string> read) =>
        new Column(0, Bench.Say(() => run is { Plays.Count: > 0 } ? read(run.Summary) : "-", 44, ink), Bench.Caption(Names.Text(key)))
        {
            FillsWidth = true,
            Ground = Bench.Art("Card"),
            Padding = new(4, 14),
        };

    /// <summary>A bar for each number of moves that a win took, and one for the lost plays.</summary>
    private Row Chart()
    {
        var plays = run?.Plays ?? [];
        var wins = plays.Where(play => play.PlayResult == PlayResult.Won).Select(play => play.MovesPerformed).ToList();
        var fewest = wins.Count == 0 ? 0 : wins.Min();
        // Counts both ends: wins in 12 to 51 moves span 40. That makes (40 + 15) / 16 = 3 moves
        // per bar and 14 bars, the first for 12 to 14 and named "12". Without wins the span is 0
        // and there are no such bars.
        var span = wins.Count == 0 ? 0 : wins.Max() - fewest + 1;

        // Neighbouring numbers share a bar if there are too many.
        var movesPerBar = Math.Max(1, (span + MaxBars - 1) / MaxBars);
        var bars = Enumerable.Range(0, (span + movesPerBar - 1) / movesPerBar)
            .Select(bar => (
                Name: $"{fewest + bar * movesPerBar}",
                Count: wins.Count(moves => (moves - fewest) / movesPerBar == bar),
                Ink: "#6fcf3a"))
            .ToList();
        // Everything that isn't a win counts here, stuck and broken plays included. The bar
        // appears with the first finished play, even if its count is 0.
        if (plays.Count > 0) bars.Add((Names.Text("Lost"), plays.Count - wins.Count, "#f2595f"));

        // Heights are relative to the fullest bar, which gets 238. If that one holds 20 plays, a
        // bar with 5 gets 2 + 236 * 5 / 20 = 61, and an empty one still shows 2.
        return new(4, bars.Select(bar => new Column(2,
            Bench.Say($"{bar.Count}", Bench.Small),
            Bar(bar.Name, bar.Ink, 2 + 236f * bar.Count / bars.Max(other => other.Count)),
            Bench.Caption(bar.Name))))
        {
            Ground = Bench.Art("Well"),
            FillsWidth = true,
            Height = 322,
            Padding = 10,
            Gravity = Gravity.Bottom,
        };
    }

    // A bar grows from the height of the bar that it replaces.
    private Row Bar(string name, string ink, float height)
    {
        var bar = new Row(0) { Fill = Colour.Of(ink), Corner = 5, Width = 34 };
        // Each step of the movement is noted, so a bar replaced halfway hands on the height it had
        // reached, not its goal. A caption that is new to the chart starts at 2, the height of an
        // empty bar.
        return Bench.Gliding(bar, () => height, now =>
        {
            barHeights[name] = now;
            bar.Height = now;
        }, barHeights.GetValueOrDefault(name, 2));
    }

    private void OnConfirmClicked()
    {
        // Stored before the checks below, so the settings are kept even if no run starts.
        store.InOneWrite(() =>
        {
            store.Set(Keys + "ReportFolder", folder);
            store.Set(Keys + "Label", label);
            store.Set(Keys + "Repeat", $"{repeat}");
            store.Set(Keys + "MaxMoves", $"{maxMoves}");
        });
        if (folder.Trim() == "")
        {
            editor.Warn(Names.Text("NoReportFolder"));
            return;
        }
        // A second run must not replace one in progress, since the panel follows just the run in
        // the field.
        if (IsRunning || !editor.CanBePlayed()) return;

        // The robots read the level on other threads, so they get a copy that later edits don't
        // touch. The limit of moves is also written to this copy and leaves the edited level as it
        // was.
        var level = editor.Level.Copy();
        var began = Now;
        if (maxMoves > 0) level.totalMoves = maxMoves;
        var newRun = new RobotRun(new(level, editor.Address.Number)
        {
            Agent = editor.Agent,
            AIautoPlayRepeatAmount = repeat,
            MaximumMoves = maxMoves,
            labeledWith = label == "" ? null : label,
            CreatedreportFolder = folder,
        }, Life);
        // The previous run's report and bar heights are dropped before the start, so that
        // KeepReport can write again and the new bars grow from the bottom.
        run = newRun;
        report = null;
        barHeights.Clear();
        newRun.Start(editor.Clips, Stage.Clocks.Mailbox, changed: () => Bench.Do(KeepReport));

        // Called throughout the run, but writes the report only at its end.
        void KeepReport()
        {
            // Progress calls come before the end, and the test of report keeps a further call
            // after it from writing a second file.
            if (!newRun.IsOver || report is not null) return;
            var end = Now;
            // After Stop a run can end with, say, 120 of 200 plays; the report's file name is made
            // with that knowledge.
            var isStoppedEarly = newRun.Plays.Count < newRun.Settings.AIautoPlayRepeatAmount;
            var table = AnalysisReport.Create(newRun.Settings, newRun.Plays, began, end);
            report = editor.Keep(AnalysisReport.FileOf(newRun.Settings, end, isForced: isStoppedEarly), Encoding.UTF8.GetBytes(table));
        }
    }

    /// <summary>
    /// Whole seconds, used for both the beginning and the end of a run in its report.
    /// </summary>
    private long Now => editor.App.Game.Timestamp.GetServerTimeInSeconds;
}

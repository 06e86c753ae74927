/*
 * Builds the controls for the upper sheet's four tabs. Page calls the method that belongs to
 * debug.Tab, and each method returns finished rows whose keys hand the work to the debug manager,
 * the robot harness, the analysis, the board sets or the play. Little is kept here: a field or a
 * printout label lives in a local that the row's own lambdas capture, so it lasts as long as that
 * page. Values that change without a press are passed to the bench as functions.
 */
using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using static Dornapel.Game.Foundation.Match3BoosterType;

namespace Dornapel.Game.DevTools;

// The contents of the tabs.
internal sealed partial class DebugPanel
{
    /// <summary>
    /// The upper end of the range in ChangeSpeed; the lower end is 1.
    /// </summary>
    private const int FastestSpeed = 16;

    /// <summary>
    /// Indexed by the numeric value of PlayerType in RobotRows, so the names must stay in the order
    /// of that enum, and a new type needs a name here or the tab throws when it is built.
    /// </summary>
    private static readonly string[] RobotNames = ["Simple", "Semi-pro", "Pro", "Aggressive"];

    private Node[] LevelRows()
    {
        // Confirming the field and pressing Go both run Jump, so they can't behave differently.
        var levelNumberInputField = bench.Entry("Level number", $"{debug.LevelNumber}", 84);
        levelNumberInputField.Confirmed += Jump;
        var dice = tools.App.Game.DiceFor("Testers");
        var resetWithBombRocketButton = RestartButton(TNTAndKnife);
        var resetWithDoublePropellerButton = RestartButton(FlyingWhisk);
        var resetWithMultiColorBoosterButton = RestartButton(MagicBowl);
        var resetAllCandyLevelBoosters = RestartButton(MagicBowl, FlyingWhisk, TNTAndKnife);
        return
        [
            bench.Keys(
                bench.Tool("Previous", "Previous level", debug.LoadPreviousLevel), levelNumberInputField,
                bench.Tool("Next", "Next level", debug.NextLevelButtonClick),
                bench.Key("Go", icon: null, Jump, face: "ButtonGreen", width: 68),
                bench.Key("Again", "Restart", debug.LoadLevelAgain, width: 114),
                bench.Key("Fresh next", "New", () => debug.FullyFreshNextLevel())),
            bench.Keys(
                Bench.Filling(Caption("Restart with")), bench.Key("None", icon: null, () => debug.ResetClick(), width: 72),
                resetWithBombRocketButton, resetWithDoublePropellerButton, resetWithMultiColorBoosterButton, resetAllCandyLevelBoosters),
            bench.Keys(
                bench.Key("Test level", "Squares", debug.LoadTestingLevelNow),
                bench.Key("Random", "Random", debug.NewCandyBoardButtonClick),
                bench.Key("Lesson", "Lesson", debug.LoadTutorialIfAvailable),
                bench.Key("Specials", "Boosters", () => debug.Board?.RandomPowerBoosts(dice))),
        ];

        // Reads the field at the moment of the press. JumpToLevel ignores text without a number
        // and shows a toast for a level that doesn't exist.
        void Jump() => debug.JumpToLevel(levelNumberInputField.Text);
    }

    /// <summary>
    /// One booster gives a narrow button (70) with a picture of 34. Any other count gives a wide
    /// one (104) with pictures of 30, so that three take 90 of its width. The name "Restart with
    /// all" also goes to any count but one, so a pair would need a name of its own.
    /// </summary>
    private BenchButton RestartButton(params Match3BoosterType[] boosters)
    {
        var pictures = boosters.Select(booster => bench.Picture($"rewards/{booster}", boosters.Length == 1 ? 34 : 30));
        var inside = new Row(0, pictures) { Size = new(boosters.Length == 1 ? 70 : 104, Bench.Target + 2) };
        var name = boosters is [var one] ? $"Restart with {one}" : "Restart with all";
        return bench.Pressing(new(bench, "Button", inside) { Name = name }, () => debug.ResetClick(boosters));
    }

    private Row LookRow()
    {
        // The manager sets Board when a level opens and clears it when the visit ends, so this tab
        // can be built only during a visit. The printouts below stay bound to this board.
        var board = debug.Board!;
        (string Name, string Icon, Func<string> Print)[] printouts =
        [
            ("Locks", "Locks", board.PrintUserLocksNow), ("Animations", "Moving", board.PrintAllPendingAnimations),
            ("Weights", "Colours", board.Level_PrintProbabilities),
        ];
        // Tuples compare item by item, and delegates by target and method, so the test in isOn
        // lights only the key of the chosen printout.
        var shown = printouts[0];
        // Shows whichever printout was chosen.
        var AvailablelocksText = new Label(bench.Ui.Stage.Lettering, "", 15) { Colour = BenchInk.Text, Align = Align.Left, Width = 212 };
        var count = Caption("");
        var lines = new ScrollView(AvailablelocksText) { Size = new(212, 112) };
        // Fills the label before the tab is seen, which also writes the locks to the log if there
        // are any. The text is a snapshot: only Show sets it, so pressing the same key again takes
        // a new one.
        Show(printouts[0]);
        return bench.Keys(
            new Column(5, printouts.Select(printout =>
                bench.Key(printout.Name, printout.Icon, () => Show(printout), width: 142, isOn: () => shown == printout))),
            new Column(2, lines, count) { Ground = bench.Art("Well"), Size = new(234, 148), Padding = new(11, 7), Align = Align.Left },
            new Column(5,
                new Row(0, Caption("On the squares")) { Height = Bench.Target + 2 },
                bench.Key("States", "Eye", debug.ToggleCandySquareDebuging, width: 136, isOn: () => debug.enableCandySquareDebug),
                bench.Key("Scores", "Goals", debug.TogglePropellerTargetDebug, width: 136, isOn: () => debug.enablePropellerTargetDebug)));

        void Show((string Name, string Icon, Func<string> Print) printout)
        {
            shown = printout;
            // The printouts may end with a line break, which would be counted below as one more
            // line: "A\nB\n" must give 2, not 3.
            var text = printout.Print().TrimEnd();
            AvailablelocksText.Text = text;
            // The previous printout may have been scrolled down, so the new one starts at its top.
            lines.Offset = 0;
            // Split returns one part even for blank text, so that case is counted as 0 separately.
            count.Text = $"{printout.Name}: {(text == "" ? 0 : text.Split('\n').Length)}";
            if (text != "") tools.App.Game.Log.Info($"{printout.Name}:\n{text}");
        }
    }

    /// <summary>
    /// Two conditions decide what is shown. The first two rows swap the robots for Stop while
    /// anything plays. The last row depends on the analysis alone, so a robot started by hand still
    /// leaves Skip level and Analyse in place.
    /// </summary>
    private Node[] RobotRows()
    {
        var harness = tools.Harness;
        var analysis = tools.Analysis;
        var speed = new Row(0, bench.Say(() => $"× {harness.TimeScale}", BenchPieces.FontSize))
        {
            Ground = bench.Art("Field"),
            Size = new(70, Bench.Target),
        };
        var progress = new Row(8, Caption("Play"), bench.Say(() => analysis.Progress, Bench.Small, BenchInk.Gold))
        {
            Ground = bench.Art("Well"),
            Size = new(126, Bench.Target),
        };
        var plays = bench.Entry("Plays", "10", 126);
        var forcedFinishLevelButton = bench.Key("Finish run", "Check", analysis.CreateCandyLevelReportNow);
        var startBtns = bench.Keys(Enum.GetValues<PlayerType>().Select(type =>
            bench.Key(RobotNames[(int)type], "Robot", () => harness.Start(type))));
        var terminateBtn = bench.Keys(bench.Key("Stop", "Stop", Stop, face: "ButtonRed"));
        return
        [
            bench.When(() => !IsPlaying(), startBtns),
            bench.When(IsPlaying, terminateBtn),
            bench.Keys(
                Caption("Speed"), bench.Tool("Less", "Slower", () => ChangeSpeed(-1)), speed,
                bench.Tool("Add", "Faster", () => ChangeSpeed(1)),
                // The space keeps the caption away from the button before it.
                Bench.Filling(Caption(" Folder")), bench.Text("Folder", () => harness.saveLocation, harness.SetSaveLocation, 226)),
            bench.Keys(
                bench.When(() => !analysis.isTestActive, bench.Key("Skip level", "Next", harness.NextLevelNow)),
                bench.When(() => analysis.isTestActive, forcedFinishLevelButton),
                bench.When(() => !analysis.isTestActive, bench.Key("Analyse", "Check", () => Analyse(plays.Text))),
                bench.When(() => analysis.isTestActive, progress), bench.When(() => !analysis.isTestActive, plays)),
        ];

        // An analysis counts as playing even while no agent is active, so Stop stays available and
        // no second robot can be started from here.
        bool IsPlaying() => harness.IsAnyAgentActive || analysis.isTestActive;

        // At either end the step has no effect: 1 with -1 stays 1, and 16 with 1 stays 16.
        void ChangeSpeed(int step) => harness.SetTimeScale(Math.Clamp(harness.TimeScale + step, 1, FastestSpeed));

        // One key ends both kinds of run, so both calls are made whichever is active. Finish run
        // makes only the second.
        void Stop()
        {
            harness.StopAutoPlayLevels();
            analysis.CreateCandyLevelReportNow();
        }
    }

    /// <summary>
    /// Starts an analysis of the current level. The level number and the folder are read at the
    /// press, so a folder entered after the tab was built is used.
    /// </summary>
    private void Analyse(string plays)
    {
        // Text without a number starts nothing, and no message is shown.
        if (CheatManager.NumberIn(plays) is not { } count) return;
        var settings = new MatchLevelCheckSettings(visit.Play.Data, debug.LevelNumber)
        {
            AIautoPlayRepeatAmount = count,
            CreatedreportFolder = tools.Harness.saveLocation,
        };
        // Until the tester raises the speed, the analysis uses its own.
        tools.Analysis.StartLevelTest(tools.Harness.TimeScale > 1 ? settings with { timeScale = tools.Harness.TimeScale } : settings);
    }

    private Node[] MoreRows()
    {
        var state = visit.Play.State;
        // The three keys below step through these lists and wrap round: with 3 boards, index 2
        // leads to (2 + 1) % 3 = 0. Each list needs at least one entry, because a remainder by
        // zero throws.
        var sets = visit.Screen.Board.Sets;
        return
        [
            bench.Keys(
                bench.Key("Win", "Good", WhilePlaying(state.DebugEnd)), bench.Key("Lose", "Fault", WhilePlaying(state.DebugFail)),
                bench.Key("Capture", "Picture", tools.Capture.TriggerNewCapture)),
            bench.Keys(
                bench.Key("Board set", "Squares", () => sets.ChangeSelectedBoardSet((sets.selectedBoardSet + 1) % sets.Boards.Count)),
                bench.Key("Sweet set", "Sweets", () => sets.ChangeSelectedCandyDropSet((sets.selectedDropSet + 1) % sets.Drops.Count)),
                bench.Key("Backdrop", "Layers",
                    () => sets.ChangeSelectedBackground((sets.selectedBackground + 1) % sets.Backgrounds.Count))),
            bench.Keys([Bench.Filling(Caption("Rarer taps")), .. actions.RareCells()]),
        ];

        // Wraps a command so that the step of the play is checked at each press, not when the key
        // is built.
        Action WhilePlaying(Action end) => () =>
        {
            // Once the play has left this step, Win and Lose do nothing, so a level can't be ended
            // twice from here. The tutorial is skipped before the end is triggered.
            if (state.Step != PlayStep.Playing) return;
            visit.Play.Lesson.SkipTutorial();
            end();
        };
    }
}

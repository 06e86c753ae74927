using System.Text;
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>What a level asks for and gives: moves, size, goals, colours, boosters, and its card.</summary>
public sealed class LevelPanel : EditorPanel
{
    private const int Most = LevelCheck.MostMoves;

    private (int Width, int Height) size;

    public LevelPanel(LevelEditorManager editor) : base(editor, spacing: 7) => Put(
        Bench.Line(
            new Column(4, Bench.Caption(Text("Moves")),
                Stepper("Moves", () => Level.totalMoves, (level, moves) => level.totalMoves = moves, 1))
            {
                Align = Align.Left,
            },
            new Spacer(2, 0),
            Bench.Captioned(Text("Difficulty"), Bench.Menu(
                Text("Difficulty"), Enum.GetValues<CandyLevelDifficulty>, kind => Names.Of(kind), () => editor.Edited.Draft.Difficulty,
                SetDifficulty))),
        Bench.Live(() => (editor.Edited, Level.boardWidth, Level.boardHeight), () => [SizeLine()]),
        Bench.Rule(),
        Bench.Heading("Goals", Text("Goals"), Bench.Tool("Add", Text("AddGoal"), AddGoal)),
        Rows(() => Level.targetItems.Select(goal => (goal.type, Match3TargetItemsImages.Of(goal.type, Level))),
            (goal, place) => GoalRow(goal.type, goal.Item2, place)),
        Bench.Rule(),
        new ColorCandyOperations(editor),
        Bench.Rule(),
        Bench.Heading("Boosters", Text("Boosters"), Bench.Caption(Text("FromMove")), Bench.Clamping(
            Text("FromMove"), () => Level.activeBoostersAt,
            move => Change(level => level.activeBoostersAt = Math.Min(move, level.totalMoves)), 0, Most, 56)),
        new Match3DisabledBoosterArea(editor),
        Bench.Rule(),
        new NewsPanel(editor),
        Bench.Rule(),
        Bench.When(() => editor.Address.File is null, Bench.Stack(new ListingPanel(editor), Bench.Rule())),
        new SuperRocketsPanel(editor),
        Bench.Rule(),
        Bench.Setting(Text("Stars"), Stepper("Stars", () => Level.rewardStar, (level, stars) => level.rewardStar = stars, 0, 100)),
        Bench.Setting(Text("RandomItem"), Stepper("RandomItem", () => Level.randomItem, (level, item) => level.randomItem = item, 0)),
        Bench.When(() => editor.Edited.CanUndo, Bench.Setting(Text("BackToStep"), Bench.Number(
            Text("BackToStep"), () => editor.Edited.Steps, editor.Edited.GotoLevelState, 0, int.MaxValue, waits: true))),
        Bench.Captioned(Text("About"), Bench.Text(Text("About"), () => editor.Edited.Draft.Comment.Split('\n')[0], SetAbout, 384)),
        Bench.Filling(Bench.Button(Text("WriteStored"), "Folder", () => editor.Keep(
            $"stored/{(editor.Address.File is null ? "Level" : "")}{editor.Address.FileName}",
            Encoding.UTF8.GetBytes(LevelWriter.WriteStored(Level))))));

    private Row Stepper(string key, Func<int> get, Action<CandyLevelData, int> set, int least, int most = Most) =>
        Bench.Stepper(Text(key), get, figure => Change(level => set(level, figure)), least, most);

    private void SetDifficulty(CandyLevelDifficulty difficulty)
    {
        if (Manager.Address.File is null) Manager.Edited.UpdateCurrentLevel(Manager.Edited.Draft with { Difficulty = difficulty });
        else Manager.Warn(Text("NoDifficulty"));
    }

    private void SetAbout(string line)
    {
        var draft = Manager.Edited.Draft;
        Manager.Edited.UpdateCurrentLevel(draft with { Comment = string.Join('\n', draft.Comment.Split('\n').Skip(1).Prepend(line)) },
            Bench.Gesture);
    }

    private Row SizeLine()
    {
        size = (Level.boardWidth, Level.boardHeight);
        var (least, most) = (LevelCheck.SmallestBoard, LevelCheck.LargestBoard);
        var width = Bench.Clamping(Text("Width"), () => size.Width, figure => size.Width = figure, least, most, 54);
        var height = Bench.Clamping(Text("Height"), () => size.Height, figure => size.Height = figure, least, most, 54);
        width.Confirmed += Resize;
        height.Confirmed += Resize;
        return Bench.Line(Bench.Caption(Text("Size")), width, Bench.Caption("×"), height,
            Bench.Filling(Bench.Button(Text("Resize"), "Resize", Resize)));

        void Resize() => Manager.Edit(board => board.Resize(size.Width, size.Height));
    }

    /// <summary>It begins with all that the board has, so that it can be met.</summary>
    private void AddGoal() => KindPicker.OfGoals(Manager, Text("AddGoal"), Level.targetItems.Select(goal => goal.type), goal =>
    {
        var amount = Manager.SupplyOf(goal) is > 0 and <= Most and var supply ? supply : 10;
        Change(level => level.targetItems.Add(new() { type = goal, targetItemAmount = amount }));
    });

    private Row GoalRow(Match3TargetItemEnum goal, string picture, int place)
    {
        var amount = Bench.Number(
            Text("GoalAmount", place + 1), () => Level.targetItems[place].targetItemAmount,
            amount => Change(level => level.targetItems[place].targetItemAmount = amount), 1, Most, 64);
        var (sign, verdict, supply) = (Bench.Icon("Good", 26), Bench.Say("", Bench.Small), Bench.Caption(""));
        var row = Bench.Card(
            Bench.Picture(picture, 46), amount, sign, new Column(-2, verdict, supply) { Align = Align.Left, FillsWidth = true },
            Bench.Cross(Text("RemoveGoal", place + 1), () => Change(level => level.targetItems.RemoveAt(place))));
        var red = row.Add(new FaultGround(Bench) { Floats = true, Order = -1 });
        Bench.Gliding(red, () => Missing() > 0 ? 1 : 0, opacity => red.Opacity = opacity);
        int Missing() => EditorTargetValidationService.AskedUpTo(place, Level.targetItems) - Manager.SupplyOf(goal);
        return Bench.Follow(row, _ =>
        {
            (var isGood, verdict.Words) = Judge(goal, Missing());
            verdict.Colour = isGood ? BenchInk.Good : BenchInk.Fault;
            if (sign.Picture != (sign.Picture = Bench.Art(isGood ? "IconGood" : "IconFault")) && sign.IsOnStage)
                sign.Begin().GrowThrough([(1.4f, 0.08), (1, 0.15)]);
            var (lying, all) = (Manager.SupplyOf(goal, canCheckSpawn: false), Manager.SupplyOf(goal));
            supply.Words = lying >= EditorTargetCounterSystem.Unlimited ? Names.Of(goal)
                : all > lying ? Text("MoreFall", lying) : Text("OnBoard", lying);
        });
    }

    /// <summary>The red ground of a card, which can fade.</summary>
    private sealed class FaultGround(Bench bench) : Node
    {
        protected override void Paint(Painter painter) => painter.DrawPanel(bench.Art("CardFault"), default, Parent!.Size);
    }
}

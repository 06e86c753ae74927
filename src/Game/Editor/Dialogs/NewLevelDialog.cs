/*
 * Sets up a new level, with its goals picked and edited right in the dialog, and keeps a thumbnail
 * of it up to date. Controls, goal cards and the goal picker all change the same `wishes`, and
 * followed callbacks derive the preview, the button's text and the warning from it. Make turns the
 * wishes into a level, once for each changed preview and again for the level that is begun. That
 * level goes to the editor as unsaved.
 */
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>Begins a level: a plain board, or a random one for some goals.</summary>
public sealed class NewLevelDialog : BenchDialog
{
    /// <summary>
    /// Only the slider stops here; the field next to it accepts values up to
    /// LevelCheck.LargestBoard.
    /// </summary>
    private const int LargestBySlider = 15;

    private readonly LevelEditorManager editor;
    /// <summary>
    /// Changed in place by the controls, so whatever has to notice a change must compare its
    /// contents, not the reference.
    /// </summary>
    private readonly CandyLevelData wishes;
    private readonly List<int> taken;
    private readonly Dice dice;
    private int number;
    private bool isRandom;
    /// <summary>
    /// Kept so that Make can repeat the previewed random board; only "Another" replaces it after
    /// the start.
    /// </summary>
    private ulong seed;

    private KindNames Names => editor.Names;

    /// <summary>
    /// The assignments depend on their order: the number needs the list of taken ones, and the seed
    /// needs the dice. The number suggested is one past the last, so 1 without any levels, and no
    /// more than the highest allowed.
    /// </summary>
    public NewLevelDialog(LevelEditorManager editor) : base(editor.Bench, "New", editor.Names.Text("NewLevel"), 920)
    {
        (this.editor, taken, dice) = (editor, editor.Files.Numbers(), editor.App.Game.DiceFor("NewLevels"));
        (number, seed, wishes) = (Math.Min(taken.LastOrDefault() + 1, LevelAddress.Highest), dice.NextSeed(), NewLevels.NewLevel(9, 9));
        (wishes.numberOfDrop, wishes.limitBoardItemData) = (editor.Level.numberOfDrop, editor.Level.limitBoardItemData);
        // The picker gets the types already chosen and leaves them out, so a type can't be added
        // twice; a new goal starts with an amount of 8. The cards depend on the types alone, so
        // changing an amount doesn't rebuild the card that is being edited.
        var settings = Bench.Stack(
            Bench.Setting(Names.Text("Number"),
                Bench.Number(Names.Text("Number"), () => number, to => number = to, 1, LevelAddress.Highest, 120)),
            Side("Width", () => wishes.boardWidth, width => wishes.boardWidth = width),
            Side("Height", () => wishes.boardHeight, height => wishes.boardHeight = height),
            Bench.Rule(),
            Bench.Tick(Names.Text("FillAtRandom"), () => isRandom, isOn => isRandom = isOn, Bench.Icon("Random")),
            Bench.Setting(Names.Text("Moves"),
                Bench.Stepper(Names.Text("Moves"), () => wishes.totalMoves, moves => wishes.totalMoves = moves, 1, LevelCheck.MostMoves)),
            Bench.Setting(Names.Text("Goals"), Bench.Tool("Add", Names.Text("AddGoal"), () => KindPicker.OfGoals(
                editor, Names.Text("AddGoal"), wishes.targetItems.Select(goal => goal.type),
                goal => wishes.targetItems.Add(new() { type = goal, targetItemAmount = 8 })))),
            Bench.Live(() => string.Join(' ', wishes.targetItems.Select(goal => goal.type)),
                () => [Bench.Grid(wishes.targetItems.Select(GoalCard))]));
        var preview = new Row(0) { Size = new(384, 410), Ground = Bench.Art("Well") };
        var again = Bench.When(() => isRandom, Bench.Button(Names.Text("Another"), "Random", () => seed = dice.NextSeed()));
        // Null differs from any snapshot, so the first pass draws the preview.
        object? shown = null;
        Bench.Follow(preview, _ =>
        {
            // Includes the goals' amounts as text, since an amount changes inside its goal and
            // leaves the list the same.
            var now = (wishes.boardWidth, wishes.boardHeight, isRandom, seed,
                string.Join(' ', wishes.targetItems.Select(it => (it.type, it.targetItemAmount))));
            // Arguments are evaluated from left to right, so the old snapshot is read before the
            // new one replaces it. Swapping the two would compare the new snapshot with itself and
            // never draw.
            if (!Equals(shown, shown = now)) preview.Refill(editor.Pictures.Thumbnail(Make(), new(350, 380)));
        });
        var create = Bench.Button("", null, Create, "ButtonGreen");
        // Writes the current size on the button, which relies on the label being its first inner
        // child.
        Bench.Follow((Label)create.Inside.Children[0], label => label.Words =
            Names.Text("CreateSize", ("width", wishes.boardWidth), ("height", wishes.boardHeight)));
        create.Width = 220;
        Content.Put(new Row(30, settings, preview) { FillsWidth = true, Gravity = Gravity.Top }, Bench.Rule(), Bench.Line(
            Bench.When(() => Warning() != "", Bench.Icon("Warning", 28)), Bench.Filling(Bench.Say(Warning, Bench.Small, BenchInk.Gold)),
            again, Answer(Names.Text("Cancel"), null), create));
    }

    /// <summary>
    /// Shows one message at a time, the taken number first. An empty text means no warning and
    /// hides the icon; creating the level isn't prevented either way.
    /// </summary>
    private Words Warning() => taken.Contains(number) ? Names.Text("NumberTaken", number)
        : editor.Edited.IsSaved ? "" : Names.Text("Unsaved", ("level", editor.Title));

    /// <summary>
    /// Slider and field share one getter and setter, so both act on the same side of the board.
    /// </summary>
    private Row Side(string key, Func<int> get, Action<int> set) => Bench.Setting(Names.Text(key),
        Bench.Slider(Words.Join(Names.Text(key), "…"), get, set, LevelCheck.SmallestBoard, LargestBySlider, 270),
        Bench.Number(Names.Text(key), get, set, LevelCheck.SmallestBoard, LevelCheck.LargestBoard, 64));

    /// <summary>
    /// The number field writes into the goal itself, which the preview's snapshot picks up.
    /// Removing the goal changes the list of types, and that makes the cards be laid out again.
    /// </summary>
    private Node GoalCard(Match3DropTargetItemData goal)
    {
        var card = Bench.Card(
            Bench.Picture(Match3TargetItemsImages.Of(goal.type), 46),
            Bench.Number(Names.Of(goal.type), () => goal.targetItemAmount, amount => goal.targetItemAmount = amount, 1,
                LevelCheck.MostMoves, 104),
            Bench.Cross(Names.Text("RemoveKind", ("kind", Names.Of(goal.type))), () => wishes.targetItems.Remove(goal)));
        card.FillsWidth = false;
        return card;
    }

    private CandyLevelData Make()
    {
        // A new generator is made from the stored seed on each call, so the board that is begun
        // starts from the same seed as its preview.
        if (isRandom) return NewLevels.NewRandom(wishes, new(seed));
        var level = NewLevels.NewLevel(wishes.boardWidth, wishes.boardHeight);
        (level.totalMoves, level.targetItems) = (wishes.totalMoves, LevelCopies.Of(wishes.targetItems));
        return level;
    }

    /// <summary>
    /// The level is made only when AskFirst runs the callback; until then the dialog stays open
    /// with its wishes.
    /// </summary>
    private void Create() => editor.AskFirst(() =>
    {
        editor.Begin(new(number), new(new(Make()), isSaved: false));
        Close();
    });
}

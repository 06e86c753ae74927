/*
 * Collects a number, size, moves and goals for a new level and previews the resulting board beside
 * the settings. The controls write into one shared `wishes` object, and a followed callback
 * compares a snapshot of it with the previous one to decide whether the thumbnail must be drawn
 * again. The preview and the create button both go through Make with the same wishes and seed, so
 * neither keeps a board for the other. The finished level replaces the one in the editor and is
 * marked as unsaved.
 */
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>Creates a level: a plain board, or a random one for the chosen goals.</summary>
public sealed class CandyNewLevelPanel : BenchDialog
{
    /// <summary>
    /// Limits the slider only; the number field beside it is bounded by LevelCheck.MaxBoardSize.
    /// </summary>
    private const int MaxSliderSize = 15;

    private readonly LevelEditorManager editor;

    /// <summary>The size, the moves and the goals that are set here for the new level.</summary>
    private readonly CandyLevelData wishes;

    /// <summary>
    /// Read once when the dialog opens. The last entry is used as the highest number, so the order
    /// matters.
    /// </summary>
    private readonly List<int> takenNumbers;
    private readonly Dice dice;
    private int number;
    private bool isRandom;
    /// <summary>
    /// Picks the random board for given wishes. "Another" changes only this value, and the preview
    /// notices because the seed is part of its snapshot.
    /// </summary>
    private ulong seed;

    private KindNames Names => editor.Names;

    public CandyNewLevelPanel(LevelEditorManager editor) : base(editor.Bench, "New", editor.Names.Text("NewLevel"), 920)
    {
        this.editor = editor;
        takenNumbers = editor.Files.Numbers();
        dice = editor.App.Game.DiceFor("NewLevels");
        // Suggests the number after the last one: 13 after 12, or 1 if there are no levels, as the
        // default is 0. At the upper limit the suggestion can be a taken number, which Warning
        // then reports.
        number = Math.Min(takenNumbers.LastOrDefault() + 1, LevelAddress.MaxNumber);
        seed = dice.NextSeed();
        wishes = CandyEditorLevelController.NewLevel(9, 9);
        // Only a random level uses these colours and limits.
        wishes.numberOfDrop = editor.Level.numberOfDrop;
        wishes.limitBoardItemData = editor.Level.limitBoardItemData;

        var widthSlider = SizeSetting("Width", () => wishes.boardWidth, width => wishes.boardWidth = width);
        var heightSlider = SizeSetting("Height", () => wishes.boardHeight, height => wishes.boardHeight = height);
        var settings = Bench.Stack(
            Bench.Setting(Names.Text("Number"),
                Bench.Number(Names.Text("Number"), () => number, value => number = value, 1, LevelAddress.MaxNumber, width: 120)),
            widthSlider,
            heightSlider,
            Bench.Rule(),
            Bench.Tick(Names.Text("FillAtRandom"), () => isRandom, SetRandom, Bench.Icon("Random")),
            new RandomLevelGenerateTargetSelectSystem(editor, wishes));

        var anotherButton = Bench.When(() => isRandom, Bench.Button(Names.Text("Another"), "Random", () => seed = dice.NextSeed()));
        var preview = new Row(Gap.None) { Size = new(384, 410), Ground = Bench.Art("Well") };
        // Null until the first pass, so that pass draws the preview in any case.
        object? previewMadeFor = null;
        Bench.Follow(preview, _ =>
        {
            // The goals are flattened to text because their list and amounts change in place;
            // comparing the list itself would miss a changed amount. The tuple compares by value
            // even when boxed.
            object previewNow = (wishes.boardWidth, wishes.boardHeight, isRandom, seed,
                string.Join(' ', wishes.targetItems.Select(goal => (goal.type, goal.targetItemAmount))));
            if (previewNow.Equals(previewMadeFor)) return;
            previewMadeFor = previewNow;
            preview.Refill(editor.Pictures.Thumbnail(Make(), new(350, 380)));
        });

        var createButton = Bench.Button(words: "", icon: null, Create, "ButtonGreen");
        // The label is rewritten from the current size, so the button starts without words. The
        // cast needs the label to be the button's first inner child.
        Bench.Follow((Label)createButton.Inside.Children[0], label => label.Words =
            Names.Text("CreateSize", ("width", wishes.boardWidth), ("height", wishes.boardHeight)));
        createButton.Width = 220;
        Content.Put(new Row(30, settings, preview) { FillsWidth = true, Gravity = Gravity.Top }, Bench.Rule(), Bench.Line(
            Bench.When(() => Warning() != "", Bench.Icon("Warning", 28)), Bench.Filling(Bench.Say(Warning, Bench.Small, BenchInk.Gold)),
            anotherButton, Answer(Names.Text("Cancel"), null), createButton));
    }

    /// <summary>
    /// Switches the random board on or off. It starts from the current level's moves and goals, unless some were set here.
    /// </summary>
    private void SetRandom(bool isOn)
    {
        isRandom = isOn;
        // Switching off leaves the moves and goals as they are, so a plain board keeps them too.
        if (!isOn) return;
        // Serves only as a yardstick for untouched moves and goals; its size is not compared. If
        // either differs, neither is taken over from the current level.
        var defaults = CandyEditorLevelController.NewLevel(width: 1, height: 1);
        var isUntouched = wishes.totalMoves == defaults.totalMoves && LevelCopies.AreSame(wishes.targetItems, defaults.targetItems);
        if (!isUntouched) return;
        wishes.totalMoves = editor.Level.totalMoves;
        wishes.targetItems = LevelCopies.Of(editor.Level.targetItems);
    }

    /// <summary>
    /// A taken number hides the message about unsaved changes. The empty text also hides the
    /// warning icon. The result only informs: Create does not consult it.
    /// </summary>
    private Words Warning()
    {
        if (takenNumbers.Contains(number)) return Names.Text("NumberTaken", number);
        return editor.Edited.IsSaved ? "" : Names.Text("Unsaved", ("level", editor.Title));
    }

    // The ellipsis gives the slider another name than the field beside it.
    private Row SizeSetting(string key, Func<int> get, Action<int> set) => Bench.Setting(Names.Text(key),
        Bench.Slider(Words.Join(Names.Text(key), "…"), get, set, LevelCheck.MinBoardSize, MaxSliderSize, width: 270),
        Bench.Number(Names.Text(key), get, set, LevelCheck.MinBoardSize, LevelCheck.MaxBoardSize, width: 64));

    /// <summary>
    /// Builds a new level on each call. The random way passes on all wishes, including drops and
    /// limits, while the plain way uses only size, moves and goals.
    /// </summary>
    private CandyLevelData Make()
    {
        if (isRandom) return CandyEditorLevelController.NewRandom(wishes, new(seed));
        var level = CandyEditorLevelController.NewLevel(wishes.boardWidth, wishes.boardHeight);
        level.totalMoves = wishes.totalMoves;
        level.targetItems = LevelCopies.Of(wishes.targetItems);
        return level;
    }

    /// <summary>
    /// The switch and the closing both happen inside the callback given to AskFirst, so the dialog
    /// and its settings stay until that callback runs.
    /// </summary>
    private void Create() => editor.AskFirst(() =>
    {
        editor.LevelChange(new(number), new EditorLevel(new LevelDraft(Make()), isSaved: false));
        Close();
    });
}

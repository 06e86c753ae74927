/*
 * Puts together the settings that concern the level as a whole, partly from its own fields and
 * partly from smaller panels. Figures such as moves and stars belong to the level data and are
 * written through Change. Difficulty and comment belong to the draft around it, so SetDifficulty
 * and SetAbout make a changed copy of the draft and pass it to UpdateCurrentLevel. Some parts
 * depend on the level's address: without a File there, the panel also shows the server panel and
 * lets the difficulty be changed.
 */
using System.Text;
using Dornapel.Game.Board;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The settings of the whole level, such as moves, size, goals, colours and boosters.</summary>
public sealed class LevelPanel : EditorPanel
{
    private const int MaxFigure = LevelCheck.MaxAmount;

    /// <summary>
    /// Without a File in the address, "Level" is put before the name, so 12 gives stored/Level12.
    /// Otherwise the name is used as it is.
    /// </summary>
    private string StoredFile =>
        Manager.Address.File is null ? $"stored/Level{Manager.Address.LevelFileName}" : $"stored/{Manager.Address.LevelFileName}";

    public LevelPanel(LevelEditorManager editor) : base(editor, spacing: 7)
    {
        var targetLimitInput = Stepper("Moves", () => Level.totalMoves, (level, moves) => level.totalMoves = moves, min: 1);
        var levelDifficultyDropdown = Bench.Menu(
            Text("Difficulty"), Enum.GetValues<CandyLevelDifficulty>, kind => Names.Of(kind), GetSelectedLevelDifficulty, SetDifficulty);
        var boosterActivationMoveInput =
            Bench.Clamping(Text("FromMove"), () => Level.activeBoostersAt, SetBoosterActivationMove, 0, MaxFigure, width: 56);
        // GridEditView copies the board size only when it is created, so a new one is built
        // whenever the edited level or its size changes. The field for going back to a step shows
        // only while there is something to undo.
        Put(
            Bench.Line(
                new Column(4, Bench.Caption(Text("Moves")), targetLimitInput) { Align = Align.Left },
                new Spacer(width: 2, height: 0),
                Bench.Captioned(Text("Difficulty"), levelDifficultyDropdown)),
            Bench.Live(() => (editor.Edited, Level.boardWidth, Level.boardHeight), () => [new GridEditView(editor)]),
            Bench.Rule(),
            new LevelTargetOperations(editor),
            Bench.Rule(),
            new ColorCandyOperations(editor),
            Bench.Rule(),
            Bench.Heading("Boosters", Text("Boosters"), Bench.Caption(Text("FromMove")), boosterActivationMoveInput),
            new Match3DisabledBoosterArea(editor),
            Bench.Rule(),
            new NewsPanel(editor),
            Bench.Rule(),
            Bench.When(() => editor.Address.File is null, Bench.Stack(new EditorServerLoadPanel(editor), Bench.Rule())),
            new SuperRocketsPanel(editor),
            Bench.Rule(),
            Bench.Setting(
                Text("Stars"), Stepper("Stars", () => Level.rewardStar, (level, stars) => level.rewardStar = stars, min: 0, max: 100)),
            Bench.Setting(Text("NoEffect", ("what", Text("RandomItem"))),
                Stepper("RandomItem", () => Level.randomItem, (level, item) => level.randomItem = item, min: 0)),
            Bench.When(() => editor.Edited.CanUndo, Bench.Setting(Text("BackToStep"), Bench.Number(
                Text("BackToStep"), () => editor.Edited.Steps, editor.Edited.GotoLevelState, 0, int.MaxValue, waitsWhileTyping: true))),
            Bench.Captioned(
                Text("About"), Bench.Text(Text("About"), () => editor.Edited.Draft.Comment.Split('\n')[0], SetAbout, width: 384)),
            Bench.Filling(Bench.Button(Text("WriteStored"), "Folder",
                () => editor.Keep(StoredFile, Encoding.UTF8.GetBytes(LevelWriter.WriteStored(Level))))));
    }

    /// <summary>
    /// The setter gets the level from Change and must write to that one, not to Level.
    /// </summary>
    private Row Stepper(string key, Func<int> get, Action<CandyLevelData, int> set, int min, int max = MaxFigure) =>
        Bench.Stepper(Text(key), get, figure => Change(level => set(level, figure)), min, max);

    /// <summary>
    /// The boosters start before the last move is used up: with 20 moves, typing 25 stores 19. As
    /// the stepper for moves begins at 1, the limit it leaves is at least 0.
    /// </summary>
    private void SetBoosterActivationMove(int move) => Change(level => level.activeBoostersAt = Math.Min(move, level.totalMoves - 1));

    private CandyLevelDifficulty GetSelectedLevelDifficulty() => Manager.Edited.Draft.Difficulty;

    private void SetDifficulty(CandyLevelDifficulty difficulty)
    {
        // With a File in the address, nothing is stored and the user gets a warning instead.
        if (Manager.Address.File is null) Manager.Edited.UpdateCurrentLevel(Manager.Edited.Draft with { Difficulty = difficulty });
        else Manager.Warn(Text("NoDifficulty"));
    }

    private void SetAbout(string line)
    {
        // The field shows only the first line of the comment, so the others are kept and put back
        // behind the new one: a comment of three lines still has three. Splitting an empty comment
        // gives one empty line, so there is always a first line to replace.
        var draft = Manager.Edited.Draft;
        Manager.Edited.UpdateCurrentLevel(draft with { Comment = string.Join('\n', draft.Comment.Split('\n').Skip(1).Prepend(line)) },
            stroke: Bench.Gesture);
    }
}

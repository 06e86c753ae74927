/*
 * Builds the fields that edit one tutorial step, found in the level by its index. The getters read
 * Step again on each call, so the fields show the level as it is now and not a copy taken in the
 * constructor. Each setter goes through Set, which makes the change inside Change and then brings
 * the step's itemType in line with its start square. The fields work with Square and the level
 * stores TutorialPositionData, so positions are converted by SquareOf on the way out and by
 * GetTutorailPositionData on the way in.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>The settings of one step of the lesson. Changes apply to the level at once.</summary>
public sealed class EditorTutorialDataInputGroup : EditorPanel
{
    private readonly int stepIndex;

    /// <summary>
    /// Reading this throws if the level has no step at this index, whereas Set checks for that and
    /// does nothing.
    /// </summary>
    private TutorialBaseData Step => Level.tutorialBaseData[stepIndex];

    public EditorTutorialDataInputGroup(LevelEditorManager editor, int stepIndex) : base(editor)
    {
        this.stepIndex = stepIndex;
        var texts = editor.App.Ui.Texts;
        var m_DataDropdown = Bench.Menu(Text("StepKind"), Enum.GetValues<TutorialType>, kind => Names.Of(kind),
            () => Step.tutorialType, kind => Set(step => step.tutorialType = kind));
        var m_Key = Bench.Text(Text("TextKey"), () => Step.bubbleTranslationKey, key => Set(step => step.bubbleTranslationKey = key), 286);
        var m_Angle = Bench.Number(Text("ArrowAngle"), () => Step.arrowAngle, angle => Set(step => step.arrowAngle = angle), -360, 360);
        var m_HighlightTargets =
            Bench.Tick(Text("LightGoals"), () => Step.highlightTargets, isOn => Set(step => step.highlightTargets = isOn));
        var m_HighlightMoves = Bench.Tick(Text("LightMoves"), () => Step.highlightMoves, isOn => Set(step => step.highlightMoves = isOn));
        var m_AddPosButton = Bench.Tool("Add", Text("AddLit"), AddPos);
        // CustomTutorialWait is edited in tenths, so 1.5 shows as 15 and the highest figure, 600,
        // stores 60. The Turn button adds 90 and wraps at 360: 270 becomes 0, and 315 becomes 45.
        // The cards of the lit squares are built again when their count changes; moving a square
        // only changes what its card reads.
        Put(
            Bench.Heading("Lesson", Text("Step", stepIndex + 1)),
            Bench.Line(Caption("StepKind"), m_DataDropdown),
            Bench.Line(Caption("TextKey"), m_Key),
            Verdict(JudgeText),
            Bench.Rule(),
            // In a level file, the sweet moves from the secondary position to the primary one.
            Position("FromSquare", step => step.secondaryPosition, (step, at) => step.secondaryPosition = at),
            Position("ToSquare", step => step.primaryPosition, MoveTarget),
            Position("Arrow", step => step.arrowPosition, (step, at) => step.arrowPosition = at),
            Position("Bubble", step => step.bubblePosition, (step, at) => step.bubblePosition = at, hasNoEffect: true),
            Bench.Setting(
                Text("ArrowAngle"),
                m_Angle,
                Bench.Tool("Turn", Text("Turn"), () => Set(step => step.arrowAngle = (step.arrowAngle + 90) % 360))),
            Bench.Rule(),
            Bench.Line(m_HighlightTargets, m_HighlightMoves),
            Bench.Tick(Text("CanSkip"), () => Step.skipVisible, isOn => Set(step => step.skipVisible = isOn)),
            Bench.Setting(Text("Wait"), Bench.Number(Text("Wait"),
                () => (int)MathF.Round(Step.CustomTutorialWait * 10), tenths => Set(step => step.CustomTutorialWait = tenths / 10f), 0,
                600)),
            Bench.Rule(),
            Bench.Heading("Eye", Text("LitSquares"), m_AddPosButton),
            Bench.Live(
                () => Step.positions.Count,
                () => [Bench.Grid(Step.positions.Select((_, index) => EditorTutorialPositionDataItem(index)))]));

        (bool, Words) JudgeText()
        {
            // The verdict is good only if the texts hold this key. Line breaks become spaces so
            // that the preview has none.
            var key = $"Tutorial/{Step.bubbleTranslationKey}";
            return texts.Has(key) ? (true, texts[key].ToString().Replace('\n', ' ')) : (false, Names.Missing(key));
        }
    }

    // A position that is not set counts as the square 1,1, as in the game.
    private static Square SquareOf(TutorialPositionData? place) => place is null ? new(1, 1) : new(place.x, place.y);

    private static TutorialPositionData GetTutorailPositionData(Square at) => new() { x = at.SquareCol, y = at.SquareRow };

    // The arrow moves along with the target, unless it was placed elsewhere.
    private static void MoveTarget(TutorialBaseData step, TutorialPositionData at)
    {
        // This comparison has to come before primaryPosition is overwritten. With arrow and target
        // both on 3,4, moving the target to 5,4 takes the arrow along, but an arrow on 2,2 stays.
        // Two unset positions both count as 1,1, so they match as well.
        if (SquareOf(step.arrowPosition) == SquareOf(step.primaryPosition))
        {
            // The arrow gets an object of its own, because with a shared one a change to its x or
            // y would show in both positions.
            var copy = GetTutorailPositionData(SquareOf(at));
            step.arrowPosition = copy;
        }
        step.primaryPosition = at;
    }

    private void AddPos() => Set(step => step.positions.Add(new() { x = 0, y = 0 }));

    private Row Caption(string key) => new(Gap.None, Bench.Caption(Text(key))) { Width = 90, Align = Align.Left };

    private bool Set(Action<TutorialBaseData> change) => Change(level =>
    {
        // The step is looked up in the level that is being changed, and if there is none at this
        // index, nothing happens.
        if (level.tutorialBaseData.ElementAtOrDefault(stepIndex) is not { } step) return;
        // Read before the change, which may replace secondaryPosition.
        var oldStart = SquareOf(step.secondaryPosition);
        change(step);

        // The hand carries the sweet of the square where it starts.
        var newStart = SquareOf(step.secondaryPosition);
        // The itemType stays as it is if the start did not move or if the level has no square
        // there. A drop that DropKinds does not know is stored as None.
        if (newStart != oldStart && level.SquareAt(newStart)?.Drop is { } drop)
            step.itemType = DropKinds.Exists(drop) ? drop : DropItemType.None;
    });

    private Row Position(string key, Func<TutorialBaseData, TutorialPositionData?> get,
        Action<TutorialBaseData, TutorialPositionData> set, bool hasNoEffect = false) =>
        SquareSetting(hasNoEffect ? Text("NoEffect", ("what", Text(key))) : Text(key), () => SquareOf(get(Step)),
            at => Set(step => set(step, GetTutorailPositionData(at))), name: Text(key));

    private Row EditorTutorialPositionDataItem(int index)
    {
        // The index counts from 0, but the name counts from 1.
        var name = Text("Lit", index + 1);
        var card = Bench.Card(
        [
            .. CoordinateFields(name, () => SquareOf(Step.positions[index]),
                at => Set(step => step.positions[index] = GetTutorailPositionData(at)), width: 60),
            Bench.Cross(Text("RemoveKind", ("kind", name)), () => Set(step => step.positions.RemoveAt(index))),
        ]);
        card.FillsWidth = false;
        return card;
    }
}

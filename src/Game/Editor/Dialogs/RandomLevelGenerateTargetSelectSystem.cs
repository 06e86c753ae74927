/*
 * Edits the move count and goals directly in the level data passed to the constructor, so a change
 * is there at once, with no separate step to apply it. The goal cards come from a live section
 * whose key holds the goal list and its types; adding or removing a goal changes that key.
 */
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The moves and the goals of a new level.</summary>
public sealed class RandomLevelGenerateTargetSelectSystem : EditorPanel
{
    private const int MaxGoalAmount = LevelCheck.MaxAmount;

    private readonly CandyLevelData wishes;

    private List<Match3DropTargetItemData> AllTargets => wishes.targetItems;

    public RandomLevelGenerateTargetSelectSystem(LevelEditorManager editor, CandyLevelData wishes) : base(editor)
    {
        this.wishes = wishes;
        var movesField = Bench.Stepper(Text("Moves"), GetTotalMoves, UpdateMoveDataFromUI, 1, LevelCheck.MaxAmount);
        Put(
            Bench.Setting(Text("Moves"), movesField),
            Bench.Setting(Text("Goals"), Bench.Tool("Add", Text("AddGoal"), OpenBigPanel)),
            // The cards are made again whenever the goals change.
            Bench.Live(() => (AllTargets, string.Join(' ', AllTargets.Select(goal => goal.type))),
                () => [Bench.Grid(AllTargets.Select(GenerateTargetItem))]));
    }

    private int GetTotalMoves() => wishes.totalMoves;

    private void UpdateMoveDataFromUI(int moves) => wishes.totalMoves = moves;

    /// <summary>
    /// Passes the types already in the list as taken. A picked type joins the list with an amount
    /// of 8, which its card can then change.
    /// </summary>
    private void OpenBigPanel() => KindPicker.OfGoals(
        Manager, Text("AddGoal"), taken: AllTargets.Select(goal => goal.type),
        goal => AllTargets.Add(new() { type = goal, targetItemAmount = 8 }));

    /// <summary>
    /// Amounts aren't part of the live section's key, so the number field reads its value through a
    /// delegate, and editing it doesn't change the key.
    /// </summary>
    private Node GenerateTargetItem(Match3DropTargetItemData goal)
    {
        var card = Bench.Card(
            Bench.Picture(Match3TargetItemsImages.Of(goal.type), 46),
            Bench.Number(Names.Of(goal.type), () => goal.targetItemAmount, amount => goal.targetItemAmount = amount, 1,
                MaxGoalAmount, 104),
            Bench.Cross(Text("RemoveKind", ("kind", Names.Of(goal.type))), () => AllTargets.Remove(goal)));
        card.FillsWidth = false;
        return card;
    }
}

/*
 * Edits two lists of limits in the level, one for sweets and one for obstacles, with a card for
 * each entry. The pickers add an entry that has only its type, the cards change its three figures,
 * and the cross removes it. Both kinds of card come from GenerateLimitClone, which sees an entry
 * only as an array of three figures, while EditorDropLimitItem and EditorObstacleLimitItem
 * translate between that array and the stored fields. An entry is addressed by its place in the
 * list.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The panel that limits the sweets and obstacles from the spawners' patterns.</summary>
public sealed class LevelLimitOperations : EditorPanel
{
    private const float FieldWidth = 84;

    /// <summary>
    /// The order is binding: a column's index is also the index of its figure in the arrays that
    /// the cards read and write, and index 2 is treated as the chance.
    /// </summary>
    private static readonly string[] Columns = ["Limit/Board", "Limit/Level", "Limit/Chance"];

    private List<DropCandyItemLimitData> AllDropLimits => Level.limitBoardItemData.dropItemLimitsData;

    private List<BoardCandyObstacleItemLimitData> AllObstacleLimits => Level.limitBoardItemData.obstacleItemLimitsData;

    /// <summary>The sweets whose limit has no effect, because they also fall as colours of the level.</summary>
    private IEnumerable<DropItemType> FallingAnyway => AllDropLimits.Select(limit => limit.dropType).Intersect(
        Level.numberOfDrop.dropItemTypes.Where((_, place) => Level.numberOfDrop.dropPosibility[place] > 0));

    /// <summary>
    /// The verdict on sweets that fall anyway shows only while there are some. FallingAnyway
    /// matches dropItemTypes and dropPosibility by place, so a colour that is listed with a weight
    /// of 0 does not count.
    /// </summary>
    public LevelLimitOperations(LevelEditorManager editor) : base(editor) => Put(
        Bench.Heading("Sweets", Names.Of(EditorSection.Sweets), Bench.Tool("Add", Text("LimitSweet"), OpenBigPanelForDropTypes)),
        Bench.When(() => AllDropLimits.Count > 0, Titles()),
        Rows(() => AllDropLimits.Select(limit => limit.dropType), EditorDropLimitItem),
        Bench.When(() => FallingAnyway.Any(), Verdict(
            () => (IsGood: false, Text("LimitFalls", ("kinds", string.Join(", ", FallingAnyway.Select(type => Names.Of(type)))))))),
        Bench.Rule(),
        Bench.Heading(
            "Obstacles", Names.Of(EditorSection.Obstacles), Bench.Tool("Add", Text("LimitObstacle"), OpenBigPanelForObstacleTypes)),
        Bench.When(() => AllObstacleLimits.Count > 0, Titles()),
        Rows(() => AllObstacleLimits.Select(limit => limit.obstacleItemType), EditorObstacleLimitItem),
        Bench.Rule(),
        Bench.Note(Text("LimitsNote")),
        Explained("Limit/Board", "Limit/BoardMeans"),
        Explained("Limit/Level", "Limit/LevelMeans"),
        Explained("Limit/Chance", "Limit/ChanceMeans"));

    /// <summary>
    /// Each edit puts a new entry in the same place, filled from the type of this card and the
    /// three figures.
    /// </summary>
    private Row EditorDropLimitItem(DropItemType type, int place) => GenerateLimitClone(
        Match3ToolData.NewropTypeTool(type), () =>
            [AllDropLimits[place].boardLimit, AllDropLimits[place].levelLimit, AllDropLimits[place].immediateProbability],
        (limits, figures) => limits.dropItemLimitsData[place] = new()
        {
            dropType = type,
            boardLimit = figures[0],
            levelLimit = figures[1],
            immediateProbability = figures[2]
        },
        limits => limits.dropItemLimitsData.RemoveAt(place));

    private Row EditorObstacleLimitItem(ObstacleItemType type, int place) => GenerateLimitClone(
        Match3ToolData.NewObstacleType(type), () => [AllObstacleLimits[place].boardMaxLimit, AllObstacleLimits[place].levelMaxLimit,
            AllObstacleLimits[place].immediateProbabilityItem],
        (limits, figures) => limits.obstacleItemLimitsData[place] = new()
        {
            obstacleItemType = type,
            boardMaxLimit = figures[0],
            levelMaxLimit = figures[1],
            immediateProbabilityItem = figures[2]
        },
        limits => limits.obstacleItemLimitsData.RemoveAt(place));

    /// <summary>
    /// Sweets that already have a limit are not offered, so the picker can't add a second entry for
    /// the same type.
    /// </summary>
    private void OpenBigPanelForDropTypes() => KindPicker.OfDrops(
        Manager, Text("LimitSweet"), DropKinds.Everything.Select(kind => kind.Type).Except(AllDropLimits.Select(limit => limit.dropType)),
        type => Change(level => level.limitBoardItemData.dropItemLimitsData.Add(new() { dropType = type })));

    /// <summary>
    /// Only obstacle types that stand for a family are offered. Existing limits are compared by
    /// family, so a limit on any member keeps its family out of the picker.
    /// </summary>
    private void OpenBigPanelForObstacleTypes() => KindPicker.OfObstacles(
        Manager, Text("LimitObstacle"),
        ObstacleKinds.Everything.Select(kind => kind.Type).Where(EditorSameTypeValidator.Families.Contains)
            .Except(AllObstacleLimits.Select(limit => EditorSameTypeValidator.FamilyOf(limit.obstacleItemType))),
        type => Change(level => level.limitBoardItemData.obstacleItemLimitsData.Add(new() { obstacleItemType = type })));

    /// <summary>
    /// The spacer takes the place of the picture, and the captions are as wide as the number
    /// fields, so that each title stands above its column.
    /// </summary>
    private Row Titles() => Bench.Line(
        [new Spacer(56, 0), .. Columns.Select(key => new Row(0, Bench.Caption(Text(key))) { Width = FieldWidth })]);

    private Row Explained(string title, string meaning) =>
        Bench.Line(new Row(0, Bench.Say(Text(title), Bench.Small)) { Width = 84, Align = Align.Left }, Bench.Caption(Text(meaning)));

    /// <summary>
    /// Here get must return a new array on each call, because UpdateDataFromUI writes into the
    /// result before it hands it to set.
    /// </summary>
    private Row GenerateLimitClone(Match3ToolData kind, Func<int[]> get, Action<Match3BoardItemsLimitData, int[]> set,
        Action<Match3BoardItemsLimitData> remove)
    {
        // Select passes the place of each key as well, which becomes the column in Field.
        var fields = Columns.Select(Field);
        var cross = Bench.Cross(Text("RemoveKind", ("kind", Names.Of(kind))), RemoveThisItem);
        return Bench.Card([Manager.Pictures.Of(kind, 46), .. fields, cross]);

        BenchField Field(string key, int column)
        {
            // A chance is a percentage. In the other columns, -1 stands for no limit.
            var isChance = column == 2;
            return Bench.Number(
                Words.Join(Names.Of(kind), ": ", Text(key)), () => get()[column], figure => UpdateDataFromUI(column, figure),
                min: isChance ? 0 : -1, max: isChance ? 100 : LevelCheck.MaxAmount, FieldWidth);
        }

        void UpdateDataFromUI(int column, int figure)
        {
            // The other two figures are read afresh and written back unchanged. With 5, -1 and 30,
            // typing 8 in the first column stores 8, -1 and 30.
            var figures = get();
            figures[column] = figure;
            Change(level => set(level.limitBoardItemData, figures));
        }

        void RemoveThisItem() => Change(level => remove(level.limitBoardItemData));
    }
}

namespace Dornapel.Game.Levels.Data;

/// <summary>A level's goals as one cell of a designer's spreadsheet, such as "BlueColor-20,SimpleBox-8".</summary>
public sealed record TargetData(int level, string targetData)
{
    public static TargetData Of(int level, IEnumerable<Match3DropTargetItemData> goals) =>
        new(level, string.Join(',', goals.Select(goal => new DropTargetDataString($"{goal.type}", goal.targetItemAmount))));
}

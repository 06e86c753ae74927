using System.Text;
using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Levels;

/// <summary>Checks whether a level supplies enough for every goal, and says what is missing.</summary>
public static class EditorTargetValidationService
{
    public static TargetValidationResult ValidateTargets(CandyLevelData level)
    {
        var message = new StringBuilder();
        for (var i = 0; i < level.targetItems.Count; i++)
        {
            var check = ValidateTarget(level.targetItems[i].type, AmountWithEarlierGoals(i, level.targetItems), level);
            if (!check.Result) message.Append($"Target{i + 1}: {check.Message}");
        }
        for (var i = 0; i < level.candyCollectorBlockData.Count; i++)
        {
            var collector = level.candyCollectorBlockData[i];
            var check = ValidateTarget(collector.targetType, collector.amount, level);
            if (!check.Result) message.Append($"Pinboard{i + 1}: {check.Message}");
        }
        foreach (var portal in level.candyPortalData)
            if (portal.inX == -1 || portal.inY == -1 || portal.outX == -1 || portal.outY == -1)
                message.Append($"Portals: {portal.inX},{portal.inY} {portal.outX},{portal.outY} ");
        foreach (var number in FindUnequalAreas(level)) message.Append($"\nCheck area {number}");
        return new(message.Length == 0, message.ToString());
    }

    public static TargetValidationResult ValidateTarget(Match3TargetItemEnum type, int amount, CandyLevelData level)
    {
        var missing = amount - EditorTargetCounterSystem.GetTotalTargetCount(type, level);
        return missing > 0 ? new(false, $"{missing} {type} missing.\n") : new(true, "");
    }

    /// <summary>How many more items a goal asks for than the level supplies.</summary>
    public static int FindMissing(int place, CandyLevelData level) =>
        AmountWithEarlierGoals(place, level.targetItems)
        - EditorTargetCounterSystem.GetTotalTargetCount(level.targetItems[place].type, level);

    /// <summary>The numbers of the areas whose size differs from that of area 1.</summary>
    public static IEnumerable<int> FindUnequalAreas(CandyLevelData level)
    {
        var areas = level.FindAreasInOrder();
        return areas.Index().Where(area => SizeOf(area.Item) != SizeOf(areas[0])).Select(area => area.Index + 1);
    }

    /// <summary>The total amount of a goal and of all earlier goals that count the same items.</summary>
    public static int AmountWithEarlierGoals(int place, List<Match3DropTargetItemData> goals)
    {
        var type = goals[place].type;
        var earlierGoals = goals.Take(place).Where(earlier =>
            Match3MyTargetItemManager.Takes(earlier.type, type) || Match3MyTargetItemManager.Takes(type, earlier.type));
        return goals[place].targetItemAmount + earlierGoals.Sum(earlier => earlier.targetItemAmount);
    }

    private static (int Width, int Height) SizeOf(MultiBoardBaseData area) => (area.endX - area.startX, area.endY - area.startY);
}

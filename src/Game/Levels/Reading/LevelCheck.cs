/*
 * Examines a whole level and returns its faults as readable lines; the list is empty if none were
 * found. A fault doesn't end the search, so a designer sees many at once. FindFaults checks the
 * plain figures and the falling colours first, then everything that has a place on the board. For
 * that, CheckPlaces builds a lookup of squares by column and row, on which the checks of portals,
 * blocks, belts and lessons depend. The blocks themselves are left to BlockCheck, which shares
 * IsUnknown and the size limits.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Levels;

/// <summary>Finds everything that would keep a level from being played.</summary>
public static class LevelCheck
{
    public const int MinBoardSize = 3;

    /// <summary>Enough for a board of five areas side by side. The limit keeps a typing error from filling the memory.</summary>
    public const int MaxBoardSize = 50;

    /// <summary>The highest number of moves, and the highest amount of anything else that a level asks for.</summary>
    public const int MaxAmount = 9999;

    public static IReadOnlyList<string> FindFaults(CandyLevelData level)
    {
        var faults = new List<string>();
        CheckFigures(level, faults);
        CheckColours(level.numberOfDrop, faults);
        // Places are judged against the width and height, so they wait for a possible size: a
        // board of 2 x 9 gets one fault about its size and none about its squares. The limit also
        // keeps width times height in CheckPlaces at 2500 or less.
        if (IsSize(level.boardWidth) && IsSize(level.boardHeight)) CheckPlaces(level, faults);
        else faults.Add(
            $"the board has {level.boardWidth} columns and {level.boardHeight} rows. {MinBoardSize} to {MaxBoardSize} are possible.");
        return faults;
    }

    private static bool IsSize(int length) => length is >= MinBoardSize and <= MaxBoardSize;

    private static void CheckFigures(CandyLevelData level, List<string> faults)
    {
        if (level.totalMoves is < 1 or > MaxAmount) faults.Add($"moves: {level.totalMoves} is not possible. Write 1 to {MaxAmount}.");
        if (level.rewardStar is < 0 or > 100) faults.Add($"rewardStar: {level.rewardStar} stars are not possible. Write 0 to 100.");
        if (level.activeBoostersAt < 0) faults.Add("activeBoostersAt: the number of moves can't be negative. Write 0 or more.");
        // Grouped by type, so that a goal listed three times gives one fault with the count 3, and
        // wrong amounts are reported once for the type.
        foreach (var goals in level.targetItems.GroupBy(goal => goal.type))
        {
            if (!Enum.IsDefined(goals.Key)) faults.Add($"goals: there is no goal {(int)goals.Key}.");
            if (goals.Key == Match3TargetItemEnum.BigPenguin) faults.Add("goals: a BigPenguin never leaves. Ask for something else.");
            if (goals.Count() > 1) faults.Add($"goals: {goals.Key} is listed {goals.Count()} times. Make it one goal.");
            if (goals.Any(goal => goal.targetItemAmount is < 1 or > MaxAmount))
                faults.Add($"goals: {goals.Key} needs an amount from 1 to {MaxAmount}.");
        }
        foreach (var limit in level.limitBoardItemData.dropItemLimitsData.Where(limit => !Enum.IsDefined(limit.dropType)))
            faults.Add($"dropItemLimitsData: there is no drop {(int)limit.dropType}.");
        foreach (var limit in level.limitBoardItemData.obstacleItemLimitsData.Where(limit => !Enum.IsDefined(limit.obstacleItemType)))
            faults.Add($"obstacleItemLimitsData: there is no obstacle {(int)limit.obstacleItemType}.");
        foreach (var limit in level.limitBoardItemData.obstacleItemLimitsData)
            if (limit.immediateProbabilityItem > 0 && !CanFall(limit.obstacleItemType))
                faults.Add($"obstacleItemLimitsData: a {limit.obstacleItemType} can't fall, so it has no immediateProbabilityItem.");
        foreach (var booster in level.disabledBoosterTypes.Where(booster => !Enum.IsDefined(booster)))
            faults.Add($"disabledBoosterTypes: there is no booster {(int)booster}.");
    }

    private static void CheckColours(DropCandyItemSet colours, List<string> faults)
    {
        var weights = colours.dropPosibility;
        // Unequal lengths don't stop the checks below, since none of them pairs a drop with its
        // weight by index.
        if (colours.dropItemTypes.Count != weights.Count) faults.Add("numberOfDrop: each drop needs one weight.");
        foreach (var type in colours.dropItemTypes.Where(type => !DropKinds.Exists(type))) faults.Add($"numberOfDrop: {type} can't fall.");
        if (colours.dropItemTypes.Distinct().Count() < colours.dropItemTypes.Count) faults.Add("numberOfDrop: a drop is listed twice.");
        // Weights are counted only if all are possible. 5, 0, 0 leaves one falling colour and is
        // refused; 5, 1, 0 passes. An empty list passes the first test, but its count of 0 fails
        // the second.
        if (!weights.TrueForAll(IsPossible))
            faults.Add("numberOfDrop: a weight is a number from 0 to a million.");
        else if (weights.Count(weight => weight > 0) < 2)
            faults.Add("numberOfDrop: one colour alone would match for ever. Let two or more fall.");

        // NaN fails this pattern too, so it is reported like a negative weight.
        static bool IsPossible(float weight) => weight is >= 0 and < 1e6f;
    }

    private static void CheckPlaces(CandyLevelData level, List<string> faults)
    {
        // Holds the first square listed for each place. Squares off the board and repeats stay
        // out, and their content isn't checked.
        var squares = new Dictionary<(int X, int Y), MyBoardItemSquareData>();
        foreach (var square in level.squaresItem)
        {
            if (!IsOnBoard(square.x, square.y)) faults.Add($"[{square.x},{square.y}]: the square lies outside the board.");
            else if (!squares.TryAdd((square.x, square.y), square)) faults.Add($"[{square.x},{square.y}]: the square is listed twice.");
            else CheckSquare(square, faults);
        }
        // Can't be negative, as the keys are unique and on the board. A 9 x 9 board with 80
        // accepted squares gives 81 - 80 = 1.
        var missing = level.boardWidth * level.boardHeight - squares.Count;
        if (missing > 0) faults.Add($"squaresItem: {missing} squares are missing. Holes are squares too, of the type None.");
        // Asked only when no square is missing, since a missing one might be the one to play on.
        if (missing == 0 && !level.squaresItem.Exists(square => square.squareType == SquareEnum.Base))
            faults.Add("The board has only holes.");

        var hasExit = level.squaresItem.Exists(square => square is { exitPoint: true, squareType: SquareEnum.Base });
        foreach (var goal in level.targetItems.Where(goal => !hasExit && NeedsExit(goal.type)))
            faults.Add($"goals: {goal.type} leave the board at an exit, and there is none. Make a square an exitPoint.");

        foreach (var portal in level.candyPortalData)
        {
            ExpectSquare(portal.inX, portal.inY, "the entrance of a portal");
            ExpectSquare(portal.outX, portal.outY, "the exit of a portal");
            if ((portal.inX, portal.inY) == (portal.outX, portal.outY))
                faults.Add($"[{portal.inX},{portal.inY}]: the portal leads to itself.");
            // Rows count upwards. With 9 rows, an exit in row 8 looks for row 9, finds nothing and
            // passes. An exit in row 4 fails if row 5 has a Base square, and passes if it is a
            // hole.
            if (HasSquare(portal.outX, portal.outY + 1))
                faults.Add($"[{portal.outX},{portal.outY}]: a portal ends where things can fall in: "
                    + "under a hole or at the upper edge. This one has a square above it.");
        }
        // Entrances and exits are compared separately, so one portal may end where another begins.
        ExpectOnce(level.candyPortalData.Select(portal => (portal.inX, portal.inY)), "portals begin");
        ExpectOnce(level.candyPortalData.Select(portal => (portal.outX, portal.outY)), "portals end");

        BlockCheck.FindFaults(level, pos => HasSquare(pos.SquareCol, pos.SquareRow), faults);
        foreach (var portal in level.transporterObstaclePortals) ExpectSquare(portal.x, portal.y, "the portal of a belt");

        foreach (var (number, step) in level.tutorialBaseData.Index())
        {
            if (step.tutorialType == TutorialType.None) faults.Add($"lesson: step {number + 1} has no kind.");
            else if (!Enum.IsDefined(step.tutorialType)) faults.Add($"lesson: there is no kind {(int)step.tutorialType} of step.");
            foreach (var place in step.FindNeededSquares()) ExpectSquare(place.x, place.y, "a step of the lesson");
        }

        foreach (var area in level.multiBoardBase)
        {
            // Both corners belong to the area, so equal corners make an area of one square. They
            // must be in order, unlike the corners of a collector, which BlockSquares sorts.
            var isPossible = IsOnBoard(area.startX, area.startY) && IsOnBoard(area.endX, area.endY)
                && area.startX <= area.endX && area.startY <= area.endY;
            if (!isPossible)
            {
                faults.Add(
                    $"multiBoardBase {area.index}: an area goes from its bottom left square to its top right one, both on the board.");
            }
        }

        bool IsOnBoard(int x, int y) => x >= 0 && x < level.boardWidth && y >= 0 && y < level.boardHeight;

        // False for a hole and for a place off the board alike, so callers needn't test the bounds
        // first.
        bool HasSquare(int x, int y) => squares.TryGetValue((x, y), out var square) && square.squareType == SquareEnum.Base;

        void ExpectSquare(int x, int y, string what)
        {
            if (!HasSquare(x, y)) faults.Add($"[{x},{y}]: {what} needs a square. There is none here.");
        }

        void ExpectOnce(IEnumerable<(int X, int Y)> places, string what)
        {
            foreach (var place in places.GroupBy(place => place).Where(place => place.Count() > 1))
                faults.Add($"[{place.Key.X},{place.Key.Y}]: {place.Count()} {what} here. Only one can.");
        }
    }

    /// <summary>
    /// A goal needs an exit as soon as one kind that leaves at an exit counts towards it, even if
    /// other kinds count too.
    /// </summary>
    private static bool NeedsExit(Match3TargetItemEnum goal) =>
        DropKinds.Everything.Any(kind => kind.LeavesAtExit && Match3MyTargetItemManager.Takes(goal, kind.Goal));

    private static void CheckSquare(MyBoardItemSquareData square, List<string> faults)
    {
        if (!Enum.IsDefined(square.squareType)) Report($"there is no square of the type {(int)square.squareType}.");
        if (square.dropItemData is { } drop && !Enum.IsDefined(drop.dropType)) Report($"there is no drop {(int)drop.dropType}.");
        foreach (var obstacle in square.obstaclesItemData)
            if (!Enum.IsDefined(obstacle.obstacleType)) Report($"there is no obstacle {(int)obstacle.obstacleType}.");
        // Stored levels may contain a -1, which counts as 0.
        if (square.rotationValue is < -1 or > 3) Report("rotationValue counts quarter turns, from 0 to 3.");
        // Anything added below this return is skipped for squares without a spawner, so checks of
        // the square itself belong above it.
        if (square.spawnPattern is not { } pattern) return;
        if (!Enum.IsDefined(pattern.CandyPatterntype)) Report($"there is no order {(int)pattern.CandyPatterntype} for a spawner.");
        // The IsDefined test leaves unknown numbers to the message below. A spawner gets one of
        // the two messages at most, and only its first immovable obstacle is named.
        if (pattern.patternItems.Find(item => Enum.IsDefined(item.obstacleItemType) && !CanFall(item.obstacleItemType)) is { } immovable)
            Report($"the spawner makes {immovable.obstacleItemType}, which can't fall.");
        else if (pattern.patternItems.Exists(IsUnknown)) Report("the spawner makes something that does not exist.");

        void Report(string fault) => faults.Add($"[{square.x},{square.y}]: {fault}");
    }

    /// <summary>
    /// BlockCheck uses this for the things that blocks make. None is accepted for the drop and for
    /// the obstacle, so an item may hold just one of them. RandomDropColor passes without a look at
    /// DropKinds, and the placeholder is refused even if ObstacleKinds has it.
    /// </summary>
    internal static bool IsUnknown(SpawnPatternItemData item)
    {
        var isDropKnown = item.dropItemType is DropItemType.None or DropItemType.RandomDropColor || DropKinds.Exists(item.dropItemType);
        var isObstacleKnown = item.obstacleItemType == ObstacleItemType.None
            || (ObstacleKinds.Exists(item.obstacleItemType) && item.obstacleItemType != ObstacleItemType.ItemBlockPlaceholderEnum);
        return !isDropKnown || !isObstacleKnown;
    }

    /// <summary>
    /// None counts as able to fall. Otherwise a spawner's item that holds only a drop would be
    /// reported as an immovable obstacle.
    /// </summary>
    private static bool CanFall(ObstacleItemType type) =>
        type == ObstacleItemType.None || (ObstacleKinds.Exists(type) && ObstacleKinds.Get(type).IsMovableObstacle);
}

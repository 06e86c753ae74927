/*
 * Turns a stored level into the live board of one play, in separate steps. CreateCandyModel comes
 * first and returns the Level that the other public steps fill; each of them takes the same data
 * again and finds the live squares by position. EnsureGoodStart works on the sweets that
 * CreateDrops placed, so it has to run after it. Random sweets are placed area by area through
 * ForEachArea, which moves the board's ActiveArea along and leaves it on the first area.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Levels;

/// <summary>Builds the board of one play from a level's record.</summary>
public static class CandyLevelModelFactory
{
    /// <summary>The maximum number of times that an area's random sweets are replaced to get a good start.</summary>
    private const int MaxReplacements = 50;

    /// <summary>Creates a level with its squares, colours, limits and portals, but with nothing on the squares.</summary>
    public static Level CreateCandyModel(
        CandyLevelData data, ulong seed, LevelDifficultyAdjustment difficulty, Clock clock, ClipLibrary clips, Log log)
    {
        // The spawn patterns and the level share this one Dice, so a draw by either changes what
        // the other gets next.
        var dice = new Dice(seed);
        // Zip pairs types and weights by position and stops at the shorter list: with five types
        // and four weights, the fifth type is left out.
        var colours = new DropCandyItemSetModel(
            data.numberOfDrop.dropItemTypes.Zip(data.numberOfDrop.dropPosibility, (type, weight) => (type, (double)weight)));
        if (difficulty.isEasyMode)
        {
            // Easy mode is tested first, so it wins if both flags are set.
            colours.EasyModeAdjust(FindNeededColours(data));
        }
        else if (difficulty.isHardMode)
        {
            // The adjustment reports whether it made the level harder, and that answer replaces
            // the requested flag. The level's Difficulty then tells what happened, not what was
            // asked for.
            var isHarder = colours.HardModeAdjust(FindNeededColours(data), difficulty.hardnessFactor);
            difficulty = difficulty with { isHardMode = isHarder };
        }

        // Areas get the numbers 1, 2, 3 by their place in the order of play, whatever index is
        // stored: stored indexes 2, 5 and 9 become 1, 2 and 3.
        var areas = data.FindAreasInOrder().Select((area, index) =>
            new MultiBoardBaseModel(index + 1, new(area.startX, area.startY), new(area.endX, area.endY), area.isSeparated));
        // This query is lazy: the squares come into being when it is enumerated, and a second
        // enumeration would build different square objects with new patterns.
        var squares = data.squaresItem.Select(square => CreateSquare(square, dice, clock));
        var board = new MyBoardManager(data.boardWidth, data.boardHeight, squares, [.. areas], clock);

        var level = new Level(board, colours, clock, dice, clips, log) { Difficulty = difficulty };
        CreateLimitModel(level, data.limitBoardItemData);
        foreach (var portal in data.candyPortalData)
            level.Portals.CreatePortal(new(new(portal.inX, portal.inY), new(portal.outX, portal.outY)));
        return level;
    }

    /// <summary>Creates first the drops that the level gives, and then the random ones, so that no random drop completes a match.</summary>
    public static void CreateDrops(Level level, CandyLevelData data)
    {
        // IsFilled has to be tested before IsRandom, which reads dropItemData without a null
        // check. A type that DropKinds doesn't know leaves its square without a drop here.
        foreach (var square in data.squaresItem)
            if (IsFilled(square) && !IsRandom(square) && DropKinds.Exists(square.dropItemData!.dropType))
                level.Drops.CreateDropCandy(SquareOf(level, square), square.dropItemData.dropType, isStable: true);
        // The list covers the whole board. Fill picks out the squares of the active area on each
        // turn.
        var randomSquares = FindRandomSquares(level, data);
        ForEachArea(level, () => Fill(level, randomSquares));
    }

    public static void CreateObstaclesModel(Level level, CandyLevelData data)
    {
        // Obstacles are created in the order in which the square lists them, so the first one
        // listed is on the square before the next.
        foreach (var square in data.squaresItem)
            if (square.squareType == SquareEnum.Base)
                foreach (var obstacle in square.obstaclesItemData)
                    level.Obstacles.CreateObstacleItem(SquareOf(level, square), obstacle.obstacleType);
    }

    /// <summary>Replaces the random sweets until the player has a move and nothing matches by itself.</summary>
    public static void EnsureGoodStart(Level level, CandyLevelData data)
    {
        var randomSquares = FindRandomSquares(level, data);
        // Without random sweets there is nothing to replace, so a board of given drops stays as
        // designed.
        if (randomSquares.Count == 0) return;
        ForEachArea(level, () =>
        {
            // The count starts again for each area. A good start ends the loop before any
            // replacement, and after 50 rounds the last filling stays as it is.
            for (var i = 0; i < MaxReplacements && !IsGoodStart(level); i++)
            {
                // The area is emptied completely before it is refilled, so no new sweet is chosen
                // next to an old one that is about to go.
                foreach (var square in randomSquares)
                    if (level.Board.IsActive(square)) level.Drops.Take(square);
                Fill(level, randomSquares);
            }
        });
    }

    private static void CreateLimitModel(Level level, Match3BoardItemsLimitData limits)
    {
        foreach (var limit in limits.dropItemLimitsData)
        {
            var rule = new Match3BoardItemLimitAmounts(limit.boardLimit, limit.levelLimit, limit.immediateProbability);
            // SetLimit returns false when the type already has a limit, which leads to the
            // warning.
            var isFirstLimit = level.Limits.Drops.SetLimit(limit.dropType, rule);
            if (!isFirstLimit) Warn(limit.dropType);
        }
        foreach (var limit in limits.obstacleItemLimitsData)
        {
            // Limits are kept by family, so two entries with different obstacles of one family
            // count as a repeat, and the second one is reported.
            var family = ObstacleKinds.FamilyOf(limit.obstacleItemType);
            var rule = new Match3BoardItemLimitAmounts(limit.boardMaxLimit, limit.levelMaxLimit, limit.immediateProbabilityItem);
            var isFirstLimit = level.Limits.Obstacles.SetLimit(family, rule);
            if (!isFirstLimit) Warn(limit.obstacleItemType);
        }

        void Warn(Enum kind) => level.Log.Warn($"The level limits {kind} twice: the first limit holds.");
    }

    private static List<MyBoardItemSquareModel> FindRandomSquares(Level level, CandyLevelData data) =>
        [.. data.squaresItem.Where(square => IsFilled(square) && IsRandom(square)).Select(square => SquareOf(level, square))];

    /// <summary>Puts a random sweet on those of the squares that are in the active area.</summary>
    private static void Fill(Level level, List<MyBoardItemSquareModel> squares)
    {
        foreach (var square in squares)
            if (level.Board.IsActive(square)) level.Drops.CreateDropCandy(square, DropItemType.RandomDropColor, isStable: true);
    }

    // Matches are only looked for in the active area, so each area becomes active in turn.
    private static void ForEachArea(Level level, Action act)
    {
        foreach (var area in level.Board.BoardBaseAreas)
        {
            level.Board.ActiveArea = area;
            act();
        }
        // Later code starts from the first area again. This needs a board with at least one area.
        level.Board.ActiveArea = level.Board.BoardBaseAreas[0];
    }

    /// <summary>
    /// Both conditions must hold: a move is left, and no square is part of a finished match.
    /// </summary>
    private static bool IsGoodStart(Level level) =>
        level.Search.IsAnyPosibilityMovesLeft && !level.Board.Any(square => level.Matches.FindFittedTemplate(square.Pos) is not null);

    private static bool IsFilled(MyBoardItemSquareData square) => square is { squareType: SquareEnum.Base, dropItemData: not null };

    private static bool IsRandom(MyBoardItemSquareData square) => square.dropItemData!.dropType == DropItemType.RandomDropColor;

    private static MyBoardItemSquareModel SquareOf(Level level, MyBoardItemSquareData square) => level.Board[square.x, square.y];

    private static MyBoardItemSquareModel CreateSquare(MyBoardItemSquareData data, Dice dice, Clock clock)
    {
        var pos = new MyBoardItemSquarePosition(data.x, data.y);
        // Anything but a base square keeps only its position; its stored spawn, exit and other
        // settings are ignored.
        if (data.squareType != SquareEnum.Base) return new(pos, clock);
        // A pattern is built only for a spawner that has one stored, otherwise it is null. A
        // negative rotation becomes 0, so -1 gives 0 while 2 stays 2.
        return new(pos, clock)
        {
            Type = SquareEnum.Base,
            IsSpawnZone = data.spawn,
            SpawnPatternType = data.spawn && data.spawnPattern is { } pattern ? CreatePattern(pattern, dice) : null,
            IsExitZone = data.exitPoint,
            DisableShuffle = data.disableShuffle,
            DisableYellowJellySpread = data.disableYellowJellySpread,
            DisableCreamMachine = data.disableCreamMachine,
            DisableLadybug = data.disableLadybug,
            IsBalloonSpawnPoint = data.balloonSpawnPoint,
            RotationValue = Math.Max(0, data.rotationValue),
        };
    }

    /// <summary>Creates the pattern of a spawner, or of a block that makes things, for one play.</summary>
    public static CandySpawnPatternModel CreatePattern(CandySpawnPatternTypeData data, Dice dice) =>
        new(data.CandyPatterntype, data.patternItems.Select(item => new CandySpawnPatternItem
        {
            DropItemType = item.dropItemType,
            ObstacleItemType = item.obstacleItemType,
        }), dice)
        {
            IsImmediateSpawnAvailable = data.isImmediateSpawnAvailable,
            IsGenerator = data.isGenerator,
        };

    /// <summary>
    /// The cast relies on colours having the same numbers in both enums. A goal whose number is no
    /// colour gives None, which FindNeededColours filters out.
    /// </summary>
    private static DropItemType GetDropTypeOfTargetItemType(Match3TargetItemEnum goal) =>
        ((DropItemType)goal).CheckColorAt() ? (DropItemType)goal : DropItemType.None;

    // Goals, jam cups and collectors need these colours, so the difficulty doesn't change their weights.
    private static HashSet<DropItemType> FindNeededColours(CandyLevelData data)
    {
        var goals = data.targetItems.Select(goal => goal.type).Concat(data.candyCollectorBlockData.Select(block => block.targetType));
        var jamCups = data.squareGroupBlocks.Where(block => block.SquareGroupBlockType == SquareGroupBlockType.JamCupsBlock);
        // Being a set, it holds a colour once even if a goal, a collector and a jam cup all ask
        // for it. Cup colours are drop types already and need no conversion.
        return
        [
            .. goals.Select(GetDropTypeOfTargetItemType).Where(colour => colour != DropItemType.None),
            .. jamCups.SelectMany(block => block.dropTypes),
        ];
    }
}

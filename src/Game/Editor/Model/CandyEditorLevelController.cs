using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Chance;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>Creates levels to start from. They can be played as they are.</summary>
public static class CandyEditorLevelController
{
    public static CandyLevelData NewLevel(int width, int height)
    {
        var board = new CandyBoard(new()
        {
            numberOfDrop = DropCandyItemSet.DefaultSet(),
            totalMoves = 15,
            targetItems = [new() { type = Match3TargetItemEnum.BlueColor, targetItemAmount = 15 }],
        });
        board.OnLevelChange_WidthAndHeight(width, height);
        return board.Level;
    }

    /// <summary>Creates a symmetrical board with holes, and the obstacles that the goals ask for.</summary>
    /// <param name="template">Gives the size, the moves, the goals, the colours and the limits.</param>
    public static CandyLevelData NewRandom(CandyLevelData template, Dice dice)
    {
        var level = LevelCopies.Of(template);
        var generator = new CandyTestLevelGenerator(dice);
        level.squaresItem = [.. generator.GenerateRandomLevelData(template.boardWidth, template.boardHeight).squaresItem
            .OrderBy(square => (square.y, square.x))];
        var board = new CandyBoard(level);
        var emptyLevel = new CandyLevelData();
        board.AddMissingSpawners(before: emptyLevel);

        // The left half is enough, because each obstacle gets a mirrored twin.
        var free = level.BaseSquares.Where(square => !square.spawn && square.x * 2 < level.boardWidth).ToList();
        dice.Shuffle(free);

        // Low squares come first, and those of a chessboard pattern before their neighbours, so that sweets can still get past.
        var places = new Queue<Square>(free.Select(square => square.Pos).OrderBy(at =>
        {
            var isInPattern = GenerateStructuredBackgroundShape(at, dice);
            return at.SquareRow / 3 + (isInPattern ? 0 : 2);
        }));

        // First, a third of the obstacles for the goals is placed. The generator adds more of the same kinds, and then the missing ones
        // follow.
        PlacePairs(divisor: 3);
        generator.GenerateObstacleData(level.squaresItem.FindAll(square => !square.spawn));
        foreach (var covered in level.BaseSquares.Where(square => square.HasClosedObstacle)) covered.Drop = DropItemType.None;
        PlacePairs(divisor: 1);
        return level;

        void PlacePairs(int divisor)
        {
            foreach (var goal in level.targetItems)
            {
                var type = EditorSameTypeValidator.Families.Select(family => family.Key)
                    .FirstOrDefault(family => family.GetTargetTypeForObstacle() == goal.type);
                if (type == ObstacleItemType.None) continue;
                while (!HasEnough(goal.type, goal.targetItemAmount / divisor) && places.TryDequeue(out var at))
                {
                    board.GenerateObstacleItem(at, type);
                    board.GenerateObstacleItem(at with { SquareCol = level.boardWidth - 1 - at.SquareCol }, type);
                }
            }
        }

        bool HasEnough(Match3TargetItemEnum type, int amount) =>
            EditorTargetValidationService.ValidateTarget(type, amount, level).Result;
    }

    /// <summary>Whether the square belongs to a chessboard pattern, in which one square in ten is inverted.</summary>
    private static bool GenerateStructuredBackgroundShape(Square at, Dice dice)
    {
        var isInChessboard = (at.SquareCol + at.SquareRow) % 2 == 0;
        var isInverted = dice.Next() < 0.1;
        return isInChessboard != isInverted;
    }
}

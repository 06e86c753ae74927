using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>The blocks of a play, and the squares that they cover.</summary>
public sealed partial class SquareGroupBlockManager(Level level)
{
    /// <summary>The blocks, in the order in which they were put on the board.</summary>
    public IReadOnlyList<SquareGroupBlockModel> All => blocks;

    private readonly List<SquareGroupBlockModel> blocks = [];
    private readonly Dictionary<MyBoardItemSquarePosition, SquareGroupBlockModel> squareGroupBlockModels = [];

    /// <summary>Puts a block on the board. Returns false and changes nothing if a square is off the board or already covered.</summary>
    public bool Add(SquareGroupBlockModel block)
    {
        var hasRoom = block.TemplatePositions.All(pos =>
            level.Board.Contains(pos) && level.Board[pos].IsBase && !squareGroupBlockModels.ContainsKey(pos));
        if (!hasRoom)
        {
            level.Log.Warn($"{block.Type} at {block.MainPosition} lies on another block or off the board: it is left out.");
            return false;
        }
        blocks.Add(block);
        foreach (var pos in block.TemplatePositions)
        {
            squareGroupBlockModels.Add(pos, block);
            level.Obstacles.CreateObstacleItemModel(level.Board[pos], ObstacleItemType.ItemBlockPlaceholderEnum);
        }
        return true;
    }

    public SquareGroupBlockModel? GetSquareGroupBlock(MyBoardItemSquarePosition pos) => squareGroupBlockModels.GetValueOrDefault(pos);

    public TriggeredCandyResultEnum DecreaseSquareGroupBlockDurability(Hit hit)
    {
        if (GetSquareGroupBlock(hit.Pos) is not { } block) return TriggeredCandyResultEnum.Pass;
        if (!block.CheckTriggerSource(hit)) return TriggeredCandyResultEnum.Deny;
        var now = level.Clock.Now;
        // Hits in quick succession count only once, except for the threads of a rainbow.
        if (hit.Source != TriggeredSourceType.MultiColorBoosterImpect)
        {
            if (now - block.LastHitTime < block.Kind.TriggerDelay) return TriggeredCandyResultEnum.Deny;
            block.LastHitTime = now;
        }
        block.Durability--;
        if (block.Durability == 0) Destroy(block, hit);
        else block.AnimateDecrease(hit);
        return block.AnswerToHit;
    }

    /// <summary>Takes a square away from a block that gets shorter.</summary>
    public void RemoveSquareGroupBlockModelFromMainBlock(MyBoardItemSquarePosition pos)
    {
        if (!squareGroupBlockModels.Remove(pos, out var block)) return;
        level.Containers.RemoveContainerAt(level.Board[pos]);
        if (!squareGroupBlockModels.ContainsValue(block)) blocks.Remove(block);
        level.Gravity.FindSquareGravity(level.Board[pos]);
    }

    private void Destroy(SquareGroupBlockModel block, Hit hit)
    {
        var squares = block.TemplatePositions;
        var hold = level.Board.LockSquares(squares, "BlockRemove");
        blocks.Remove(block);
        foreach (var pos in squares)
        {
            squareGroupBlockModels.Remove(pos);
            level.Obstacles.Take(level.Board[pos], level.Board[pos].PriorObstacle!);
        }
        block.AnimateDestroy(hit, () =>
        {
            hold.Dispose();
            foreach (var pos in squares) level.Matches.CheckLocalMatch(pos);
            level.Gravity.FindSquareGravities(squares);
        });
    }
}

using Dornapel.Game.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Engine;

/// <summary>Applies every hit on the board: to the block over a square first, then to its top obstacle, then to the ice below.</summary>
public sealed class TriggeringCandyHelpers(Level level)
{
    private static readonly MyBoardItemSquarePosition[] Around = [Left, Up, Right, Down];

    public void TriggerEvent(Hit hit)
    {
        if (!level.Board.ValidatePosition(hit.Pos)) return;
        if (level.Blocks.DecreaseSquareGroupBlockDurability(hit) != TriggeredCandyResultEnum.Pass) return;
        if (level.Obstacles.DecreaseObstacleDurability(hit) != TriggeredCandyResultEnum.Pass) return;
        level.HiddenPieces?.DecreaseIceDurability(hit);
    }

    /// <summary>Whether a mallet would have any effect here now. Something that was just hit takes no other hit yet.</summary>
    public bool IsReady(MyBoardItemSquarePosition pos)
    {
        if (level.Blocks.GetSquareGroupBlock(pos) is { } block) return block.IsReady(pos);
        var obstacle = level.Board[pos].PriorObstacle ?? level.HiddenPieces?.GetIceObstacle(pos);
        return obstacle is null || obstacle.IsReady(level.Clock.Now);
    }

    /// <summary>Hits the four neighbours. Hits by neighbouring sweets stop at ropes.</summary>
    public void TriggerAroundEvent(Hit hit)
    {
        var stopsAtRopes = hit.IsFrom(HitSources.Neighbor | HitSources.DropDestroy);
        foreach (var side in Around)
            if (!stopsAtRopes || !level.Board.IsRopeBetween(hit.Pos, hit.Pos + side))
                TriggerEvent(hit with { Pos = hit.Pos + side });
    }
}

using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class BoardAnimationTrackMaster
{
    public int GetAssignedAnimaitonCount() => raisedAnimations.Count;

    /// <summary>The most that ever moved at once in this play.</summary>
    public int GetMaxCount() => maxCounter;

    /// <summary>Waits no longer for those whose name has that word.</summary>
    public void ClearAgginmentsFor(string word)
    {
        foreach (var hold in Current.Where(hold => hold.Owner.Contains(word)).ToList()) hold.Release();
    }

    public void ClearBalloonDestroyAsignments() => ClearAgginmentsFor("Balloon");
}

public sealed partial class BoardCandyObstacleItemHandler
{
    /// <summary>The top one of a square.</summary>
    public BoardCandyObstacleItemModel? GetPriorObstacleItem(MyBoardItemSquarePosition pos) => level.Board[pos].PriorObstacle;
}

public sealed partial class SquareGroupBlockManager
{
    public IEnumerable<SquareGroupBlockModel> GetSquareGroupBlocks(SquareGroupBlockType type) => blocks.Where(block => block.Type == type);
}

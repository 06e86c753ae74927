using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class BoardAnimationTrackMaster
{
    public int GetAssignedAnimaitonCount() => raisedAnimations.Count;

    /// <summary>The largest number of holds at any one time in this play.</summary>
    public int GetMaxCount() => maxCounter;

    /// <summary>Releases every hold whose owner contains the word.</summary>
    public void ClearAgginmentsFor(string word)
    {
        foreach (var hold in Current.Where(hold => hold.Owner.Contains(word)).ToList()) hold.Release();
    }

    public void ClearBalloonDestroyAsignments() => ClearAgginmentsFor("Balloon");
}

public sealed partial class BoardCandyObstacleItemHandler
{
    /// <summary>The top obstacle of a square.</summary>
    public BoardCandyObstacleItemModel? GetPriorObstacleItem(MyBoardItemSquarePosition pos) => level.Board[pos].PriorObstacle;
}

public sealed partial class SquareGroupBlockManager
{
    public IEnumerable<SquareGroupBlockModel> GetSquareGroupBlocks(SquareGroupBlockType type) => blocks.Where(block => block.Type == type);
}

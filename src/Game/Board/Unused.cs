namespace Dornapel.Game.Board;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class MyBoardManager
{
    /// <summary>How many keep others off a square.</summary>
    public int LockCount(MyBoardItemSquarePosition pos) => this[pos].Locks.Count;

    /// <summary>Adds a square of the area in play that the list lacks. False for a hole.</summary>
    public bool TryAdd(List<MyBoardItemSquarePosition> list, MyBoardItemSquarePosition pos)
    {
        if (list.Contains(pos) || !ValidatePosition(pos) || !this[pos].IsBase) return false;
        list.Add(pos);
        return true;
    }
}

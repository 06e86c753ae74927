namespace Dornapel.Game.Board;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class MyBoardManager
{
    /// <summary>The number of locks on a square.</summary>
    public int LockCount(MyBoardItemSquarePosition pos) => this[pos].Locks.Count;

    /// <summary>Adds a square of the area in play to a list. Returns false if it is a hole or already listed.</summary>
    public bool TryAdd(List<MyBoardItemSquarePosition> list, MyBoardItemSquarePosition pos)
    {
        if (list.Contains(pos) || !ValidatePosition(pos) || !this[pos].IsBase) return false;
        list.Add(pos);
        return true;
    }
}

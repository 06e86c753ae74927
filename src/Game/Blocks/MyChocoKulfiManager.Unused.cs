using Dornapel.Game.Board;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Blocks;

// Members that nothing calls. The rest of the class is in MyChocoKulfiManager.cs.

public sealed partial class MyChocoKulfiManager
{
    /// <summary>Keeps buckets from freezing the square until the hold is released.</summary>
    public Hold LockIce(MyBoardItemSquarePosition pos, string owner)
    {
        if (!iceLocks.TryGetValue(pos, out var locks))
        {
            locks = new(level.Clock);
            iceLocks.Add(pos, locks);
        }
        return locks.Take(owner);
    }
}

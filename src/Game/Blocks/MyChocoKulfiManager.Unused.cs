using Dornapel.Game.Board;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Blocks;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class MyChocoKulfiManager
{
    /// <summary>Keeps buckets from freezing the square until the hold is released.</summary>
    public Hold LockIce(MyBoardItemSquarePosition pos, string owner) =>
        (iceLocks.GetValueOrDefault(pos) ?? (iceLocks[pos] = new(level.Clock))).Take(owner);
}

using Dornapel.Game.Board;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Blocks;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class MyChocoKulfiManager
{
    /// <summary>No bucket freezes the square until the hold is released.</summary>
    public Hold LockIce(MyBoardItemSquarePosition pos, string owner) =>
        (iceLocks.GetValueOrDefault(pos) ?? (iceLocks[pos] = new(level.Clock))).Take(owner);
}

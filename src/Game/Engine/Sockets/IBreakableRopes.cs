using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>The ropes between squares that special sweets can break.</summary>
public interface IBreakableRopes
{
    /// <summary>Breaks the rope between two squares that share a side, if there is one.</summary>
    void DecreaseBreakableRopeBetween(MyBoardItemSquarePosition a, MyBoardItemSquarePosition b);

    /// <summary>Breaks the ropes that one ring of a blast reaches. Ring 0 is the four sides of the centre.</summary>
    void TriggerBreakableRopePositions(MyBoardItemSquarePosition centre, int ring);

    void TriggerAllBreakableRopes();
}

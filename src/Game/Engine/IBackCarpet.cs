using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>The carpet on the ground. What goes off on it carries it along.</summary>
public interface IBackCarpet
{
    bool HasBackCarpet(MyBoardItemSquarePosition pos);

    /// <summary>There is carpet here, and nothing over it keeps it from spreading.</summary>
    bool CanSpreadBackCarpet(MyBoardItemSquarePosition pos);

    /// <summary>Lays carpet, where carpet may lie.</summary>
    void CreateBackCarpetAt(MyBoardItemSquarePosition pos);
}

using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>The carpet on the ground. What goes off on it carries it along.</summary>
public interface IBackCarpet
{
    /// <summary>Its goal is open, and there is carpet in the area in play that has not come everywhere yet.</summary>
    bool IsAreaUnfinished { get; }

    bool HasBackCarpet(MyBoardItemSquarePosition pos);

    /// <summary>There is carpet here, and nothing over it keeps it from spreading.</summary>
    bool CanSpreadBackCarpet(MyBoardItemSquarePosition pos);

    /// <summary>Lays carpet, where carpet may lie.</summary>
    void CreateBackCarpetAt(MyBoardItemSquarePosition pos);

    /// <summary>The same, if it can spread from the source.</summary>
    void TryCreateBackCarpet(MyBoardItemSquarePosition source, MyBoardItemSquarePosition pos);
}

using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>The carpet on the ground. Matches, swaps and special sweets on it spread it.</summary>
public interface IBackCarpet
{
    /// <summary>Whether the carpet goal is still open, and the area in play has both carpet and squares left to cover.</summary>
    bool IsAreaUnfinished { get; }

    bool HasBackCarpet(MyBoardItemSquarePosition pos);

    /// <summary>Whether there is carpet here, and nothing on it keeps it from spreading.</summary>
    bool CanSpreadBackCarpet(MyBoardItemSquarePosition pos);

    /// <summary>Lays carpet, if the square can have carpet.</summary>
    void CreateBackCarpetAt(MyBoardItemSquarePosition pos);

    /// <summary>Lays carpet, if it can spread from <paramref name="source"/> and the square can have carpet.</summary>
    void TryCreateBackCarpet(MyBoardItemSquarePosition source, MyBoardItemSquarePosition pos);
}

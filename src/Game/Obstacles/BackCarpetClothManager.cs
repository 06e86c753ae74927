using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Obstacles;

/// <summary>
/// The carpet on the ground. A match, a swap or a special sweet on it spreads it to all the squares involved, and each new square counts
/// for the goal.
/// </summary>
public sealed class BackCarpetClothManager : IBackCarpet
{
    private const Match3TargetItemEnum Goal = Match3TargetItemEnum.BackCarpet;

    private readonly Level level;
    private readonly MyBoardManager board;

    public BackCarpetClothManager(Level level)
    {
        this.level = level;
        board = level.Board;
        level.Matches.Matching += TryCreateBackCarpets;
        // Here, obstacles on the two squares don't matter: the special sweet brings the carpet along.
        level.Controls.CarpetCarried += (source, target) =>
        {
            if (HasBackCarpet(source)) CrateBackCarpetImmediate(board[target]);
        };
    }

    public bool IsAreaUnfinished =>
        level.Goals.CanAddMainTargetItem(Goal) && board.Any(square => square.BackCarpet is not null)
        && board.Any(square => square is { IsBase: true, BackCarpet: null } && !IsCoveredForGood(square));

    /// <summary>Lays carpet on a square without counting it for the goal.</summary>
    public void CreateBackCarpetModel(MyBoardItemSquareModel square) => square.BackCarpet ??= new(level.GetNewId());

    public bool HasBackCarpet(MyBoardItemSquarePosition pos) => board[pos].BackCarpet is not null;

    public bool CanSpreadBackCarpet(MyBoardItemSquarePosition pos) => HasBackCarpet(pos) && AllowsBackCarpet(board[pos]);

    public void CreateBackCarpetAt(MyBoardItemSquarePosition pos)
    {
        if (board.ValidatePosition(pos) && AllowsBackCarpet(board[pos])) CrateBackCarpetImmediate(board[pos]);
    }

    public void TryCreateBackCarpet(MyBoardItemSquarePosition source, MyBoardItemSquarePosition pos)
    {
        if (CanSpreadBackCarpet(source)) CreateBackCarpetAt(pos);
    }

    private void TryCreateBackCarpets(IReadOnlyList<MyBoardItemSquarePosition> squares)
    {
        if (!squares.Any(CanSpreadBackCarpet)) return;
        foreach (var pos in squares) CreateBackCarpetAt(pos);
    }

    private void CrateBackCarpetImmediate(MyBoardItemSquareModel square)
    {
        if (!square.IsBase || square.BackCarpet is not null) return;
        CreateBackCarpetModel(square);
        level.Show(square.BackCarpet!, State.Born);
        level.Goals.AddOrCreateTween(square.Pos, Goal);
    }

    private static bool AllowsBackCarpet(MyBoardItemSquareModel square) =>
        square.IsBase && (square.Container is null or { AllowBackCarpetSpread: true });

    // A belt can carry away even an obstacle that no hit removes.
    private bool IsCoveredForGood(MyBoardItemSquareModel square) =>
        square is { Belt: null, PriorObstacle.Kind.StaysForGood: true }
        || level.Blocks.GetSquareGroupBlock(square.Pos) is { Kind.Accepts: HitSources.None };
}

using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Obstacles;

/// <summary>
/// While balloons are a goal, each of them rises by one square a move. At the top it escapes, and counts for nothing. Once all have risen,
/// sweets on marked squares turn into balloons.
/// </summary>
public sealed class BalloonManager(Level level) : IMoveMechanic
{
    private const double RestAfterRise = 0.2;
    private const double EscapeTime = 0.4;
    private const double SpawnDelay = 0.7;

    private readonly MyBoardManager board = level.Board;

    private bool AreBalloonsWanted => level.Goals.CanAddMainTargetItem(Match3TargetItemEnum.Balloon);

    private Routine? waitForRest;

    public void RegisterMove()
    {
        if (!AreBalloonsWanted) return;
        // If an earlier move is still waiting for the board to rest, this one lets the balloons rise at once.
        if (waitForRest is { IsRunning: true }) Rise();
        else waitForRest = level.WhenAtRest("Balloons", Rise);

        void Rise() => level.Clock.Run(SwapNow(), level.Life);
    }

    private IEnumerable<Wait> SwapNow()
    {
        using var running = level.Running.AsignAnimation("Balloons");
        if (!AreBalloonsWanted) yield break;
        foreach (var square in GetBalloonsToSwap())
        {
            var hasRisen = Swap(square);
            if (!hasRisen) CheckballonPop(square);
        }
        level.Matches.CheckAll();
        yield return Wait.Seconds(SpawnDelay);
        if (!AreBalloonsWanted) yield break;
        foreach (var square in board.Where(square => square.IsBalloonSpawnPoint)) TrySpawn(square);
    }

    private List<MyBoardItemSquareModel> GetBalloonsToSwap() => [.. board.Where(IsBalloon)];

    private static bool IsBalloon(MyBoardItemSquareModel square) => square.Drop?.Kind.Goal == Match3TargetItemEnum.Balloon;

    private bool Swap(MyBoardItemSquareModel square)
    {
        var above = board[square.Pos + Up];
        if (board.IsBreakableRopeBlockingBetween(square.Pos, above.Pos)
            || IsBalloon(above) || !CanSwap(square) || !CanSwap(above)) return false;
        var hold = board.LockSquares([square.Pos, above.Pos], "BalloonSwap");
        level.Hints.Reset();
        level.Containers.Swap(square, above, () =>
        {
            // The balloon is above now, unless it was destroyed on the way.
            if (IsBalloon(above)) level.Show(above.Drop!, State.GoUpside);
            level.Clock.After(RestAfterRise, Arrive, level.Life);
        });
        return true;

        void Arrive()
        {
            hold.Dispose();
            level.Gravity.FindExitPoint(square);
            level.Gravity.FindExitPoint(above);
            CheckballonPop(above);
            // An empty square without a spawner is left alone, or the balloon would fall back into it.
            var canBeRefilled = square.IsEmpty && square.IsSpawnZone;
            var canFall = !square.IsEmpty && IsOverEmptySquare(square);
            if (canBeRefilled || canFall) level.Gravity.FindSquareGravity(square);
            level.Matches.CheckLocalMatch(square.Pos);
            level.Matches.CheckLocalMatch(above.Pos);
        }
    }

    private bool IsOverEmptySquare(MyBoardItemSquareModel square) => board[square.Pos + Down] is { IsBase: true, IsEmpty: true };

    private bool CanSwap(MyBoardItemSquareModel square) =>
        square is { IsSwapableItem: true, IsLocked: false, IsStable: true } && board.IsActive(square);

    private void CheckballonPop(MyBoardItemSquareModel square)
    {
        if (!AreBalloonsWanted || board[square.Pos + Up].IsBase || square.IsLocked || square.HasObstacleItem || !IsBalloon(square)) return;
        PopBalloon(square);
    }

    private void PopBalloon(MyBoardItemSquareModel square)
    {
        var hold = square.Locks.Take("Balloon");
        // The balloon's id chooses its clip, because using the dice would change which sweets fall.
        // The id is halved first: containers may take every second id, and then the balloons' ids are all even or all odd.
        var state = square.Drop!.Guid / 2 % 2 == 0 ? State.BalloonDeflate : State.BalloonDeflate2;
        level.Drops.RemoveDropCandy(square, state, hitsNeighbours: false);
        level.Clock.After(EscapeTime, () =>
        {
            hold.Release();
            var hasFallen = level.Gravity.FindSquareGravity(square);
            if (!hasFallen && IsOverEmptySquare(square)) level.Gravity.FindSquareGravity(square.Pos + Down);
        }, level.Life);
    }

    private void TrySpawn(MyBoardItemSquareModel square)
    {
        if (square is not { HasObstacleItem: false, IsLocked: false, Drop: { Kind.IsPlainColour: true } sweet }) return;
        var isSweetAtLimit = !level.Limits.Drops.AllowsMore(sweet.Type);
        if (isSweetAtLimit) return;
        level.Drops.CreateDropCandy(square, sweet.Type.ColorToBalloon(), isStable: true);
        level.Show(square.Drop!, State.Born);
        level.Matches.CheckLocalMatch(square.Pos);
    }
}

using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Obstacles;

/// <summary>An open letter box gives its letter to a hit and shuts. It opens again after a move, as long as letters are needed.</summary>
public sealed class LetterBoxObstacleController(Level level) : BoardCandyObstacleItemController(level), IMoveMechanic
{
    private const ObstacleItemType ShutBox = ObstacleItemType.LetterBoxCandy3;

    private const double ShutDelay = 0.1;

    /// <summary>The delay in seconds between the board's rest and the moment when boxes open, or shut for good.</summary>
    private const double UpdateDelay = 0.1;

    /// <summary>
    /// A box stays shut for at least this many seconds after a hit. If the board rests earlier, the box waits for the next move.
    /// </summary>
    private const double ShutTime = 2;

    /// <summary>The boxes that were shut when a move was made. A box that the move itself empties waits for the next move.</summary>
    private readonly HashSet<BoardCandyObstacleItemModel> due = [];
    private Routine? openLetterBoxCoroutine;

    public void RegisterMove()
    {
        // A collector on the board may need letters even if the level has no such goal.
        var areLettersUsed = Level.Goals.IsTarget(Match3TargetItemEnum.LetterBox) || Level.Goals.CanAdd(Match3TargetItemEnum.LetterBox);
        if (!areLettersUsed) return;
        foreach (var square in Level.Board)
            if (square.PriorObstacle is { Type: ShutBox } box) due.Add(box);
        UpdateAtRest();
    }

    public override void AnimateDecrease(MyBoardItemSquareModel square, BoardCandyObstacleItemModel old, BoardCandyObstacleItemModel next)
    {
        base.AnimateDecrease(square, old, next);
        Level.Clock.After(ShutDelay, () =>
        {
            if (square.PriorObstacle == next) CloseLetterBox(square);
        }, Level.Life);
    }

    protected override void Release(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle)
    {
        Level.Goals.CreateTween(square.Pos, obstacle.Kind.Goal);
        var hasEnoughLetters = Level.Goals.IsTarget(obstacle.Kind.Goal) && !Level.Goals.CanAdd(obstacle.Kind.Goal);
        if (hasEnoughLetters) UpdateAtRest();
    }

    private void UpdateAtRest()
    {
        if (openLetterBoxCoroutine is not { IsRunning: true })
            openLetterBoxCoroutine = Level.WhenAtRest("Letter boxes", UpdateAll, UpdateDelay);
    }

    private void UpdateAll()
    {
        var areLettersWanted = Level.Goals.CanAdd(Match3TargetItemEnum.LetterBox);
        foreach (var square in Level.Board)
        {
            if (square.PriorObstacle is not { Kind.Family: ObstacleItemType.LetterBoxCandy1 } box) continue;
            var isShut = box.Type == ShutBox;
            if (!areLettersWanted && !isShut) CloseLetterBox(square);
            if (areLettersWanted && due.Contains(box) && Level.Clock.Now - box.LastHitTime >= ShutTime) OpenLetterBox(square);
        }
        due.Clear();
    }

    private void OpenLetterBox(MyBoardItemSquareModel square) =>
        ChangeObstacleStateType(square, ObstacleItemType.LetterBoxCandy1, State.Open);

    private void CloseLetterBox(MyBoardItemSquareModel square) =>
        ChangeObstacleStateType(square, ShutBox, State.Close);
}

using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Blocks;

/// <summary>A bucket of kulfis. When it tips over, the ground around it freezes, and the kulfis are hidden in the ice.</summary>
public sealed class ChocoKulfiBlockModel : SquareGroupBlockModel
{
    /// <summary>Matches within this many seconds count as one hit.</summary>
    private const double NormalBlastDelay = 0.5;

    /// <summary>With at least this many free squares, there may also be longer pieces.</summary>
    private const int RoomForLongPieces = 13;
    private const int MaxAttempts = 11;

    private static readonly ChocoKulfiEnum[] ShortPieces = [ChocoKulfiEnum.ChocoKulfi2x1H, ChocoKulfiEnum.ChocoKulfi2x1V];
    private static readonly ChocoKulfiEnum[] LongPieces = [ChocoKulfiEnum.ChocoKulfi3x1H, ChocoKulfiEnum.ChocoKulfi3x1V];

    /// <summary>
    /// All squares that freeze, as offsets from the main square: the bucket, two squares out from each side, and the corners.
    /// </summary>
    private static readonly MyBoardItemSquarePosition[] Frozen =
    [
        Self, Down, Right, BottomRight,
        Up, Up * 2, TopRight, TopRight + Up,
        Down * 2, Down * 3, BottomRight + Down, BottomRight + Down * 2,
        Left, Left * 2, BottomLeft, BottomLeft + Left,
        Right * 2, Right * 3, BottomRight + Right, BottomRight + Right * 2,
        TopLeft, BottomLeft + Down, TopRight + Right, BottomRight * 2,
    ];

    public override int PartsAtStart => totalCreateAmount;

    public override int PartsLeft => Durability > 0 ? totalCreateAmount : 0;

    public override int Supply => totalCreateAmount;

    public override string Look => Durability > 1 ? "closed" : "open";

    private readonly MyChocoKulfiManager manager;
    private readonly int totalCreateAmount;
    private double lastNormalBlastTime = double.NegativeInfinity;

    public ChocoKulfiBlockModel(
        Level level, IReadOnlyList<MyBoardItemSquarePosition> squares, int durability, int totalCreateAmount, MyChocoKulfiManager manager)
        : base(level, SquareGroupBlockType.ChocoKulfiBlock, squares)
    {
        this.manager = manager;
        this.totalCreateAmount = totalCreateAmount;
        Durability = durability;
    }

    public override bool CheckTriggerSource(Hit hit)
    {
        if (hit.IsFrom(HitSources.Neighbor | HitSources.Match | HitSources.Merge))
        {
            if (Level.Clock.Now - lastNormalBlastTime < NormalBlastDelay) return false;
            lastNormalBlastTime = Level.Clock.Now;
        }
        return base.CheckTriggerSource(hit);
    }

    public override void AnimateDecrease(Hit hit) => Level.Play(this, Durability == 1 ? State.Open : State.Break);

    public override void AnimateDestroy(Hit hit, Action startFall)
    {
        Level.Play(this, State.Destroy).At(Mark.Release, CreateIceFromAnimation).At(Mark.StartFall, startFall);
        Level.KeepShowing(this, MainPosition);
    }

    private void CreateIceFromAnimation()
    {
        var squares = GetIcePositions();
        foreach (var pos in squares) CreateIce(Level.Board[pos]);
        var layout = FindLayout(squares);
        foreach (var (pos, type) in layout) manager.CreateChocoKulfi(pos, type);
        // Kulfis that find no room count for the goal at once.
        if (layout.Count < totalCreateAmount) Level.Goals.AddToTargetItem(Kind.Goal, totalCreateAmount - layout.Count);
    }

    private List<MyBoardItemSquarePosition> GetIcePositions() => [.. Frozen.Select(step => MainPosition + step).Where(MayFreeze)];

    private bool MayFreeze(MyBoardItemSquarePosition pos)
    {
        if (!Level.Board.ValidatePosition(pos) || !Level.Board[pos].IsBase) return false;
        if (Level.Blocks.GetSquareGroupBlock(pos) is not null) return false;
        // Without a mallet, the player couldn't reach ice under an obstacle that stays for good or accepts no hits.
        var obstacles = Level.Board[pos].Container?.ObstaclesItemModel ?? [];
        return !obstacles.Any(obstacle => obstacle.Kind is { StaysForGood: true } or { Accepts: HitSources.None });
    }

    private void CreateIce(MyBoardItemSquareModel square)
    {
        if (manager.IsIceLocked(square.Pos) || manager.GetIceObstacle(square.Pos) is { Kind.Durability: > 1 }) return;
        manager.CreateIceObstacleModel(square, ObstacleItemType.IceLayer2);
        Level.Show(manager.GetIceObstacle(square.Pos)!, State.Born);
    }

    /// <summary>Tries several times to find room for all pieces, and returns the best layout.</summary>
    private List<(MyBoardItemSquarePosition Pos, ChocoKulfiEnum Type)> FindLayout(List<MyBoardItemSquarePosition> squares)
    {
        Level.Dice.Shuffle(squares);
        var free = squares.Where(manager.IsFree).ToHashSet();
        List<ChocoKulfiEnum> types = free.Count < RoomForLongPieces ? [.. ShortPieces] : [.. LongPieces, .. ShortPieces];
        List<(MyBoardItemSquarePosition Pos, ChocoKulfiEnum Type)> best = [];
        for (var attempt = 0; attempt < MaxAttempts && best.Count < totalCreateAmount; attempt++)
        {
            var layout = LayPieces(squares, [.. free], types);
            if (layout.Count > best.Count) best = layout;
        }
        return best;
    }

    private List<(MyBoardItemSquarePosition Pos, ChocoKulfiEnum Type)> LayPieces(
        List<MyBoardItemSquarePosition> squares, HashSet<MyBoardItemSquarePosition> free, List<ChocoKulfiEnum> types)
    {
        var layout = new List<(MyBoardItemSquarePosition Pos, ChocoKulfiEnum Type)>();
        foreach (var pos in squares)
        {
            if (layout.Count == totalCreateAmount) break;
            if (!free.Contains(pos)) continue;
            var type = types.Find(type => BlockSquares.Of(type, pos).All(free.Contains)); // None if no piece fits
            if (type == ChocoKulfiEnum.None) continue;
            layout.Add((pos, type));
            free.ExceptWith(BlockSquares.Of(type, pos));
            Level.Dice.Shuffle(types);
        }
        return layout;
    }
}

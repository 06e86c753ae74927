using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Time;
using static Dornapel.Game.Board.ObstacleItemType;

namespace Dornapel.Game.Blocks;

/// <summary>The ice on the ground and the pieces in it. A piece is collected once there is no ice left over it.</summary>
public sealed partial class MyChocoKulfiManager : IHiddenPieces
{
    private const Match3TargetItemEnum PieceGoal = Match3TargetItemEnum.ChocoKulfi;

    /// <summary>A piece is hidden while the ice over it has exactly this number of layers.</summary>
    private const int HidingLayers = 2;

    public IReadOnlyList<ChocoKulfiItem> ChocoKulfis => pieces;

    private readonly Level level;
    private readonly MyPowerBoostHandler powerUps;
    private readonly List<ChocoKulfiItem> pieces = [];
    private readonly Dictionary<MyBoardItemSquarePosition, BoardCandyObstacleItemModel> iceObstacleModels = [];
    private readonly Dictionary<MyBoardItemSquarePosition, Holds> iceLocks = [];

    public MyChocoKulfiManager(Level level, MyPowerBoostHandler powerUps)
    {
        this.level = level;
        this.powerUps = powerUps;
        level.HiddenPieces = this;
        level.Obstacles.SetPlacer([IceLayer1, IceLayer2, IceLayer3, IceLayer4], CreateIceObstacleModel);
    }

    /// <summary>Lays the pieces of a level. If there is no room for one, it is left out and its goal asks for one less.</summary>
    public void InitLevel(CandyLevelData data, Match3MyTargetItemManager goals)
    {
        foreach (var piece in data.ChocoKulfis.Where(piece => piece.ChocoKulfiType != ChocoKulfiEnum.None))
        {
            var isLaid = CreateChocoKulfi(new(piece.x, piece.y), piece.ChocoKulfiType);
            if (!isLaid) goals.AddToGoalItem(PieceGoal, -1);
        }
        goals.StayInAreaWhile(isSomethingLeft: () => IsPieceWanted() || IsIceWanted());

        bool IsPieceWanted() =>
            goals.CanAddMainTargetItem(PieceGoal) && pieces.Exists(piece => level.Board.ValidatePosition(piece.BasePosition));

        bool IsIceWanted() => iceObstacleModels.Any(layer =>
            level.Board.ValidatePosition(layer.Key) && goals.CanAddMainTargetItem(layer.Value.Kind.AreaGoal));
    }

    /// <summary>Lays a piece. Returns false and changes nothing if there is no room.</summary>
    /// <param name="pos">The right end of a horizontal piece, or the top of a vertical one.</param>
    public bool CreateChocoKulfi(MyBoardItemSquarePosition pos, ChocoKulfiEnum type)
    {
        var squares = BlockSquares.Of(type, pos);
        if (squares.Count > 0 && squares.All(IsFree))
        {
            pieces.Add(new(level.GetNewId(), type.ToString(), squares));
            return true;
        }
        level.Log.Warn($"{pos} Already Registered with this, or over the edge: the {type} there is left out.");
        return false;
    }

    /// <summary>Whether a square can take a piece: it is on the board, and has no piece yet.</summary>
    public bool IsFree(MyBoardItemSquarePosition pos) => level.Board.Contains(pos) && level.Board[pos].IsBase && !ContainsChocoKulfi(pos);

    public bool ContainsChocoKulfi(MyBoardItemSquarePosition pos) => pieces.Exists(piece => piece.TemplatePositions.Contains(pos));

    public BoardCandyObstacleItemModel? GetIceObstacle(MyBoardItemSquarePosition pos) => iceObstacleModels.GetValueOrDefault(pos);

    public void CreateIceObstacleModel(MyBoardItemSquareModel square, ObstacleItemType type)
    {
        if (iceObstacleModels.TryGetValue(square.Pos, out var old)) level.Limits.Obstacles.DeleteFromCounter(old.Kind.Family);
        iceObstacleModels[square.Pos] = Create(type);
        level.Limits.Obstacles.AddToCounter(iceObstacleModels[square.Pos].Kind.Family);
    }

    public bool IsIceLocked(MyBoardItemSquarePosition pos) => iceLocks.GetValueOrDefault(pos) is { Any: true };

    public bool IsHidden(ChocoKulfiItem piece) => piece.TemplatePositions.All(pos =>
        level.Board[pos].PriorObstacle is { Kind.HideChocoKulfi: true }
        || GetIceObstacle(pos) is { Kind.Durability: HidingLayers }
        || level.Blocks.GetSquareGroupBlock(pos) is not null);

    public TriggeredCandyResultEnum DecreaseIceDurability(Hit hit)
    {
        if (GetIceObstacle(hit.Pos) is not { } layer) return TriggeredCandyResultEnum.Pass;
        if (hit.Source != TriggeredSourceType.Mallet && !hit.IsFrom(layer.Kind.Accepts)) return TriggeredCandyResultEnum.Deny;
        if (!layer.IsReady(level.Clock.Now)) return TriggeredCandyResultEnum.Deny;
        if (layer.Kind.Durability > 1)
        {
            CreateIceObstacleModel(level.Board[hit.Pos], layer.Kind.DecreasedType);
            level.Show(layer, State.Break);
        }
        else
        {
            iceObstacleModels.Remove(hit.Pos);
            level.Limits.Obstacles.DeleteFromCounter(layer.Kind.Family);
            level.Play(layer, State.Break).At(Mark.NearEnd, () =>
            {
                CheckChocoKulfis();
                level.Goals.AddOrCreateTween(hit.Pos, layer.Kind.Goal);
            });
        }
        level.KeepShowing(layer, hit.Pos);
        return TriggeredCandyResultEnum.Hit;
    }

    private BoardCandyObstacleItemModel Create(ObstacleItemType type)
    {
        // During play, a new layer counts as just hit, so that one hit never breaks two.
        var lastHitTime = level.HasStarted ? level.Clock.Now : double.NegativeInfinity;
        return new(level.GetNewId(), ObstacleKinds.Get(type), lastHitTime);
    }

    /// <summary>Frees every piece that has no ice left over it, and hits each of its squares that holds no special sweet.</summary>
    private void CheckChocoKulfis()
    {
        var freed = pieces.Where(piece => !piece.TemplatePositions.Any(iceObstacleModels.ContainsKey)).ToList();
        foreach (var piece in freed)
        {
            pieces.Remove(piece);
            foreach (var pos in piece.TemplatePositions)
                if (level.Board[pos].Drop is not { Kind.IsPowerBoost: true })
                    powerUps.TriggerByPowerBoost(Hit.NoId, pos, DropItemType.None, checkGravity: true);
            level.Play(piece, State.Leave).At(Mark.Release, () => level.Goals.CreateTween(piece.BasePosition, PieceGoal));
            level.KeepShowing(piece, piece.BasePosition);
        }
    }
}

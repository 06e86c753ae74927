using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;
using static Dornapel.Game.Foundation.Match3BoosterType;

namespace Dornapel.Game.PowerUps;

/// <summary>
/// The four boosters beside the board: the mallet, the glove, the crossed rolling pins and the gas bottle. The player selects one and
/// presses a square. It costs no move.
/// </summary>
public sealed class InLevelBoosters(Level level, MyPowerBoostHandler powerUps, IBoosterStock stock) : IBoardTool
{
    public static readonly IReadOnlyList<Match3BoosterType> All = [TapBreaker, PowerGlove, CrossCutter, GasBurst];

    /// <summary>The booster that the player has selected, or none.</summary>
    public Match3BoosterType Selected { get; private set; }

    /// <summary>The boosters that the player is reminded of.</summary>
    public IReadOnlyList<Match3BoosterType> Hinted { get; private set; } = [];

    /// <summary>Raised when <see cref="Selected"/> or <see cref="Hinted"/> has changed.</summary>
    public event Action? SelectionChanged;

    /// <summary>The boosters that the level switches off. The player has none of them here.</summary>
    public IReadOnlyList<Match3BoosterType> Disabled { get; set; } = [];

    public event Action<MyBoardItemSquarePosition, BoosterRefusal>? Refused;

    private readonly MyBoardManager board = level.Board;
    private Hold? noMoveHintsWhileSelected;

    public int Count(Match3BoosterType type) => Disabled.Contains(type) ? 0 : stock.Count(type);

    /// <summary>Reminds the player of some boosters. An empty list ends the reminder.</summary>
    public void Hint(IReadOnlyList<Match3BoosterType> types)
    {
        if (types.Count == 0 && Hinted.Count == 0) return;
        Hinted = types;
        SelectionChanged?.Invoke();
    }

    public bool IsUnlocked(Match3BoosterType type) => stock.IsUnlocked(type);

    /// <summary>Whether a lesson, if there is one, lets the player select this booster.</summary>
    public bool CanChoose(Match3BoosterType type) => level.Controls.Gate?.IsBoosterSelectionAllowed(type) ?? true;

    /// <summary>Selects a booster in place of any other. Returns false if the player has none of it.</summary>
    public bool Select(Match3BoosterType type)
    {
        if (!All.Contains(type) || Count(type) <= 0) return false;
        Deselect();
        Selected = type;
        level.Controls.Tool = this;
        level.Controls.TerminateSelection();
        noMoveHintsWhileSelected = level.Hints.DeActivateHints("Booster");
        SelectionChanged?.Invoke();
        return true;
    }

    /// <summary>Ends the selection.</summary>
    public void Deselect()
    {
        if (Selected == None) return;
        Selected = None;
        level.Controls.Tool = null;
        level.Hints.ActivateHints(noMoveHintsWhileSelected!);
        SelectionChanged?.Invoke();
    }

    public void UseOn(MyBoardItemSquarePosition pos) => UseOn(Selected, pos);

    /// <summary>Uses a booster on a square. If that isn't possible, tells the player why, keeps the booster, and returns false.</summary>
    public bool UseOn(Match3BoosterType type, MyBoardItemSquarePosition pos)
    {
        if (level.IsUserInterActionLocked || Count(type) <= 0 || !CanUseOn(type, pos))
        {
            Refuse(type, pos);
            return false;
        }

        level.Moves.MakeFirstMoveActions();
        Deselect();
        var inputHold = level.LockUserInterActionActions("Booster");
        var hintHold = level.Hints.DeActivateHints("Booster");
        // The content of the square stays there until the booster comes down.
        var squareHold = board.LockSquare(pos, "Booster");
        level.Events.AnimateSquareView(pos);

        level.Perform(EffectAt(type, pos), PowerUpClip.Use)
            .At(PowerUpClip.TriggerTouch, () =>
            {
                squareHold.Release();
                Touch(type, pos);
            })
            .At(PowerUpClip.TriggerRelease, () =>
            {
                level.Gravity.FindSquareGravity(pos);
                inputHold.Release();
                level.Hints.ActivateHints(hintHold);
            });
        return true;
    }

    public bool CanUseOn(Match3BoosterType type, MyBoardItemSquarePosition pos) => FindRefusal(type, pos) == BoosterRefusal.None;

    private BoosterRefusal FindRefusal(Match3BoosterType type, MyBoardItemSquarePosition pos)
    {
        if (!board.ValidatePosition(pos) || board[pos] is not { IsBase: true } square) return BoosterRefusal.Empty;
        if (square.IsLocked) return BoosterRefusal.Busy;
        if (square is { HasObstacleItem: false, Drop.Kind: var kind })
        {
            if (kind.LeavesAtExit) return BoosterRefusal.Guest;
            return type != TapBreaker && kind.IsPowerBoost ? BoosterRefusal.NoPlainSweet : BoosterRefusal.None;
        }
        if (type != TapBreaker) return BoosterRefusal.NoPlainSweet;

        var block = level.Blocks.GetSquareGroupBlock(pos);
        var obstacle = square.PriorObstacle;
        // Where there is neither a block nor an obstacle, only ice can be hit.
        if (block is null && obstacle is null) return HasIce(pos) ? BoosterRefusal.None : BoosterRefusal.Empty;
        var refusesMallet = block?.Kind.RefusesMallet ?? obstacle!.Kind.RefusesMallet;
        if (refusesMallet) return BoosterRefusal.TooHard;
        return IsOfUse(obstacle) ? BoosterRefusal.None : BoosterRefusal.NotNeeded;
    }

    // A hit on an obstacle that never goes away is of use only if it gives something: a flower, a letter, a coin.
    private bool IsOfUse(BoardCandyObstacleItemModel? obstacle)
    {
        if (obstacle is not { Kind.StaysForGood: true }) return true;
        return obstacle.Kind.CoinSource != CoinGiverTypeEnum.None || level.Goals.CanAdd(obstacle.Kind.FamilyGoal);
    }

    // While the booster came down, a chain may have reached the square or won the level. Then the booster isn't used up.
    private void Touch(Match3BoosterType type, MyBoardItemSquarePosition pos)
    {
        if (level.State == BoardStateEnum.Complete) return;
        var hasEffect = false;
        if (CanUseOn(type, pos)) hasEffect = Act(type, pos);
        if (!hasEffect) Refuse(type, pos);
        else if (stock.Take(type)) level.Events.RaiseBoosterUsed(type);
    }

    /// <summary>Returns false if the booster changes nothing.</summary>
    private bool Act(Match3BoosterType type, MyBoardItemSquarePosition pos)
    {
        switch (type)
        {
            case PowerGlove:
                powerUps.MultiColorBoosterConsumer.ConsumeMagicWand(pos, board[pos].Drop!.Type);
                return true;
            case CrossCutter:
                powerUps.RocketConsumer.ConsumeRocketPowerUp_WithoutEffect(pos, DropItemType.RocketVertical);
                powerUps.RocketConsumer.ConsumeRocketPowerUp_WithoutEffect(pos, DropItemType.RocketHorizontal);
                level.Goals.AddToTargetItem(Match3TargetItemEnum.Rocket, 1);
                return true;
            case GasBurst:
                powerUps.BombConsumer.ConsumeTNT(pos);
                level.Goals.AddToTargetItem(Match3TargetItemEnum.Bomb, 1);
                return true;
            default:
                return Hammer(board[pos]);
        }
    }

    /// <summary>Hits a square with the mallet. Returns false if that changes nothing.</summary>
    private bool Hammer(MyBoardItemSquareModel square)
    {
        if (square is { HasObstacleItem: false, Drop: { } drop })
        {
            if (drop.Kind.IsPowerBoost)
            {
                var hasFired = powerUps.UsePowerBoost(square.Pos);
                if (!hasFired) return false;
            }
            else
            {
                Smash(square, drop);
            }
            // The mallet also hits the ice under the sweet.
            if (HasIce(square.Pos)) HitWithMallet(square.Pos);
            return true;
        }
        if (!level.Hits.IsReady(square.Pos)) return false;
        HitWithMallet(square.Pos);
        return true;
    }

    private void HitWithMallet(MyBoardItemSquarePosition pos) => level.Hits.TriggerEvent(new(pos, TriggeredSourceType.Mallet));

    private void Smash(MyBoardItemSquareModel square, DropCandyItemModel drop)
    {
        var fliesToGoal = level.Goals.CreateTween(square.Pos, drop.Kind.Goal, look: drop.Type);
        level.Drops.RemoveDropCandy(square, PowerUpClip.DestroyByPropeller, isCollected: fliesToGoal, hitsNeighbours: false);
        level.Events.RaiseBoardItemDestroyed(drop.Type);
        level.Hits.TriggerAroundEvent(new(square.Pos, TriggeredSourceType.Neighbor, SourceDrop: drop.Type));
        foreach (var side in MyBoardItemSquarePosition.FourNeighbours)
            if (level.Blocks.GetSquareGroupBlock(square.Pos + side) is { } block && block.Kind.GathersSweetsBeside)
                level.Hits.TriggerEvent(new(square.Pos + side, TriggeredSourceType.DropDestroy, SourceDrop: drop.Type));
    }

    private bool HasIce(MyBoardItemSquarePosition pos) => level.HiddenPieces?.GetIceObstacle(pos) is not null;

    private void Refuse(Match3BoosterType type, MyBoardItemSquarePosition pos)
    {
        level.Add(EffectAt(type, pos), PowerUpClip.Refuse);
        // Where nothing speaks against the booster, it was refused because the board is busy.
        var refusal = FindRefusal(type, pos);
        Refused?.Invoke(pos, refusal == BoosterRefusal.None ? BoosterRefusal.Busy : refusal);
    }

    private Effect EffectAt(Match3BoosterType type, MyBoardItemSquarePosition pos) =>
        new(level.GetNewId(), type.ToString(), pos.ToVector2());
}

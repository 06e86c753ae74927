using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.PowerUps;

/// <summary>Fires all special sweets, and applies their hits to single squares.</summary>
public sealed class MyPowerBoostHandler : IPowerUps
{
    public BombConsumer BombConsumer { get; }
    public RocketConsumer RocketConsumer { get; }
    public PropellerConsumer PropellerConsumer { get; }
    public MultiColorBoosterConsumer MultiColorBoosterConsumer { get; }

    public bool CheckDoublePropellerActive => PropellerConsumer.IsDoubled;

    public bool HasTargets(DropItemType type) => type != MultiColorBooster || MultiColorBoosterConsumer.HasTargets;

    internal MyPowerBoostAnimHelper PowerUpAnimationHelper { get; }

    internal ShockWave ShockWave { get; }

    private readonly Level level;

    /// <summary>The squares whose special sweet is still forming, and can't be fired yet.</summary>
    private readonly List<MyBoardItemSquarePosition> mergeLocks = [];

    /// <summary>Whether a boomerang is hitting a square at this moment. Another boomerang that is hit takes off faster.</summary>
    private bool isHitByBoomerang;

    /// <param name="settings">The designers' figures. Without them the defaults hold.</param>
    public MyPowerBoostHandler(Level level, GameConfigManager? settings = null)
    {
        this.level = level;
        PowerUpAnimationHelper = new(level);
        ShockWave = new(level);
        BombConsumer = new(level, this);
        RocketConsumer = new(level, this);
        PropellerConsumer = new(level, this);
        MultiColorBoosterConsumer = new(level, this, settings);
        level.Drops.Removed += (square, drop, _) =>
        {
            if (drop.Kind.Goal == Match3TargetItemEnum.Boomerang)
                PropellerConsumer.ConsumeSingleBoomerang(drop.Type, square.Pos, isHitByBoomerang);
        };
    }

    public IDisposable SetMergeLock(MyBoardItemSquarePosition pos) => new MergeLock(mergeLocks, pos);

    public bool HasMergeLock(MyBoardItemSquarePosition pos) => mergeLocks.Contains(pos);

    public bool UsePowerBoost(MyBoardItemSquarePosition pos)
    {
        if (HasMergeLock(pos)) return false;
        return UsePowerBoost(pos, selectedType: None, atEnd: null);
    }

    public bool UsePowerBoost(MyBoardItemSquarePosition pos, DropItemType selectedType, Action? atEnd)
    {
        var square = level.Board[pos];
        if (square.Drop is not { Kind.IsPowerBoost: true } drop) return false;
        var hasFired = Fire(pos, drop.Type, selectedType, atEnd);
        if (!hasFired) return false;

        level.Goals.AddOrCreateTween(pos, drop.Kind.Goal);
        if (level.State == BoardStateEnum.Complete) level.Goals.CreateCoinItemTween(pos, (CoinGiverTypeEnum)drop.Type);
        level.Events.RaisePowerUpUsed(new(pos, drop.Type, IsCreatedByCombo: drop.IsCreatedByCombo));
        level.Containers.RemoveContainerAt(square);
        return true;
    }

    public void UseCombo(MyBoardItemSquarePosition primary, MyBoardItemSquarePosition secondary)
    {
        level.Log.Debug($"UseCombo: ({primary.SquareRow},{primary.SquareCol}), ({secondary.SquareRow},{secondary.SquareCol}) ");
        var first = level.Board[primary].Drop;
        var second = level.Board[secondary].Drop;
        if (first is not { Kind.IsPowerBoost: true } || second is not { Kind.IsPowerBoost: true }) return;
        var hasFired = FireCombo(primary, secondary, InCombo(first.Type), InCombo(second.Type));
        if (!hasFired)
        {
            UsePartnerAlone(level.Board[primary], level.Board[secondary]);
            return;
        }
        level.Goals.AddOrCreateTween(primary, first.Kind.Goal);
        level.Goals.AddOrCreateTween(secondary, second.Kind.Goal);
        level.Events.RaisePowerUpUsed(new(secondary, first.Type, second.Type));
        level.Containers.RemoveContainerAt(level.Board[primary]);
        level.Containers.RemoveContainerAt(level.Board[secondary]);
    }

    // RocketHorizontal stands for all rockets here.
    internal void TriggerByRocket(int sourceId, MyBoardItemSquarePosition origin, MyBoardItemSquarePosition pos) =>
        TriggerControl(
            new(pos, TriggeredSourceType.PowerBoost, sourceId, RocketHorizontal), PowerUpClip.DestroyByRocket, (pos - origin).Angle);

    internal void TriggerByBomb(int sourceId, MyBoardItemSquarePosition centre, MyBoardItemSquarePosition pos) =>
        TriggerControl(new(pos, TriggeredSourceType.PowerBoost, sourceId, Bomb), PowerUpClip.DestroyByBomb, (pos - centre).Angle);

    /// <param name="flyer">A propeller, or a boomerang of any colour.</param>
    /// <param name="checkGravity">Whether to apply gravity to the square afterwards, because the caller doesn't.</param>
    internal void TriggerByPropeller(DropItemType flyer, int sourceId, MyBoardItemSquarePosition pos, bool checkGravity)
    {
        isHitByBoomerang = flyer != Propeller;
        TriggerControl(
            new(pos, TriggeredSourceType.PowerBoost, sourceId, Propeller), PowerUpClip.DestroyByPropeller, checkGravity: checkGravity);
        isHitByBoomerang = false;
    }

    internal void TriggerByMultiColorBoosterMultiColorBooster(
        int sourceId, MyBoardItemSquarePosition centre, MyBoardItemSquarePosition pos) =>
        TriggerControl(
            new(pos, TriggeredSourceType.PowerBoost, sourceId, MultiColorBooster), PowerUpClip.DestroyByRainbow, (pos - centre).Angle);

    /// <summary>Hits a single square.</summary>
    /// <param name="checkGravity">Whether to apply gravity to the square afterwards, because the caller doesn't.</param>
    public void TriggerByPowerBoost(int sourceId, MyBoardItemSquarePosition pos, DropItemType source, bool checkGravity) =>
        TriggerControl(
            new(pos, TriggeredSourceType.PowerBoost, sourceId, source), PowerUpClip.DestroyByPropeller, checkGravity: checkGravity);

    /// <summary>
    /// Hits a square. An obstacle protects what lies under it. Without one, a special sweet goes off, unless it is still falling, and any
    /// other sweet is destroyed.
    /// </summary>
    private void TriggerControl(Hit hit, string state, double turn = 0, bool checkGravity = false)
    {
        var square = level.Board[hit.Pos];
        var destroysSweet = false;
        var isCollected = false;
        if (!square.HasObstacleItem && square.Drop is { } drop)
        {
            if (drop.Kind.IsPowerBoost)
            {
                if (square.IsStable) UsePowerBoost(hit.Pos);
            }
            else if (drop.Kind.CandyAffectedByPowerUp)
            {
                destroysSweet = true;
                isCollected = level.Goals.CreateTween(hit.Pos, drop.Kind.Goal, look: drop.Type);
            }
        }
        else if (square.IsEmpty && checkGravity)
        {
            level.Gravity.FindSquareGravity(square);
        }

        level.Hits.TriggerEvent(hit);
        level.Events.AnimateSquareView(hit.Pos);

        if (!destroysSweet || square.Drop is not { } candy) return;
        var hold = checkGravity ? square.Locks.Take("PowerBoost") : null;
        level.Drops.RemoveDropCandy(square, state, turn, isCollected, nearEnd: () =>
        {
            hold?.Release();
            if (checkGravity) level.Gravity.FindSquareGravity(square);
        });
        level.Events.RaiseBoardItemDestroyed(candy.Type);
    }

    /// <summary>Fires a special sweet that is still on its square. Returns false if it has no effect and stays.</summary>
    private bool Fire(MyBoardItemSquarePosition pos, DropItemType type, DropItemType selectedType, Action? atEnd)
    {
        switch (type)
        {
            case Bomb:
                BombConsumer.ConsumeBomb(pos);
                return true;
            case Propeller:
                PropellerConsumer.ConsumePropeller(pos);
                return true;
            case MultiColorBooster:
                return MultiColorBoosterConsumer.ConsumeMultiColorBooster(pos, otherSquare: null, selectedType, atEnd);
            case FourSideRocket:
                RocketConsumer.ConsumeRocketPowerUp(pos, RocketVertical);
                RocketConsumer.ConsumeRocketPowerUp(pos, RocketHorizontal);
                return true;
            default:
                RocketConsumer.ConsumeRocketPowerUp(pos, type);
                return true;
        }
    }

    /// <summary>
    /// Fires only the rainbow's partner, because the rainbow has no targets. The partner goes off on the second square, and the rainbow is
    /// left on the first.
    /// </summary>
    private void UsePartnerAlone(MyBoardItemSquareModel from, MyBoardItemSquareModel to)
    {
        if (to.Drop!.Type == MultiColorBooster) (from.Container, to.Container) = (to.Container, from.Container);
        level.Play(from.Container!, State.SwapBack, (from.Pos - to.Pos).Angle);
        UsePowerBoost(to.Pos, selectedType: None, atEnd: null);
    }

    /// <summary>Fires two special sweets together. Returns false if a rainbow has no targets.</summary>
    /// <param name="primary">The square that one of them was moved from.</param>
    /// <param name="centre">The square that it was moved onto, where both go off.</param>
    private bool FireCombo(MyBoardItemSquarePosition primary, MyBoardItemSquarePosition centre, DropItemType first, DropItemType second)
    {
        switch (first, second)
        {
            case (MultiColorBooster, MultiColorBooster):
                MultiColorBoosterConsumer.ConsumeMultiColorBoosterMultiColorBooster(centre, primary);
                break;
            case (MultiColorBooster, _) or (_, MultiColorBooster):
                var partner = first == MultiColorBooster ? second : first;
                return MultiColorBoosterConsumer.ConsumeMultiColorBooster(centre, otherSquare: primary, partner);
            case (Propeller, Propeller):
                PropellerConsumer.ConsumePropellerPropeller(centre);
                break;
            case (Propeller, Bomb) or (Bomb, Propeller):
                PropellerConsumer.ConsumePropellerBomb(centre);
                break;
            case (Propeller, _) or (_, Propeller):
                PropellerConsumer.ConsumePropellerRocket(first == Propeller ? second : first, centre);
                break;
            case (Bomb, Bomb):
                BombConsumer.ConsumeBombBomb(centre);
                break;
            case (Bomb, _) or (_, Bomb):
                RocketConsumer.ConsumeBombRocket(primary, centre);
                break;
            default:
                RocketConsumer.ConsumeRocketRocket(primary, centre);
                break;
        }
        return true;
    }

    /// <summary>The type that counts in a combination. The four-sided rocket has no combinations of its own.</summary>
    private static DropItemType InCombo(DropItemType type) => type == FourSideRocket ? RocketHorizontal : type;

    private sealed class MergeLock : IDisposable
    {
        private readonly MyBoardItemSquarePosition pos;
        private List<MyBoardItemSquarePosition>? locks;

        public MergeLock(List<MyBoardItemSquarePosition> locks, MyBoardItemSquarePosition pos)
        {
            this.locks = locks;
            this.pos = pos;
            locks.Add(pos);
        }

        public void Dispose()
        {
            locks?.Remove(pos);
            locks = null;
        }
    }
}

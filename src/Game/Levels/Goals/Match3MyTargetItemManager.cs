using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using static Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Levels;

/// <summary>The goals of a play. Sends collected items to them, and reports when they are met.</summary>
public sealed partial class Match3MyTargetItemManager(Level level) : IGoals
{
    /// <summary>The goals, in the level's order.</summary>
    public IReadOnlyList<Match3TargetItemBaseModel> Targets => currentItembaseTargetsItem;

    /// <summary>Whether the level is played for coins and has no goals.</summary>
    public bool IsBonusLevel { get; private set; }

    /// <summary>
    /// The coin counter. It replaces the goals in a bonus level, and in other levels once all goals are met. If a coin is found earlier,
    /// the counter appears with that coin.
    /// </summary>
    public CoinCounter? Coins { get; private set; }

    /// <summary>An item was counted for a goal, or a goal's amount has changed.</summary>
    public event Action<Match3TargetItemBaseModel>? Changed;

    /// <summary>The current area has nothing left to collect. Other areas may have.</summary>
    public event Action? AreaDone;

    /// <summary>All goals are met. This may be raised more than once.</summary>
    public event Action? AllMet;

    /// <summary>A coin was found before there was a counter to fly to.</summary>
    public event Action? CoinFound;

    private readonly List<Match3TargetItemBaseModel> currentItembaseTargetsItem = [];
    private readonly List<(Match3TargetItemEnum Type, SquareGroupBlockModel Block)> candyCollectorTargetItems = [];
    private readonly List<Func<bool>> areaGuards = [];

    /// <summary>The items on their way to a goal or a collector.</summary>
    private readonly List<Match3TargetObjectCommitItem> intCommitsPair = [];

    public void CreateTargetItemModel(Match3TargetItemEnum type, int amount)
    {
        IsBonusLevel = type == CoinObstacle;
        if (!IsBonusLevel) currentItembaseTargetsItem.Add(new(type, amount));
    }

    /// <summary>Registers a block on the board that takes the items that no goal needs any more.</summary>
    public void RegisterCandyCollectorTargetItem(Match3TargetItemEnum type, SquareGroupBlockModel block) =>
        candyCollectorTargetItems.Add((type, block));

    /// <summary>Keeps an area from being left while something other than drops and obstacles is to be collected there.</summary>
    public void StayInAreaWhile(Func<bool> isSomethingLeft) => areaGuards.Add(isSomethingLeft);

    /// <summary>Puts the coin counter where the goals were.</summary>
    public void SetCoinItemView(CoinCounter coins) => Coins = coins;

    public bool AreAllTargetsItemComplete => currentItembaseTargetsItem.TrueForAll(target => target.IsMet);

    /// <summary>Whether all goals will be met when the items on their way have landed.</summary>
    public bool AreTargetsCompleteWithIntCommitPairs =>
        isTargetItemExist && currentItembaseTargetsItem.TrueForAll(target => !target.IsOpen);

    /// <summary>Whether the current area holds nothing that a goal needs, and no item is on its way.</summary>
    public bool AreCurrentBoardAreaTargetsItemComplete => intCommitsPair.Count == 0 && CheckBoardAreaLimits();

    public bool isTargetItemExist => currentItembaseTargetsItem.Count > 0;

    public List<Match3TargetItemBaseModel> GetUnfinishedTargets() => currentItembaseTargetsItem.FindAll(target => !target.IsMet);

    public bool IsTarget(Match3TargetItemEnum type) => CheckAnyType(type) is not null;

    /// <summary>Whether the level has a goal of this very type that is not met yet.</summary>
    public bool IsTargetItemComplete(Match3TargetItemEnum type) => GetTargetItemBaseModel(type) is { IsMet: false };

    public Match3TargetItemBaseModel? GetTargetItemBaseModel(Match3TargetItemEnum type) =>
        currentItembaseTargetsItem.Find(target => target.Type == type);

    public bool CanAdd(Match3TargetItemEnum type) => CanAddMainTargetItem(type) || CanAddToCandyCollector(type);

    public bool CanAddToCandyCollector(Match3TargetItemEnum type) =>
        level.State != BoardStateEnum.Complete && CheckAnyTypeCandyCollector(type) is not null;

    public bool CanAddMainTargetItem(Match3TargetItemEnum type) =>
        level.State != BoardStateEnum.Complete && CheckAnyType(type) is { IsOpen: true };

    /// <summary>Counts items for the goal that takes them.</summary>
    public void AddToTargetItem(Match3TargetItemEnum type, int count) => Credit(CheckAnyType(type), count);

    /// <summary>
    /// Raises a goal's amount, or lowers it if the count is negative. It never falls below the number of items collected.
    /// </summary>
    public void AddToGoalItem(Match3TargetItemEnum type, int count)
    {
        if (CheckAnyType(type) is not { } target) return;
        target.Amount = Math.Max(target.Current, target.Amount + count);
        Changed?.Invoke(target);
    }

    /// <summary>Counts all items that are still on their way.</summary>
    public void PushAllCommits()
    {
        while (intCommitsPair.Count > 0) PushTargetItem(intCommitsPair[0]);
    }

    /// <summary>Sends an item to its goal or to a collector. Returns false if neither needs it.</summary>
    public bool CreateTween(
        MyBoardItemSquarePosition from, Match3TargetItemEnum type, double delay = 0, DropItemType look = DropItemType.None) =>
        CreateTween(from, giver: null, type, delay, look);

    public bool CreateTweenFrom(SquareGroupBlockModel from, Match3TargetItemEnum type, double delay = 0) =>
        CreateTween(from.MainPosition, giver: from, type, delay, look: DropItemType.None);

    public void CreateCoinItemTween(MyBoardItemSquarePosition from, CoinGiverTypeEnum giver)
    {
        // A listener answers by setting the coin counter.
        if (Coins is null) CoinFound?.Invoke();
        if (Coins is not { } coins) return;
        var isAccepted = coins.Expect();
        if (isAccepted) Fly(new(level.GetNewId(), "Coin", from.ToVector2()), delay: 0, coins.AddToCoinItem);
    }

    /// <summary>Checks whether the area or the level is done.</summary>
    public void CheckTargetCompleteTest()
    {
        // The player can't move once all goals are met, so nothing that is left in the area may delay the win.
        if (isTargetItemExist && AreAllTargetsItemComplete) DeclareAllMet();
        else if (level.Board.IsMultipleBoard && AreCurrentBoardAreaTargetsItemComplete) AreaDone?.Invoke();
    }

    internal void DeclareAllMet() => AllMet?.Invoke();

    private bool CreateTween(
        MyBoardItemSquarePosition from, SquareGroupBlockModel? giver, Match3TargetItemEnum type, double delay, DropItemType look)
    {
        if (!CanAdd(type)) return false;
        var target = CanAddMainTargetItem(type) ? CheckAnyType(type) : null;
        var collector = target is null ? CheckAnyTypeCandyCollector(type) : null;

        var commit = CommitPairTarget(target);
        var reservation = collector?.Block.CommitDecrease("DropTween");
        var running = level.Running.AsignAnimation("DropTween");

        var flight = new GoalFlight(level.GetNewId(), type.ToString(), from.ToVector2())
        {
            Goal = target?.Type ?? type,
            Giver = giver is null ? null : (giver, giver.PartsLeft),
            Collector = collector?.Block,
            Look = look,
        };
        Fly(flight, delay, () =>
        {
            PushTargetItem(commit);
            running.Release();
            reservation?.Release();
            if (collector is { Block: var block })
                level.Blocks.DecreaseSquareGroupBlockDurability(new(block.MainPosition, TriggeredSourceType.CandyCollectorTarget));
        });
        return true;
    }

    private Match3TargetObjectCommitItem CommitPairTarget(Match3TargetItemBaseModel? target)
    {
        var commit = new Match3TargetObjectCommitItem(target);
        intCommitsPair.Add(commit);
        target?.Pending += 1;
        return commit;
    }

    // An item that was counted before it landed is not counted again.
    private void PushTargetItem(Match3TargetObjectCommitItem commit)
    {
        var isPending = intCommitsPair.Remove(commit);
        var target = isPending ? commit.Target : null;
        target?.Pending -= 1;
        Credit(target, 1);
    }

    private void Credit(Match3TargetItemBaseModel? target, int count)
    {
        if (target is { IsMet: false })
        {
            target.Current = Math.Clamp(target.Current + count, 0, target.Amount);
            Changed?.Invoke(target);
        }
        CheckTargetCompleteTest();
    }

    private void Fly(GoalFlight flight, double delay, Action land)
    {
        level.Add(flight);
        if (delay > 0) level.Clock.After(delay, Start, level.Life);
        else Start();

        void Start() => level.Show(flight, State.Collect).AtEnd(() =>
        {
            level.Remove(flight);
            land();
        });
    }

    /// <summary>Whether nothing in the current area counts for an open goal.</summary>
    private bool CheckBoardAreaLimits()
    {
        if (areaGuards.Exists(isSomethingLeft => isSomethingLeft())) return false;
        if (CanAddMainTargetItem(Balloon) && level.Board.Any(square => square.IsBalloonSpawnPoint)) return false;

        var drops = level.Board.Select(square => square.Drop).OfType<DropCandyItemModel>();
        if (drops.Any(CheckDropTargetItemBoardArea)) return false;

        var obstacles = level.Board.SelectMany(square => square.Container?.ObstaclesItemModel ?? []);
        if (obstacles.Any(obstacle => CheckObstacleTargetItemBoardArea(obstacle) || CheckNonTargetItemBoardArea(obstacle))) return false;

        var blocks = level.Blocks.All.Where(block => level.Board.ValidatePosition(block.MainPosition));
        if (blocks.Any(block => block.Goals.Any(CanAddMainTargetItem))) return false;

        var goalsToSpawn = level.Board.SelectMany(GetGoalsToSpawn);
        return !goalsToSpawn.Any(goal => CanAddMainTargetItem(goal) && !IsSpawnedInLaterArea(goal));
    }

    /// <summary>The goals that a spawner will still make items for. Sweets are left out, because the next area has more.</summary>
    private IEnumerable<Match3TargetItemEnum> GetGoalsToSpawn(MyBoardItemSquareModel square)
    {
        foreach (var item in square.SpawnPatternType?.RemainingItems ?? [])
        {
            var drop = DropKinds.Exists(item.DropItemType) ? DropKinds.Get(item.DropItemType) : null;
            if (drop is { KeepsArea: true } && level.Limits.Drops.CheckLevelLimit(drop.Type)) yield return drop.Goal;

            var obstacle = ObstacleKinds.Exists(item.ObstacleItemType) ? ObstacleKinds.Get(item.ObstacleItemType) : null;
            if (obstacle is not null && level.Limits.Obstacles.CheckLevelLimit(obstacle.Family)) yield return obstacle.AreaGoal;
        }
    }

    private bool IsSpawnedInLaterArea(Match3TargetItemEnum goal)
    {
        var laterAreas = level.Board.BoardBaseAreas.SkipWhile(area => area != level.Board.ActiveArea).Skip(1);
        return laterAreas.Any(area =>
            level.Board.GetAllSquares.Any(square => area.Contains(square.Pos) && GetGoalsToSpawn(square).Contains(goal)));
    }

    private bool CheckDropTargetItemBoardArea(DropCandyItemModel drop) =>
        (drop.Kind.KeepsArea && CanAddMainTargetItem(drop.Kind.Goal))
        || ((drop.IsLadyBugOn || drop.IsBugChoosen) && CanAddMainTargetItem(JarRedBug));

    private bool CheckObstacleTargetItemBoardArea(BoardCandyObstacleItemModel obstacle) =>
        CanAddMainTargetItem(obstacle.Kind.AreaGoal) && !(obstacle.Kind.StaysForGood && IsNextBoardAreaContains(obstacle.Kind.AreaGoal));

    /// <summary>
    /// Whether the next area has obstacles for this goal. If so, letter boxes and sunflowers, which never run out, may be left behind.
    /// </summary>
    private bool IsNextBoardAreaContains(Match3TargetItemEnum goal)
    {
        var nextArea = level.Board.BoardBaseAreas.SkipWhile(area => area != level.Board.ActiveArea).ElementAtOrDefault(1);
        if (nextArea is null) return false;
        var obstacles = level.Board.GetAllSquares.Where(square => nextArea.Contains(square.Pos))
            .SelectMany(square => square.Container?.ObstaclesItemModel ?? []);
        return obstacles.Any(obstacle => obstacle.Kind.AreaGoal == goal);
    }

    /// <summary>Whether this is a money bank in a level without goals.</summary>
    private bool CheckNonTargetItemBoardArea(BoardCandyObstacleItemModel obstacle) =>
        !isTargetItemExist && obstacle.Type == ObstacleItemType.MoneyBankObstacle;

    /// <summary>The goal for which the next item of this type counts.</summary>
    private Match3TargetItemBaseModel? CheckAnyType(Match3TargetItemEnum type)
    {
        // An item counts first for a goal that takes several kinds. Once that goal is full, it counts for the goal of its own kind.
        var widerGoal = currentItembaseTargetsItem.Find(target => GetSpecialItemIfExist(target.Type, type) != None);
        var exactGoal = GetTargetItemBaseModel(type);
        if (widerGoal is { IsOpen: true }) return widerGoal;
        return exactGoal ?? widerGoal;
    }

    private (Match3TargetItemEnum Type, SquareGroupBlockModel Block)? CheckAnyTypeCandyCollector(Match3TargetItemEnum type)
    {
        foreach (var collector in candyCollectorTargetItems)
        {
            if (Takes(collector.Type, type) && collector.Block.GetCommitedDurability > 0
                && level.Board.ValidatePosition(collector.Block.MainPosition)) return collector;
        }
        // A collector for pink jelly also takes pink fruits, if no collector for fruits does.
        return type == PinkFruit ? CheckAnyTypeCandyCollector(PinkJelly) : null;
    }

    /// <summary>Whether a goal counts items of this type.</summary>
    internal static bool Takes(Match3TargetItemEnum goal, Match3TargetItemEnum type) =>
        goal == type || GetSpecialItemIfExist(goal, type) != None;

    /// <summary>Returns the goal if it also counts this other type, and None otherwise.</summary>
    internal static Match3TargetItemEnum GetSpecialItemIfExist(Match3TargetItemEnum goal, Match3TargetItemEnum type) => (goal, type) switch
    {
        (BlueCup2, BlueCup) or (IceLayer, IceLayer2) or (IceLayer2, IceLayer) => goal,
        (AnyPowerUp, Bomb or Rocket or MultiColorBooster or Propeller) => goal,
        _ => None,
    };
}

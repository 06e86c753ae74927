using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Time;
using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.PowerUps;

/// <summary>The boosters of one play: those chosen before it, those of a winning streak, and special sweets that were bought.</summary>
public sealed partial class MyMatch3BoosterManager : IMoveMechanic
{
    /// <summary>The effect of the whisk that flies over the board.</summary>
    public const string FlyOver = "FlyingWhisk";

    /// <summary>The special sweet that each step of a winning streak adds.</summary>
    private static readonly DropItemType[] StreakSweets = [RocketHorizontal, Bomb, MultiColorBooster];

    private static readonly (TutorialDataType Lesson, Match3BoosterType Booster)[] Lessons =
    [
        (TutorialDataType.BoosterBombRocketClaim, Match3BoosterType.TNTAndKnife),
        (TutorialDataType.BoosterMultiColorBoosterClaim, Match3BoosterType.MagicBowl),
        (TutorialDataType.BoosterDoublePropellerClaim, Match3BoosterType.FlyingWhisk),
    ];

    private const double StreakDelay = 1;
    private const double StreakInterval = 0.25;

    /// <summary>The speed of <see cref="FlyOver"/>, in squares a second.</summary>
    private const double AnimationSpeed = 10;

    /// <summary>The boosters that are used on the board during the level.</summary>
    public InLevelBoosters InLevel { get; }

    /// <summary>The step of the winning streak, from 0 to 3. It has to be set before the level starts.</summary>
    public int StreakStep { get; set; }

    /// <summary>
    /// Shows how the streak's sweets fly to their squares, and then calls the given action. Without a show, the sweets simply appear.
    /// </summary>
    public Action<IReadOnlyList<(MyBoardItemSquarePosition Place, DropItemType Sweet)>, Action>? StreakShow { get; set; }

    /// <summary>The number of moves after which the boosters come. 0 is the start of the level.</summary>
    public int GetBoosterActivationMoveNumber { get; init; }

    public bool CheckAnyBoosterSelected => selectedBoosters.Boosters.Count > 0;

    /// <summary>Whether the player has chosen a booster, or the streak brings one.</summary>
    public bool BringsAny => CheckAnyBoosterSelected || StreakStep > 0;

    private readonly Level level;
    private readonly IBoosterStock stock;
    private readonly Match3BoosterItemSelection selectedBoosters;
    private readonly List<Match3BoosterType> toTakeLater = [];
    private bool countsAsTry;
    private bool isPlayedBoosterRushAnimation;
    private int moves;

    public MyMatch3BoosterManager(
        Level level, MyPowerBoostHandler powerUps, IBoosterStock stock, Match3BoosterItemSelection? selection = null)
    {
        this.level = level;
        this.stock = stock;
        selectedBoosters = selection ?? Match3BoosterItemSelection.Nothing;
        InLevel = new(level, powerUps, stock);
        powerUps.PropellerConsumer.IsDoubled = selectedBoosters.Contains(Match3BoosterType.FlyingWhisk);
        // The whisk works from the first move on, even if it flies over the board later. Boosters from a timer are unlimited.
        if (selectedBoosters.Boosters.Contains((Match3BoosterType.FlyingWhisk, IsFromTimer: false))) UseUp(Match3BoosterType.FlyingWhisk);
        level.Mechanics.Add(MoveOrder.Boosters, this);
    }

    public void RegisterMove()
    {
        moves++;
        if (moves == GetBoosterActivationMoveNumber && BringsAny && level.State != BoardStateEnum.Complete) ActivateAtRest();
    }

    /// <summary>Places the boosters once the board is at rest. The player's input is locked until they are placed.</summary>
    public void ActivateAtRest(double delay = 0) => level.Clock.Run(WaitAndActivateBoosters(delay), level.Life);

    /// <summary>Picks a booster to recommend to a player who keeps losing, among those that the player already knows.</summary>
    public static Match3BoosterType CheckRecommendationBooster(MyMatch3LevelResultTracker results, TutorialManager tutorials, Dice dice)
    {
        if (results.GetPlayPerformanceConclusion() != Match3LevelResultType.LosesInRow) return Match3BoosterType.None;
        var known = Lessons.Where(lesson => tutorials.IsTutorialComplete(lesson.Lesson)).ToList();
        return known.Count == 0 ? Match3BoosterType.None : dice.Pick(known).Booster;
    }

    /// <summary>The lesson that introduces a booster.</summary>
    public static TutorialDataType LessonOf(Match3BoosterType type) => Lessons.First(lesson => lesson.Booster == type).Lesson;

    public static IReadOnlyList<DropItemType> SweetsOfStreak(int step) => [.. StreakSweets.Take(step)];

    /// <summary>Places the sweets of the chosen boosters, and then those of the streak.</summary>
    public void ActiveBoosters(Action? onComplete = null)
    {
        if (!CheckAnyBoosterSelected)
        {
            ActiveStreakBoosters(onComplete);
            return;
        }
        var sweetCount = selectedBoosters.Boosters.Sum(booster => SweetsOf(booster.Type).Length);
        var boosterItemPositions = new Queue<MyBoardItemSquarePosition>(level.PowerUpPlaces.GetPowerUpPosWithRules(sweetCount));
        foreach (var (type, isFromTimer) in selectedBoosters.Boosters)
        {
            if (type == Match3BoosterType.FlyingWhisk)
            {
                // The constructor has already used it up.
                PlayDoublePropellerAnimation();
                continue;
            }
            var hasRoom = boosterItemPositions.Count > 0;
            foreach (var sweet in SweetsOf(type))
                if (boosterItemPositions.TryDequeue(out var pos)) level.PowerUpPlaces.CreatePowerUpAt(pos, sweet);
            if (hasRoom && !isFromTimer) UseUp(type);
        }
        level.WaitAndCall(StreakDelay, () => ActiveStreakBoosters(onComplete));
    }

    /// <summary>Places the sweets of the winning streak, at most once a level. If there isn't room for all of them, none comes.</summary>
    public void ActiveStreakBoosters(Action? onComplete = null)
    {
        var sweets = SweetsOfStreak(StreakStep);
        var places = level.PowerUpPlaces.GetPowerUpPosWithRules(sweets.Count);
        if (sweets.Count == 0 || isPlayedBoosterRushAnimation || places.Count < sweets.Count)
        {
            onComplete?.Invoke();
            return;
        }
        isPlayedBoosterRushAnimation = true;
        var holds = new List<Hold>();
        foreach (var place in places.Take(sweets.Count)) holds.Add(level.Board.LockSquare(place, "Streak"));

        if (StreakShow is null) Place(StreakInterval);
        else StreakShow([.. places.Zip(sweets)], () => Place(interval: 0));

        void Place(double interval)
        {
            foreach (var (i, hold) in holds.Index())
            {
                level.WaitAndCall(i * interval, () =>
                {
                    hold.Release();
                    level.PowerUpPlaces.CreatePowerUpAt(places[i], sweets[i]);
                });
            }
            // The wait is the same even if all sweets appear at once.
            level.WaitAndCall(sweets.Count * StreakInterval, () => onComplete?.Invoke());
        }
    }

    /// <summary>Places special sweets that the player has bought. Those that find no room are left out.</summary>
    public void CreatePowerUps(IReadOnlyList<DropItemType> kinds)
    {
        foreach (var (place, kind) in level.PowerUpPlaces.GetPowerUpPosWithRules(kinds.Count).Zip(kinds))
            level.PowerUpPlaces.CreatePowerUpAt(place, kind);
    }

    /// <summary>
    /// Called at the first move, from which the play counts as a try. Boosters that were placed before that move are used up now.
    /// </summary>
    public void UseBoosters()
    {
        countsAsTry = true;
        foreach (var type in toTakeLater) Take(type);
        toTakeLater.Clear();
    }

    private static DropItemType[] SweetsOf(Match3BoosterType type) => type switch
    {
        Match3BoosterType.TNTAndKnife => [Bomb, RocketHorizontal, RocketVertical],
        Match3BoosterType.MagicBowl => [MultiColorBooster],
        _ => [],
    };

    // If the play ends before it counts as a try, the player keeps the booster.
    private void UseUp(Match3BoosterType type)
    {
        if (countsAsTry) Take(type);
        else toTakeLater.Add(type);
    }

    private void Take(Match3BoosterType type)
    {
        if (stock.Take(type)) level.Events.RaiseBoosterUsed(type);
    }

    /// <summary>Flies a whisk over the whole area in play, from the bottom left to the top right.</summary>
    private void PlayDoublePropellerAnimation()
    {
        // Both ends of the flight are outside the screen.
        var from = level.Board.ActiveArea.StartPosition;
        var to = level.Board.ActiveArea.EndPosition;
        (double X, double Y) start = (from.SquareCol - 4, from.SquareRow - 6);
        (double X, double Y) end = (to.SquareCol + 5, to.SquareRow + 7);
        var length = Math.Sqrt(Math.Pow(end.X - start.X, 2) + Math.Pow(end.Y - start.Y, 2));
        var flight = new EasedMotion(level.Clock.Now, length / AnimationSpeed, start, end, AutoEase.Linear);
        level.Add(new Effect(level.GetNewId(), FlyOver, start) { Motion = flight }, PowerUpClip.Fly);
    }

    private IEnumerable<Wait> WaitAndActivateBoosters(double delay)
    {
        var input = level.LockUserInterActionActions("Boosters");
        yield return Wait.Until(() => level.IsAtRest, every: 0.25);
        yield return Wait.Seconds(0.5 + delay);
        if (level.State == BoardStateEnum.Complete) input.Release();
        else ActiveBoosters(input.Release);
    }
}

using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.Competitive;

/// <summary>
/// Spring Masters and Bomb Dash: the player collects points in levels against four rivals. The first place is paid when the period ends.
/// </summary>
public sealed class Vexo_CommonEventController : StoredContest<EventUsers>
{
    public const int MaxUsers = 5;

    /// <summary>The number under which the claim of the start reward is stored.</summary>
    private const int StartClaim = 1;

    public EventType CurrentEvent { get; }

    public string eventIconInPanel => IsSpring ? "races/SpringToken" : "races/BombToken";

    /// <summary>Whether the player has had the start reward of this period.</summary>
    public bool IsInfLifeRewardCollectedAndEventStarted => Store.GetClaimedValue(EventName, StartClaim) != 0;

    public override RewardList StartReward => IsInfLifeRewardCollectedAndEventStarted ? [] : figures.StartReward;

    public override int ListenerOrder => IsSpring ? LevelListenerOrder.SpringMasters : LevelListenerOrder.BombDash;

    /// <summary>Whether the player can score now. Spring Masters counts points only with an internet connection.</summary>
    public bool CanCollectReward => !IsSpring || !Game.GameUtilities.IsInternetOff;

    private bool IsSpring => CurrentEvent == EventType.SpringSession;

    private readonly LeaderboardFigures figures;

    private Vexo_CommonEventController(
        Vexo_EventsStarterController events, Vexo_BotHandler bots, EventType kind, LeaderboardFigures figures,
        string eventName, string dataKey, string scoreKey) : base(events, bots, eventName, dataKey, scoreKey)
    {
        CurrentEvent = kind;
        this.figures = figures;
    }

    public static Vexo_CommonEventController Of(
        EventType kind, Vexo_EventsStarterController events, Vexo_BotHandler bots, LeaderboardsData data) => kind == EventType.SpringSession
        ? new(events, bots, kind, data.SpringMasters, EventKeys.SpringMasters, DBKeys.SpringDataKey, DBKeys.SpringScore)
        : new(events, bots, kind, data.BombDash, EventKeys.BombDash, DBKeys.BlastDataKey, DBKeys.BlastScore);

    public override EventsNames? GetMyName() => IsSpring ? EventsNames.SpringSeasonEvent : EventsNames.LikeFeverEvent;

    // The data key appears when the player joins. Levels won before that don't count.
    public override bool IsEventRunning() => IsOffered && HasDataKey;

    public override EventStateData GetEventStateData() => new(eventIconInPanel, Score, target: 0);

    public override RewardList RewardsOf(int place) => place == 1 ? figures.RewardDataSO : [];

    public override string RankText(int place) => place > 0 ? $"0{place}" : "--";

    public override void DropDestroyed(DropItemType drop)
    {
        if (!IsSpring && drop == DropItemType.Bomb) Tally.IncreaseScore();
    }

    // Two rainbows swapped together are worth only one point.
    public override void SwapMade(SwapType swap)
    {
        if (swap == SwapType.MultiColorBooster_MultiColorBooster) CountSpringPoints(1);
    }

    public override void MultiColorBoosterUsed(SwapType swap, int squares)
    {
        if (swap != SwapType.MultiColorBooster_MultiColorBooster) CountSpringPoints(squares);
    }

    public override void OnPointsWon(int points)
    {
        AddScore(points);
        LastAddedProgress += points;
    }

    protected override EventUserClass<EventUsers> GenerateNewData()
    {
        Game.SPrefs.SetInt(EventScoreKey, 0);
        Store.SetClaimedValue(EventName, StartClaim, 1);
        var baseTime = Game.GameUtilities.BotScoreIncreaseBaseTimer;
        var extraSeconds = Bots.Dice.Next(figures.BotTimersMin, figures.BotTimersMax);
        var paces = Bots.GetBotTimersNew(MaxUsers - 1, extraSeconds, minimum: 20);
        return new()
        {
            BaseTime = baseTime,
            PlayTimeAtStartTime = baseTime + extraSeconds,
            eventGrpUsers = [.. paces.Select(pace => Bots.GenerateBotData(new EventUsers(), InTime(pace)))],
        };
    }

    protected override bool IsComplete(int rowCount) => rowCount == MaxUsers;

    protected override bool HasPlace(EventUsers row) => row.ReachScore > row.StartScore;

    // After each level, a new total is drawn: 3 to 5 times the number of levels so far. The highest total counts.
    protected override void UpdateBotScore(EventUsers bot, long startDate, int levels)
    {
        var dice = new Dice((ulong)startDate, bot.UserID);
        for (var level = 1; level <= levels; level++)
            bot.ReachScore = Math.Max(bot.ReachScore, bot.StartScore + level * dice.Next(3, 6));
    }

    private void CountSpringPoints(int points)
    {
        if (IsSpring && CanCollectReward) Tally.IncreaseScore(points);
    }
}

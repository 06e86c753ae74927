/*
 * Gives the framework tests a small event with a basket of cherries per period. Cleared sweets go
 * to the tally, and OnPointsWon moves the points of a won level into the current basket. A basket
 * with ten unpaid cherries makes PendingRewards offer coins, and MarkCollected then records the
 * payment. The nested Feature registers the event, while Driven builds a game around it.
 */
using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Tests.Events.Framework;

/// <summary>
/// An event for tests: each sweet cleared in a won level counts as a cherry, and ten cherries pay 100 coins. It runs from Monday to
/// Wednesday.
/// </summary>
internal sealed class CherryHunt : Vexo_IBasicEvent
{
    /// <summary>
    /// The eventName must equal the name given to the base constructor. Tests replace parts of this
    /// text, so its keys and spelling matter to them too.
    /// </summary>
    public const string Calendar = """
        { "events": [ { "eventName": "Cherries", "title": "Event/TaskHunt", "unlockedAt": 5, "timerType": "Weekly",
            "endDay": "Wednesday" } ] }
        """;

    public PeriodRecord<Basket> Record { get; }

    /// <summary>
    /// Calls in the order they arrived; tests compare the whole list, so a new entry here breaks
    /// them.
    /// </summary>
    public List<string> Heard { get; } = [];

    /// <summary>
    /// An ended basket is offered without checking its cherries, because the condition given to
    /// Keep already retains only those that are due.
    /// </summary>
    public override RewardList PendingRewards => Record.Ended is not null || IsDue(Record.Current) ? [new(RewardTypes.Coin, 100)] : [];

    public CherryHunt(Vexo_EventsStarterController events) : base(events, "Cherries") =>
        Record = Keep<Basket>(owes: ended => IsDue(ended.Record));

    public static DrivenGame Driven(int level = 5, params Func<IFeature>[] otherFeatures) => new()
    {
        Level = level,
        Data = { [EventCalendarData.File] = Calendar },
        Features = () =>
        [
            new Game.LevelScreens.LevelRoadFeature(), new EventsFeature(), .. otherFeatures.Select(make => make()), new Feature(),
        ],
    };

    /// <summary>
    /// Fetch the event again after a restart, since each start constructs a new one.
    /// </summary>
    public static CherryHunt In(DrivenGame game) => game.Events.GetEvent<CherryHunt>()!;

    public override EventStateData GetEventStateData() => new("drops/RedColor", Record.Current?.Cherries ?? 0, 10);

    public override void OnPeriodBegan(EventPeriod period) => Heard.Add($"began {period.Start.Day}");

    public override void OnPeriodEnded(EventPeriod period) => Heard.Add($"ended {period.Start.Day}");

    public override void OnGameEventTarget(EventGoalTarget goal, int amount) => Heard.Add($"{goal} {amount}");

    public override void OnLevelWin(LevelOutcome outcome) => Heard.Add("won");

    public override void OnLevelLose(LevelOutcome outcome) => Heard.Add("lost");

    public override void DropDestroyed(DropItemType drop) => Tally.IncreaseScore();

    public override void OnPointsWon(int points)
    {
        // The basket is changed at once, while LastAddedProgress holds the points that have yet to
        // fly to the button.
        Record.Change(basket => basket.Cherries += points);
        LastAddedProgress += points;
    }

    protected override void MarkCollected()
    {
        // Settles the ended basket before the current one, as PendingRewards does. The current one
        // keeps its cherries and is only marked, so it isn't due again.
        if (Record.Ended is not null) Record.ForgetEnded(basket => basket.IsPaid = true);
        else Record.Change(basket => basket.IsPaid = true);
    }

    /// <summary>
    /// Ten unpaid cherries are due; nine, a paid basket or no basket are not.
    /// </summary>
    private static bool IsDue(Basket? basket) => basket is { Cherries: >= 10, IsPaid: false };

    public sealed class Basket
    {
        public int Cherries { get; set; }
        public bool IsPaid { get; set; }
    }

    private sealed class Feature : IFeature
    {
        public void PlugInto(GameApp app)
        {
            // EventsFeature has to be plugged in earlier, which is why Driven lists this feature
            // last.
            var events = app.Find<EventsFeature>()!.Events!;
            events.Show(new CherryHunt(events), new("Cherries", () => new Notice(app.Ui, "Hunt", "The hunt"))
            {
                FirstTime = () => new Notice(app.Ui, "Hunt", "An invitation"),
            });
        }
    }
}

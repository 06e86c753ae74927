/*
 * Fills the events framework with invented events, so that a scene can show the whole calendar
 * without any event's real rules. A derived scene calls Fill first, which passes one MadeUp event
 * per calendar row to the framework, and then OpenHome if it needs the home screen. Progress, card
 * and places are looked up by event name, and the time is fixed by ChangeOptions.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Framework;

/// <summary>A small scene with a made-up event for each row of the calendar, on Tuesday, 9 March 2027.</summary>
public abstract class AllEventsScene : EventScene
{
    /// <summary>
    /// Starts at 17:36 UTC and adds the seconds of the stage's clock, so countdowns still run
    /// although the date is made up.
    /// </summary>
    protected override GameOptions ChangeOptions(GameOptions usual) =>
        usual with { DeviceTime = () => new DateTime(2027, 3, 9, 17, 36, 0, DateTimeKind.Utc).AddSeconds(Stage.Clocks.Real.Now) };

    /// <summary>Sets the player's level, and adds an event for each row of the calendar. Task hunt has a prize to claim.</summary>
    protected void Fill(int level)
    {
        // Stored before the loop, because the first use of Events plugs the framework in.
        Game.SPrefs.SetInt(DBKeys.Level, level);
        Game.SPrefs.SetInt(DBKeys.CoinsStorage, 2450);
        foreach (var row in Events.Calendar.Events)
        {
            var title = Ui.Texts[row.Title];
            Events.Show(
                new MadeUp(Events, row.EventName, ProgressOf(row.EventName)),
                new(title, () => new Notice(Ui, title, Ui.Texts["Events/Invite"]))
                {
                    Card = CardOf(row.EventName),
                    Places = PlacesOf(row.EventName),
                });
        }
    }

    protected UICanvasController OpenHome()
    {
        // Make has to come first: Screen is taken as set once the view has been made.
        Ui.SceneLayer.Add(App.Home.Make().View);
        return App.Home.Screen!;
    }

    /// <summary>
    /// Only task hunt has reached its target, 20 of 20. Null means an event without progress, which
    /// is still shown.
    /// </summary>
    private static EventStateData? ProgressOf(string eventName) => eventName switch
    {
        EventKeys.SeasonPass => new("season/Key", 2, 4),
        EventKeys.CookRush => new("drops/GreenColor", 186, 300),
        EventKeys.TaskHunt => new("drops/Bomb", 20, 20),
        EventKeys.BoosterFeast => new("drops/BlueColor", 140, 250),
        _ => null,
    };

    private static string? CardOf(string eventName) => eventName switch
    {
        EventKeys.SeasonPass => "season/EventCardSeasonPass",
        EventKeys.CookRush => "season/EventCardCookRush",
        EventKeys.TaskHunt => "season/EventCardTaskHunt",
        EventKeys.BoosterFeast => "season/EventCardBoosterFeast",
        _ => null,
    };

    private static EventPlaces PlacesOf(string eventName) => eventName switch
    {
        EventKeys.DailyQuests or EventKeys.SpinWheel or EventKeys.PlayTime => EventPlaces.Entry,
        EventKeys.WeeklyMenu or EventKeys.EndlessTreasure => EventPlaces.None,
        _ => EventPlaces.SideButton | EventPlaces.Card,
    };

    private sealed class MadeUp(Vexo_EventsStarterController events, string name, EventStateData? state) : Vexo_IBasicEvent(events, name)
    {
        /// <summary>
        /// Without a state, the comparison with true fails and the list is empty. Once
        /// MarkCollected has stored 1 for claim 0, the prize isn't offered again.
        /// </summary>
        public override RewardList PendingRewards =>
            state?.CanCollectReward == true && Store.GetClaimedValue(EventName, claim: 0) == 0
                ? [new(RewardTypes.Coin, 100), new(RewardTypes.TapBreaker, 1)] : [];

        public override EventStateData? GetEventStateData() => state;

        protected override void MarkCollected() => Store.SetClaimedValue(EventName, claim: 0, value: 1);
    }
}

using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Framework;

/// <summary>A small scene with a made-up event for each row of the calendar, on Tuesday, 9 March 2027.</summary>
public abstract class AllEventsScene : EventScene
{
    protected override GameOptions ChangeOptions(GameOptions usual) =>
        usual with { MachineTime = () => new DateTime(2027, 3, 9, 17, 36, 0, DateTimeKind.Utc).AddSeconds(Stage.Clocks.Real.Now) };

    /// <summary>Sets the player's level, and adds an event for each row of the calendar. Task hunt has a prize to claim.</summary>
    protected void Fill(int level)
    {
        Game.SPrefs.SetInt(DBKeys.Level, level);
        Game.SPrefs.SetInt(DBKeys.CoinsStorage, 2450);
        foreach (var row in Events.Calendar.Events)
        {
            var (card, state) = row.EventName switch
            {
                EventKeys.SeasonPass => ("season/EventCardSeasonPass", new EventStateData("season/Key", 2, 4)),
                EventKeys.CookRush => ("season/EventCardCookRush", new("drops/GreenColor", 186, 300)),
                EventKeys.TaskHunt => ("season/EventCardTaskHunt", new("drops/Bomb", 20, 20)),
                EventKeys.BoosterFeast => ("season/EventCardBoosterFeast", new("drops/BlueColor", 140, 250)),
                _ => ((string?)null, (EventStateData?)null),
            };
            var title = Ui.Texts[row.Title];
            Events.Show(new MadeUp(Events, row.EventName, state), new(title, () => new Notice(Ui, title, Ui.Texts["Events/Invite"]))
            {
                Card = card,
                Places = row.EventName switch
                {
                    EventKeys.DailyQuests or EventKeys.SpinWheel or EventKeys.PlayTime => EventPlaces.Entry,
                    EventKeys.WeeklyMenu or EventKeys.EndlessTreasure => EventPlaces.None,
                    _ => EventPlaces.SideButton | EventPlaces.Card,
                },
            });
        }
    }

    protected UICanvasController OpenHome()
    {
        Ui.SceneLayer.Add(App.Home.Make().View);
        return App.Home.Screen!;
    }

    private sealed class MadeUp(Vexo_EventsStarterController events, string name, EventStateData? state) : Vexo_IBasicEvent(events, name)
    {
        public override RewardList PendingRewards =>
            state?.CanCollectReward == true && Store.GetClaimedValue(EventName, 0) == 0
                ? [new(RewardTypes.Coin, 100), new(RewardTypes.TapBreaker, 1)] : [];

        public override EventStateData? GetEventStateData() => state;

        protected override void MarkCollected() => Store.SetClaimedValue(EventName, 0, 1);
    }
}

/*
 * Puts the shared pieces into one dialog, fed by the made-up cook rush event, and then drives them
 * in two steps. The first fills the bar and queues two step animations; the second moves the
 * calendar close to the event's end, to check the countdown.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Framework;

/// <summary>The parts that event screens share: goals, a progress bar, dates and a countdown.</summary>
public sealed class EventPiecesScene : AllEventsScene
{
    protected override void Build()
    {
        Fill(level: 27);
        Events.BeginNow(EventKeys.CookRush);
        var cookRush = Events.AllMyEventsGameObject.First(one => one.EventName == EventKeys.CookRush);
        QuestTaskGoal red = new("drops/RedColor", EventGoalTarget.RedCandy, 200);
        QuestTaskGoal bomb = new("drops/Bomb", EventGoalTarget.TNT, 15);
        // One, two and three goals, with a goal repeated in the last. The copy made by "with" asks
        // for 15 and leaves red itself at 200.
        QuestTaskGoal[][] tasks = [[red], [red, bomb], [red with { requiredAmount = 15 }, bomb], [red, bomb, red]];
        var bar = new EventTargetProgressBar(Ui, 600);
        var clock = Ui.Text("");
        var played = new List<int>();
        bar.UpdateFillBar(cookRush.GetEventStateData()!);
        // A step is noted when its animation ends, just before done reports it to the bar, so the
        // list shows order as well as number.
        bar.PlayStepAnimation = (step, done) => bar.Grow(1.1f, 0.1).Then().Shrink(1, 0.1).Then(() =>
        {
            played.Add(step);
            done();
        });

        new OnlineEventTimer(Ui, cookRush).AddText(clock);
        Ui.Open(new Dialog(Ui, Ui.Texts["Event/CookRush"], Theme.Orange)).Content.Put(
            new Row(Gap.Large, tasks.Select(goals => new EventTargetView(Ui).SetUI(new(goals)))),
            bar, clock, new EventDateParser(Ui, cookRush.Timer));

        Step("reach two steps", () =>
        {
            bar.UpdateFillBar(new("drops/GreenColor", currentProgress: 300, target: 300));
            bar.AddStepAnimationInQue(1);
            bar.AddStepAnimationInQue(2);
        });
        Expect("each is played once", () => played is [1, 2]);
        var timeLeft = new TimeSpan(hours: 6, minutes: 24, seconds: 30);
        // Jumps by the time to the end less 6:24:30, so exactly that much is left. The check
        // leaves out the seconds, because the clock may have moved on by up to 30 of them.
        Step("come to the last day", () => Game.Calendar.Jump(cookRush.Timer.Period!.Value.End - Game.Days.Now - timeLeft));
        Expect("the clock shows hours, minutes and seconds", () => clock.Text.StartsWith("06:24:", StringComparison.Ordinal));
    }
}

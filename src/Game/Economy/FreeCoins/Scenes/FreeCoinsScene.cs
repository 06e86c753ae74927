/*
 * Plays one round of the free coins: it opens the panel from the side button, collects, skips the
 * chest and moves the calendar in two jumps. All steps share one panel and one game, so each check
 * rests on the steps before it.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

public sealed class FreeCoinsScene : EconomyScene
{
    protected override void Build()
    {
        Plug(new FreeCoinsFeature());
        var panel = OpenFromSide<Dialog>("Free coins").Content.Children.OfType<Vexo_FreeCoinsPanel>().Single();

        Expect("no wait is shown", () => panel.TimerText.Text == "Ready!");
        Step("collect", () => Click(panel.ClaimButon));
        Expect("it pays, and the wait begins", () =>
            Coins == 500 + 25 && !panel.ClaimButon.IsEnabled && panel.TimerText.Text.Contains("h : "));
        Step("take the chest", SkipShows);
        Step("wait three and a half hours", () => Game.Calendar.Jump(TimeSpan.FromHours(3.5)));
        // With under 30 minutes left the hours are dropped, so the text starts with the minutes.
        Expect("less than half an hour is left", () => panel.TimerText.Text.StartsWith("29m : ", StringComparison.Ordinal));
        Step("wait the rest", () => Game.Calendar.Jump(TimeSpan.FromHours(0.5)));
        Expect("the coins are due again", () => panel.ClaimButon is { IsEnabled: true, Text: "Collect" });
    }
}

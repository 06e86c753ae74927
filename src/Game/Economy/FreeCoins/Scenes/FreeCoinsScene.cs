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
        Expect("it pays, and the wait begins", () => Coins == 525 && !panel.ClaimButon.IsEnabled && panel.TimerText.Text.Contains("h : "));
        Step("take the chest", SkipShows);
        Step("wait three and a half hours", () => Game.Calendar.Jump(TimeSpan.FromHours(3.5)));
        Expect("the hours are gone from the label", () => panel.TimerText.Text.StartsWith("29m : ", StringComparison.Ordinal));
        Step("wait the rest", () => Game.Calendar.Jump(TimeSpan.FromHours(0.5)));
        Expect("they are due again", () => panel.ClaimButon is { IsEnabled: true, Text: "Collect" });
    }
}

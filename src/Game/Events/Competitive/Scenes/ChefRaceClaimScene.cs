/*
 * Joins a race with the full target scored, and checks that the prize can be claimed just once.
 */
namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ChefRaceClaimScene : RivalScene
{
    protected override void Build()
    {
        var page = Open<Vexo_ChefRace_PlayAreaPopup>(Join(Race(), minutesAgo: 29, points: Vexo_ChefRaceController.EventTarget).Shown);
        var coins = Coins;
        Expect("nothing can be claimed while the player drives", () => !page.ClaimButton.IsVisible);
        // The claim button stays hidden during the drive, so the click has to wait.
        Step("let the player arrive", () => AdvanceTime(2));
        Step("claim", () => Click(page.ClaimButton));
        Expect("the prize is paid, and can't be claimed again",
            () => Coins > coins && page.ClaimButton is { Text: "Claimed", IsEnabled: false });
    }
}

/*
 * Takes the player from 7 to 12 points in a running race, and checks the lead and the hidden claim
 * button.
 */
namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ChefRaceScene : RivalScene
{
    protected override void Build()
    {
        var race = Join(Race(), minutesAgo: 18, points: 7);
        var page = Open<Vexo_ChefRace_PlayAreaPopup>(race.Shown);
        Step("let the vehicles drive", () => AdvanceTime(1));
        Step("overtake", () => race.Rules.AddScore(5));
        Step("let the player's vehicle drive", () => AdvanceTime(1));
        // Lane 0 is the player's. It is also compared with itself, and a tie counts as leading.
        Expect("the player leads, but has no prize yet",
            () => page.userBlocksAr.All(lane => lane.carBlock.X <= page.userBlocksAr[0].carBlock.X) && !page.ClaimButton.IsVisible);
        Step("look into the gift", () => Click(page.userBlocksAr[0].carRace_RankButton!));
    }
}

/*
 * Walks through one league from joining to payment. The teammates' points are set before the
 * player enters and scores, then the scene checks the member list and a profile, ends the event,
 * and claims the prize.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Friends;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Team.Scenes;

/// <summary>The league while it runs, and at its end.</summary>
public sealed class TeamLeagueScene : TeamEventScene
{
    protected override void Build()
    {
        Reach(EventKeys.TeamLeague);
        // The teammates have 300 points together, and the player 38.
        GiveMates(EventKeys.TeamLeague, 96, 81, 64, 33, 20, 4, 2);
        Enter();
        var league = App.Plug(new TeamLeagueFeature()).League!;
        league.IncreaseScore(38);
        OpenEvent(league);
        // Read before the league ends, so the last check can tell that the claim has added coins.
        var coins = Game.MyDB.GetRewardData(RewardTypes.Coin);

        Step("look at the teammates", () => Tap("My team"));
        // The team's score counts the player's own 38 points on top of the teammates' 300, which
        // makes 338.
        Expect("the members are listed, and their points add up", () => Says("Nonno Gino") && league.Record?.GetTeamScore() == 300 + 38);
        Step("look at one of them", () => Tap("Nonno Gino"));
        Expect("a short profile is shown", () => Ui.Panels[^1] is AboutUserPopup);
        Step("close that", () => Ui.Panels[^1].Close());
        Step("let the league end", () =>
        {
            Events.EndNow(EventKeys.TeamLeague);
            AdvanceTime(3);
        });
        Step("claim the reward", () => Tap("Claim"));
        // The chest must be the topmost panel while the record is already gone.
        Expect("the reward is paid, and the league is gone", () =>
            Ui.Panels[^1] is Vexo_RewardChestClaimUI && Game.MyDB.GetRewardData(RewardTypes.Coin) > coins && league.Record is null);
    }
}

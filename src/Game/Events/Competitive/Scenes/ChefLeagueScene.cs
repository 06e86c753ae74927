/*
 * Ends a league while its ranking is open, and checks that claiming there pays coins and clears
 * the table.
 */
using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ChefLeagueScene : RivalScene
{
    protected override void Build()
    {
        var league = Join(Plug(new ChefLeagueFeature(), EventKeys.ChefLeague).Contest!, minutesAgo: 19, points: 5);
        var page = Open<RankingPage>(league.Shown);
        var coins = Coins;
        Step("score 60 more points, and let the league end", () =>
        {
            // Both calls come after the page has opened, so it has to follow a change of state.
            league.Rules.AddScore(60);
            Events.EndNow(EventKeys.ChefLeague);
        });
        Step("claim", () => Click(page.ClaimButton));
        Expect("the prize is paid", () => Coins > coins && league.Rules.Table is null);
    }
}

/*
 * Ends a bomb dash nine minutes after joining, with 96 points, and checks that closing the ranking
 * pays coins and clears the table.
 */
using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class BombDashScene : RivalScene
{
    protected override void Build()
    {
        var dash = Join(Bombs(), minutesAgo: 9, points: 96);
        Events.EndNow(EventKeys.BombDash);
        var page = Open<RankingPage>(dash.Shown);
        var coinsBefore = Coins;
        Step("close the ranking", () => Click(page.Cross));
        Expect("the prize is paid, and no result is left", () => Coins > coinsBefore && dash.Rules.Table is null);
    }
}

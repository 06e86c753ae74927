/*
 * Shows the win of an ended bomb dash with 900 points, and checks that showing it alone doesn't
 * use up the prize.
 */
using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ContestWonBombDashScene : RivalScene
{
    protected override void Build()
    {
        var dash = Join(Bombs(), minutesAgo: 9, points: 900);
        Events.EndNow(EventKeys.BombDash);
        dash.ShowWin(done: () => { });

        Expect("the prize can still be claimed", () => dash.Rules.PendingRewards.Count > 0);
    }
}

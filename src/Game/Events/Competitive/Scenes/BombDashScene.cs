using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class BombDashScene : RivalScene
{
    protected override void Build()
    {
        var dash = Join(Bombs(), minutes: 9, points: 96);
        Events.EndNow(EventKeys.BombDash);
        var page = Open<RankingPage>(dash.Shown);
        var coins = Coins;
        Step("close it", () => Click(page.Cross));
        Expect("the prize is paid", () => Coins > coins && dash.Rules.Table is null);
    }
}

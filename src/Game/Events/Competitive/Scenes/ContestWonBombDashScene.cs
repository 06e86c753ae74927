using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ContestWonBombDashScene : RivalScene
{
    protected override void Build()
    {
        var dash = Join(Bombs(), 9, 900);
        Events.EndNow(EventKeys.BombDash);
        dash.ShowWin(() => { });

        Expect("it is still to be had", () => dash.Rules.PendingRewards.Count > 0);
    }
}

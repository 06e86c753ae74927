namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class SpringMastersScene : RivalScene
{
    protected override void Build()
    {
        var page = Open<RankingPage>(Join(Spring(), 4, 4).Shown);
        Expect("nothing can be claimed while it runs", () => !page.ClaimButton.IsVisible);
    }
}

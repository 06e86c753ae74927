namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class SpringMastersScene : RivalScene
{
    protected override void Build()
    {
        var page = Open<RankingPage>(Join(Spring(), minutes: 4, points: 0).Shown);
        Expect("nothing can be claimed while it runs", () => !page.ClaimButton.IsVisible);
        Expect("the whole table is seen at once, with the line above those without points", () => page.List.List.End <= 0);
    }
}

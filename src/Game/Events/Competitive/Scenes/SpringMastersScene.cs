/*
 * Opens the ranking four minutes into Spring Masters, with no points, to check its claim button
 * and its length.
 */
namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class SpringMastersScene : RivalScene
{
    protected override void Build()
    {
        var page = Open<RankingPage>(Join(Spring(), minutesAgo: 4, points: 0).Shown);
        Expect("nothing can be claimed while it runs", () => !page.ClaimButton.IsVisible);
        Expect("the whole table and its red line fit without scrolling", () => page.List.List.End <= 0);
    }
}

/*
 * Moves a page across the view and covers it to see when it counts as visible, and checks that a
 * row of banners too short to scroll stays still. Nothing happens until the stage's clocks are
 * advanced, so each check first sets the scene, then advances time, then looks. xUnit creates the
 * class anew for each test, so no test sees another's stage.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Tests.Platform;

namespace Dornapel.Tests.UI;

public sealed class PageTests : IDisposable
{
    private readonly TestStage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_page_is_drawn_only_while_some_of_it_is_in_view_and_nothing_covers_it()
    {
        var ui = stage.NewUi();
        var page = ui.SceneLayer.Add(new Page(ui, "Team"));
        var check = new IsObjectVisible(ui, page);
        var related = new Node();
        List<string> changes = [];
        check.onVisible += () => changes.Add("shown");
        check.onInvisible += () => changes.Add("hidden");
        check.SetRelatedObject(related);
        check.StartCheck();
        // The surface is 1080 wide.
        Assert.True(IsSeenAfterMoveTo(1078));
        Assert.False(IsSeenAfterMoveTo(1080));
        Assert.True(IsSeenAfterMoveTo(-1078));
        Assert.False(IsSeenAfterMoveTo(-1080));
        Assert.True(IsSeenAfterMoveTo(0));
        // The move to 1078 adds no entry, because the page already counted as shown. The four
        // entries come from 1080, -1078, -1080 and 0.
        Assert.Equal(["hidden", "shown", "hidden", "shown"], changes);

        var shop = ui.Open(new FullPage(ui, "Shop"));
        Assert.False(IsSeenAfterMoveTo(0));
        // Leaves the page out of view while it is covered, so that closing the shop alone must not
        // show it.
        Assert.False(IsSeenAfterMoveTo(1080));
        shop.Close();
        // Nothing covers the page any more, but it is still out of view.
        Assert.False(page.IsVisible || related.IsVisible);
        Assert.True(IsSeenAfterMoveTo(0));

        bool IsSeenAfterMoveTo(float x)
        {
            page.X = x;
            stage.Clocks.Advance(1);
            return page.IsVisible;
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Fewer_than_two_banners_never_scroll(int count)
    {
        var banners = stage.Root.Add(
            new AutoScrollManger(stage.NewUi(), 900, 300, [.. Enumerable.Range(0, count).Select(_ => new Node())]));
        stage.Clocks.Advance(20);
        Assert.Equal((0, 0), (banners.Position, banners.Current));
    }
}

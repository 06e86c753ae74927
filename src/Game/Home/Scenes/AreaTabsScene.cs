/*
 * Opens a list of twelve room tabs with room 4 as the current one, then checks which room the
 * Update button reaches and where the jump button stops.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Home;

public sealed class AreaTabsScene : UiScene
{
    protected override void Build()
    {
        string[] names = ["The Corner Bakery", "The Bakehouse", "The Lantern Terrace"];
        // The three names repeat, so room 4 gets names[3 % 3], the first one. Rooms 3 and 4 both
        // have an update to offer.
        var tabs = Enumerable.Range(1, 12).Select(number => new AreaTabController.Tab(
            number, names[(number - 1) % 3], "characters/BakerHappy", Progress: 0.4f, IsJustDownloaded: number == 3,
            CanUpdateAreaInfo: number is 3 or 4));
        var updated = 0;
        var list = Ui.Open(new AreaTabHandler(Ui, [.. tabs], currentArea: 4, download: number => updated = number));

        Step("press Update", () => Tap("Update"));
        Expect("room 4 is updated, because the first three rooms never offer an update", () => updated == 4);
        Step("go to the last room", () => list.SnapTo(list.AllAreaTabs[^1]));
        Step("jump up", () => Click(list.TopButton));
        // An offset of 0, the very top, would fail here.
        Expect("the list stops at the current room", () => list.ScrollRect.Offset is > 100 and < 700);
    }
}

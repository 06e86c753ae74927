/*
 * Finishes a room, goes through the panel that celebrates it, and checks that the reward is paid
 * and no episode is left pending.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Home;

public sealed class WellDoneScene : RoomScene
{
    protected override void Build()
    {
        // Read before the room is shown, so that the last check can compare against it.
        var coins = Game.MyDB.GetRewardData(RewardTypes.Coin);
        ShowRoom(new(CharType.Character, 2), done: 14);
        Rooms.ShowPanel();
        var view = (EpisodeCompleteController)Ui.Panels[0];

        Step("the photo and the chest appear", () => AdvanceTime(1));
        Step("look into the chest", () => Click(view.Chest));
        Step("go on", () => view.HandlePress());
        Expect("the reward is paid", () => Game.MyDB.GetRewardData(RewardTypes.Coin) > coins && Rooms.Areas.Episodes.Pending is null);
    }
}

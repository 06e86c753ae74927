using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Team;

public static class TeamEventPieces
{
    /// <summary>Shows the first of the rewards with its amount. Returns null if there is none.</summary>
    public static Row? SmallPrize(this Ui ui, RewardList rewards, float size = TypeSize.Small) =>
        rewards is not [var reward, ..] ? null : new Row(
            Gap.Tiny, new Sprite(ui.Art.GetRewardSprite(reward.SelectRewardType)) { Size = new(size * 1.4f) },
            ui.OneLine(RewardCell.TextOf(ui.Texts, reward), size));
}

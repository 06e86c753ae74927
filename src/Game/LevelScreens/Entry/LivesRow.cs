/*
 * Draws one heart for each life the player can hold, or a single unlimited sign and nothing more
 * while lives are unlimited.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The player's lives after a lost level. The heart that was lost beats once more and fades.</summary>
public sealed class LivesRow : Row
{
    private const float HeartSize = 80;

    public LivesRow(Ui ui, HeartRefillTimer lives, bool wasLifeLost) : base(Gap.Tiny)
    {
        if (lives.IsUnlimited)
        {
            Add(ui.Picture("rewards/UnlimitedLife", HeartSize * 1.2f));
            return;
        }

        foreach (var number in Enumerable.Range(0, lives.maxLifeCanHold))
        {
            var heart = ui.Picture(number < lives.GetLife ? "rewards/Life" : "shop/LifeEmpty", HeartSize);
            Add(heart);
            // GetLife is taken as the count after the loss, so the first empty place is the lost
            // heart: with 2 lives left it is number 2, the third. A full heart is laid over the
            // empty one, and its fading leaves the empty one visible.
            var isLostHeart = number == lives.GetLife && wasLifeLost;
            if (!isLostHeart) continue;
            heart.Clock = ui.Stage.Clocks.Real;
            heart.Add(new Sprite(ui.Art["rewards/Life"]) { Size = heart.Size, Anchor = new(0.5f) })
                .Begin().Wait(0.6).Then().Grow(1.3f, 0.15).Then().Shrink(1, 0.15).Then().FadeOut(0.5);
        }
    }
}

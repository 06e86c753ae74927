using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Framework;

/// <summary>What a level has brought pops up as a badge, jumps onto the weekly menu's button and fills its bar.</summary>
internal static class Vexo_WeeklyMenuMainButtonUIAnimations
{
    private const float itemJumpPower = 260;

    /// <param name="fill">Hears how much of the added progress the button's bar is to show, from 0 to 1.</param>
    /// <param name="then">Is not called when the button leaves the stage first.</param>
    public static void OnPlayKeyCollectAnimation(Ui ui, Node button, string picture, int added, Action<float> fill, Action then)
    {
        var playing = new Life(button.Life);
        ui.Block("the weekly challenge's progress flies", playing);
        var badge = ui.FlightLayer.Add(ui.Picture(picture, 240));
        playing.AtEnd(badge.Remove);
        badge.Add(ui.Heading($"+{added}", TypeSize.Title)).Anchor = new(0.5f, 1);
        (badge.Place, badge.Scale, badge.Clock) = (ItemMover.CoinSpawnPosBase, 0, ui.Stage.Clocks.Real);
        ui.ItemMover.AddTrailPartilce(badge);
        ui.Stage.Sound("PowerTrail");
        var to = button.ToSurface(button.Size / 2);
        badge.Grow(1.1f, 0.5).Then().Shrink(1, 0.2).Wait(0.2)
            .JumpTo(to.X, to.Y, itemJumpPower, 0.6, ease: AutoEase.CubeIn).Shrink(0.5f, 0.6, AutoEase.CubeIn).Then(Land);

        void Land()
        {
            badge.Remove();
            ui.ItemMover.PlayHitParticle(to);
            ui.Stage.Sound("PowerGoInButton");
            button.Begin().GrowThrough([(0.9f, 0.2), (1.1f, 0.2), (1, 0.4)]);
            ui.Stage.Clocks.Real.Change(0.4, t => fill((float)t), life: playing);
            ui.Stage.Clocks.Real.After(0.8, () =>
            {
                playing.End();
                then();
            }, playing);
        }
    }
}

using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>
/// Shows the progress of a level as a badge, which jumps onto the weekly menu's button and fills its bar. A press skips the animation.
/// </summary>
internal static class Vexo_WeeklyMenuMainButtonUIAnimations
{
    private const float itemJumpPower = 260;

    /// <param name="targetRectTransform">The weekly menu's button.</param>
    /// <param name="picture">The picture of the badge.</param>
    /// <param name="setFill">Called with the share of the added progress that the button's bar should show, from 0 to 1.</param>
    /// <param name="actionToCallOnKeyAnimationOver">Not called if the button leaves the stage before the end.</param>
    public static void OnPlayKeyCollectAnimation(
        Ui ui, Node targetRectTransform, string picture, int added, Action<float> setFill, Action actionToCallOnKeyAnimationOver)
    {
        ui.ItemMover.Fly(rewards: [], () =>
        {
            if (!targetRectTransform.Life.HasEnded) actionToCallOnKeyAnimationOver();
        }, Steps);

        IEnumerable<Wait> Steps(Flight flight)
        {
            flight.Add(new Control { Name = "Skip", IsModal = true }.CoverStage(ui));

            var rewardObjectParent = flight.Add(ui.Picture(picture, 240));
            var progressText = rewardObjectParent.Add(ui.Heading($"+{added}", TypeSize.Title));
            progressText.Anchor = new(0.5f, 1);
            rewardObjectParent.Place = ItemMover.CoinSpawnPosBase;
            rewardObjectParent.Scale = 0;
            ui.ItemMover.AddTrailPartilce(rewardObjectParent);
            ui.Stage.Sound("PowerTrail");

            var entrance = rewardObjectParent.Grow(1.1f, 0.5).Then().Shrink(1, 0.2).Wait(0.2);
            var jump = flight.Jump(entrance, rewardObjectParent, targetRectTransform, itemJumpPower, 0.6, AutoEase.CubeIn)
                .Shrink(0.5f, 0.6, AutoEase.CubeIn);
            yield return Wait.Until(() => !jump.IsRunning);
            rewardObjectParent.Remove();

            if (targetRectTransform.Life.HasEnded) yield break;
            ui.ItemMover.PlayHitParticle(rewardObjectParent.Place);
            ui.Stage.Sound("PowerGoInButton");
            targetRectTransform.Begin().GrowThrough([(0.9f, 0.2), (1.1f, 0.2), (1, 0.4)]);
            ui.Stage.Clocks.Real.Change(0.4, t => setFill((float)t), life: flight.Underway);
            yield return Wait.Seconds(0.8);
        }
    }
}

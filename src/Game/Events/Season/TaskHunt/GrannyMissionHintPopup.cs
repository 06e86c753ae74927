/*
 * Builds the four help lines in the call to the base constructor, from the one step it is given,
 * so the page keeps that step's target and reward.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>Explains the hunt with the current task's target and reward.</summary>
public sealed class GrannyMissionHintPopup(Ui ui, Vexo_MyEventsInitializer shownEvent, LadderStep task) : HelpPage(
    ui, shownEvent.Title, shownEvent.Schedule.Theme,
    [
        (ui.Picture("season/MapPiece", PictureSize), ui.Texts["TaskHunt/Help1"]),
        (ui.Picture(task.Picture, PictureSize), ui.Texts["TaskHunt/Help2"]),
        (new Sprite(RewardOf(ui.Art, task)) { Size = new(PictureSize) }, ui.Texts["TaskHunt/Help3"]),
        (ui.Picture("rewards/ChestGold", PictureSize), ui.Texts["TaskHunt/Help4"]),
    ])
{
    // Exactly one reward shows its own picture. None or several show the gift box, the same choice
    // as in HuntDialog.Show.
    private static Picture RewardOf(Gallery art, LadderStep task) =>
        task.Reward is [var only] ? art.GetPrizeSprite(only) : art[HuntDialog.GiftSprite];
}

/*
 * Celebrates a finished room in two stages: this screen with its photo and a preview of the chest,
 * then the real chest with the payment. WellDoneScreenAppear ties them together: it opens the
 * screen, and when that closes, it claims the reward and plays the chest's animation. The caller's
 * action and the signal for the finished room come last, in the callback of that animation.
 * PlayEntrance moves the parts in, FinishEntrance sets them to their end state, and Continue sends
 * the photo away and closes the screen.
 */
using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>"Well done!": a photo of the finished room, and the chest that the player has earned.</summary>
public sealed class EpisodeCompleteController : RewardShow
{
    private static readonly Vector2 ChestPlace = new(540, 1380);
    private static readonly Vector2 PhotoPlace = new(540, 746);

    public Button Chest { get; }

    private readonly Node photo;
    private readonly Node title;
    private readonly Node wreath;
    private readonly Node hint;
    private readonly Dim flash;
    /// <summary>
    /// Set by the first press that continues, and never reset, so the exit plays once.
    /// </summary>
    private bool wellDoneClicked;

    /// <param name="content">Null if the room can't be loaded any more. Then there is no photo.</param>
    /// <param name="rewards">Only previewed in the chest. They are paid after this screen.</param>
    public EpisodeCompleteController(Ui ui, AreaContent? content, AreaSaveData? record, RewardList rewards)
        : base(ui, rewards: [], ChestPlace)
    {
        Name = "WellDone";
        BlackBG.Colour = Colour.Of("#5a1a66");
        // The node is created even without content and is then merely invisible, because the
        // entrance and the exit move it, and the screen closes at the end of its motion.
        photo = Body.Add(
            new Node { Size = new(900, 720), Place = PhotoPlace, Opacity = 0, IsVisible = content is not null, IsStill = true });
        if (content is not null)
        {
            photo.Add(new AreaPicture(ui, content, new(790, 530), record, finished: true, hasPeople: true) { Place = new(450, 310) });
            photo.Add(new Sprite(ui.Art["story/PhotoFrame"]) { Pivot = TopLeft });
            var caption = photo.Add(ui.Text(Texts.NameOf(content.Layout.Name), 60));
            caption.Place = new(450, 632);
            caption.SingleLineWidth = 600;
        }

        title = AddTitle(Texts["Rooms/WellDone"]);
        wreath = Scenery.Add(new Sprite(ui.Art["story/WheatWreath"])
        { Size = new(720, 488), Place = ChestPlace + new Vector2(0, 50), Scale = 0 });
        // SetDescription isn't called, so a press on this chest shows the rewards without a number
        // of tasks left.
        Chest = Scenery.Add(new AvailableGiftPopupScript(ui, rewards, 380) { Place = ChestPlace, Scale = 0 });
        hint = AddHint(Texts["Rewards/TapToContinue"]);
        flash = Body.Add(new Dim { Colour = Colour.White, Opacity = 0 });
    }

    /// <summary>Shows the photo, then pays the room's reward and opens its chest.</summary>
    public static void WellDoneScreenAppear(Ui ui, InitializerManager areas, AreaId area, AreaContent? content, Life owner, Action then)
    {
        var wellDoneScreen = new EpisodeCompleteController(ui, content, areas.Save.GetAreaData(area), areas.Episodes.RewardsOf(area));
        ui.Open(wellDoneScreen, owner).Closed += EpisodeComplete;

        // The reward is claimed only here, after the screen has closed. Episodes.Claim passes a
        // check that this room's number is still the one stored as pending, and deletes that key
        // as its mark of payment.
        void EpisodeComplete() => ui.Rewards.PlayRewardChestAnimation(areas.Episodes.Claim(area), () =>
        {
            then();
            // This signal carries the number of the next room.
            ui.Game.Vexo_GameDelegates.RaiseOnAreaComplete(area.Number + 1);
        }, ui.Texts["Episode Complete"], isVisibleWatchAd: true);
    }

    protected override IEnumerable<Wait> PlayEntrance()
    {
        Stage.Sound("WellDoneSpk");
        flash.Opacity = 1;
        // The photo starts enlarged, tilted the other way and 260 units above its place. From
        // there it drops to scale 1 and a turn of 3 while the white flash fades.
        photo.Scale = 1.5f;
        photo.Turn = -9;
        photo.Y = PhotoPlace.Y - 260;
        flash.FadeOut(0.5);
        photo.FadeIn(0.15).Shrink(1, 0.55, AutoEase.BackOut).RotateTo(3, 0.6, AutoEase.BackOut).MoveTo(PhotoPlace.X, PhotoPlace.Y, 0.45);
        Appear(title, 0.4);
        Appear(wreath, 0.6);
        yield return Wait.Seconds(0.8);
        Stage.Sound("ChestApperClip");
        Chest.Grow(1, 0.6, AutoEase.ElasticOut);
        Celebrate();
        yield return Wait.Seconds(0.6);
    }

    protected override void FinishEntrance()
    {
        // Motions of 0 seconds set the end state at once, wherever the entrance has got to. The
        // values must match the targets in PlayEntrance, or the photo would jump. The hint appears
        // only here.
        flash.FadeOut(seconds: 0);
        photo.FadeIn(seconds: 0).Grow(1, seconds: 0).RotateTo(3, seconds: 0).MoveTo(PhotoPlace.X, PhotoPlace.Y, seconds: 0);
        foreach (var part in new[] { title, wreath, Chest, hint }) Appear(part);
    }

    protected override void Continue()
    {
        // Without this, a second press during the exit of 0.35 seconds would start the motion
        // again and ask for another Close.
        if (wellDoneClicked) return;
        wellDoneClicked = true;
        Stage.Sound("UiPopupClose");
        Scenery.FadeOut(0.3);
        // The photo was added to Body, not to Scenery, so it needs its own way out. Close waits
        // for the motion to end.
        photo.Begin().MoveBy(-200, -1300, 0.35, AutoEase.BackIn).RotateTo(18, 0.35, AutoEase.QuadIn).Then(Close);
    }
}

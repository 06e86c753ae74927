/*
 * Presents a star bag or a festive bag whose rewards the caller has already granted. The overrides
 * fill in the stages of GiftShow: the bag falls in, idles until a press opens it, changes to its
 * open picture and finally drops out of view. The field motion holds what currently moves the
 * closed bag, so that the entrance can be brought to its end and the idling stopped. Advert events
 * are reported for the star bag only.
 */
using System.Numerics;
using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>Shows a bag, which lands and wiggles until the player presses it.</summary>
public sealed class StarBagGiftScript : GiftShow
{
    // Each idle motion has its own sound, such as UiSantaBagIdle1.
    private enum BagState { Idle1, Idle2, Idle3 }

    /// <summary>
    /// Also the length of the entrance, whose motions take 0.45 + 0.08 + 0.45 = 0.98 seconds and so
    /// just fit.
    /// </summary>
    private const double SecondsUntilReady = 1;

    /// <summary>The point on which the bag stands.</summary>
    private static readonly Vector2 Foot = new(540, 1500);

    private readonly GameApp app;
    private readonly bool isSantaBag;
    private readonly Sprite mainBag;
    private readonly Sprite openBag;
    private readonly Button tapText;
    private double readyAt;
    /// <summary>
    /// First the entrance, then the latest idle motion. Null until the entrance starts.
    /// </summary>
    private Motion? motion;

    public StarBagGiftScript(GameApp app, Granted granted, bool isSantaBag) : base(app.Ui, granted, app.Ui.Texts["Collect"])
    {
        this.app = app;
        this.isSantaBag = isSantaBag;
        // Has to be set before AddBag runs, because the picture names are built from it.
        Name = isSantaBag ? "FestiveBag" : "StarBag";
        mainBag = AddBag($"shop/{Name}");
        openBag = AddBag($"shop/{Name}Open");
        mainBag.Y = 0; // The bag falls in from the top.
        openBag.IsVisible = false;
        tapText = AddHint(Texts["Tap to open"]);

        // Both pictures share size, pivot and place, so the open bag appears exactly where the
        // closed one stood. The pivot near the bottom edge keeps the foot in place while the bag
        // is squashed.
        Sprite AddBag(string picture) =>
            Scenery.Add(new Sprite(Ui.Art[picture]) { Size = new(760), Pivot = new(0.5f, 0.95f), Place = Foot });
    }

    /// <summary>
    /// Reports the click on the advert button. OnDoubled reports separately that the doubled reward
    /// was received.
    /// </summary>
    public override void WatchAds()
    {
        Report(EventAction.clicked);
        base.WatchAds();
    }

    protected override void Opened()
    {
        base.Opened();
        readyAt = Clock.Now + SecondsUntilReady;
    }

    protected override IEnumerable<Wait> PlayEntrance()
    {
        Stage.Prepare(openBag);
        Stage.Sound("UiSantaBagEntry");
        mainBag.Stretch = new(0.88f, 1.14f);
        motion = mainBag.MoveTo(Foot.X, Foot.Y, 0.45, AutoEase.QuadIn)
            .Then(() => Ui.ItemMover.PlayHitParticle(Foot)).ScaleTo(1.24f, 0.74f, 0.08).Then().ScaleTo(1, 1, 0.45, AutoEase.ElasticOut);
        yield return Wait.Seconds(SecondsUntilReady);
    }

    protected override void FinishEntrance()
    {
        // The bag must rest on its foot at normal size before it idles, even if the entrance
        // hasn't run to its end. The idle motions start from that pose.
        motion?.Finish();
        mainBag.Place = Foot;
        mainBag.Scale = 1;
        Appear(tapText);
        var backGlowParticle = Scenery.Add(Ui.Picture("effects/GlowYellow", 1500));
        backGlowParticle.Place = new(540, 1180);
        backGlowParticle.Opacity = 0;
        // The glow is added after the bags, so it needs a lower order to lie behind them.
        backGlowParticle.Order = -1;
        backGlowParticle.FadeTo(0.5f, 0.4);
        RandomIdle(app.Game.DiceFor(Name));
    }

    /// <summary>
    /// A press that comes too early is dropped, not remembered. If the show opened at 10.0, a press
    /// at 10.5 does nothing and one at 11.0 opens the bag.
    /// </summary>
    protected override void Continue()
    {
        if (Clock.Now >= readyAt) OpenUp();
    }

    protected override void ShowOpened()
    {
        // Each idle motion starts the next one, so hiding the bag alone would leave the idle
        // sounds playing.
        motion?.Stop();
        mainBag.IsVisible = false;
        tapText.IsVisible = false;
        openBag.IsVisible = true;
        openBag.Stretch = new(1.18f, 0.78f);
        openBag.Begin().ScaleTo(0.88f, 1.18f, 0.12).Then().ScaleTo(1, 1, 0.6, AutoEase.ElasticOut);
        Stage.Sound("ButtonTap");
        Stage.Sound("UiSantaBagOpen");
    }

    /// <summary>
    /// The target height of 2600 is far below the foot at 1500, so the bag hops up and then falls
    /// away downwards.
    /// </summary>
    protected override void PlayExit() =>
        openBag.Begin().JumpTo(Foot.X, 2600, height: 500, seconds: 0.5, ease: AutoEase.QuadIn).Shrink(0.7f, 0.5);

    protected override void OnDoubled() => Report(EventAction.received);

    private void RandomIdle(Dice dice)
    {
        var idle = dice.Pick(Enum.GetValues<BagState>());
        // The name of the enum member is part of the sound's name, so renaming a member changes
        // which sound is requested.
        Stage.Sound($"UiSantaBag{idle}");
        var move = idle switch
        {
            BagState.Idle1 => mainBag.RotateTo(5, 0.1).Then().RotateTo(-5, 0.16).Then().RotateTo(3, 0.14).Then().RotateTo(0, 0.1),
            BagState.Idle2 => mainBag.Hop(60),
            _ => mainBag.Begin().ScaleTo(1.08f, 0.93f, 0.16).Then().ScaleTo(1, 1, 0.5, AutoEase.ElasticOut),
        };
        // The next idle starts from a callback after a pause of 0.8 seconds, so the chain goes on
        // until motion is stopped.
        motion = move.Wait(0.8).Then(() => RandomIdle(dice));
    }

    private void Report(EventAction action)
    {
        if (!isSantaBag) app.Analytics.CloudEvent.GameMiscEvent(MiscEvents.starBag2XReward, action);
    }
}

/*
 * Shows a closed chest that takes two presses: one to open it, one to collect. The constructor
 * builds the parts in advance, most of them at scale 0. PlayEntrance then brings in the title, the
 * stand and the chest, and FinishEntrance adds the first hint and starts the idle loop. Continue
 * handles both presses and tells them apart by currentClickState, which only ever moves from
 * TapToOpen to CollectRewards.
 */
using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>A gift from a room. The first press opens its chest, and the next one sends the rewards to the counters.</summary>
public sealed class AreaGiftScript : RewardShow
{
    private static readonly Vector2 ChestPlace = new(540, 1160);

    public enum ClickState
    {
        TapToOpen,
        CollectRewards,
    }

    public ClickState currentClickState { get; private set; }

    /// <summary>The time in seconds after the opening in which presses are ignored, so that the player sees the rewards.</summary>
    private const double CollectDelay = 1.5;

    private readonly Granted granted;
    private readonly Node title;
    private readonly Sprite stand;
    private readonly Sprite mainBox;
    private readonly Node giftParent;
    private readonly Node TapText;
    private readonly Node tapToCollect;
    /// <summary>
    /// The earliest time on Clock at which a press counts. It stays 0 until the chest opens, so it
    /// doesn't hold back the first press.
    /// </summary>
    private double collectableFrom;

    /// <param name="granted">The rewards, which the player already owns.</param>
    public AreaGiftScript(Ui ui, Granted granted) : base(ui, granted.Rewards, ChestPlace)
    {
        this.granted = granted;
        title = AddTitle(Texts["Take Your Reward!"]);
        Scenery.Add(new Sprite(ui.Art["effects/GlowYellow"]) { Size = new(900), Place = ChestPlace, Opacity = 0 }).FadeTo(0.5f, 0.5);
        stand = Scenery.Add(new Sprite(ui.Art["shop/ClaimStand"]) { Pivot = new(0.5f, 90 / 340f), Place = new(540, 1350), Scale = 0 });
        mainBox = Scenery.Add(new Sprite(ui.Art.GetChestSpirte(RewardChestType.GOLD)) { Size = new(460), Place = ChestPlace, Scale = 0 });
        giftParent = Scenery.Add(new RewardGrid(ui, granted.Rewards, 190, maxItemCountInRow: 5) { Place = new(540, 640), Scale = 0 });
        TapText = AddHint(Texts["Tap to open"]);
        tapToCollect = AddHint(Texts["Tap to collect rewards"]);
        tapToCollect.IsVisible = false;
    }

    public static AreaGiftScript SpawnGiftBox(Ui ui, Granted granted) => ui.Open(new AreaGiftScript(ui, granted));

    protected override IEnumerable<Wait> PlayEntrance()
    {
        Stage.Sound("ChestApperClip");
        Appear(title);
        Appear(stand);
        Appear(mainBox, 0.1);
        yield return Wait.Seconds(0.5);
    }

    protected override void FinishEntrance()
    {
        Appear(TapText);
        Clock.Run(IdleSoundLoop(), Life);

        IEnumerable<Wait> IdleSoundLoop()
        {
            // The state is checked once per round, so the loop ends by itself within 1.3 seconds
            // of the opening, without another sound or shake.
            while (currentClickState == ClickState.TapToOpen)
            {
                Stage.Sound("ChestIdleClip");
                mainBox.Begin().Shake(10, 0.4);
                yield return Wait.Seconds(1.3);
            }
        }
    }

    protected override void Continue()
    {
        // If the chest opens at 10 s, collectableFrom is 11.5: a press at 11.2 is dropped without
        // a sound, and one at 11.5 collects.
        if (Clock.Now < collectableFrom) return;
        Stage.Sound("ButtonTap");
        if (currentClickState == ClickState.CollectRewards)
        {
            Close();
            // Runs on the shared Ui.Rewards, because this screen has just been closed.
            Ui.Rewards.FlyToCounters(granted);
            return;
        }

        currentClickState = ClickState.CollectRewards;
        TapText.IsVisible = false;
        tapToCollect.IsVisible = true;
        collectableFrom = Clock.Now + CollectDelay;
        mainBox.Picture = Ui.Art.GetChestSpirte(RewardChestType.GOLD, isOpen: true);
        Stage.Sound("ChestOpenClip");
        mainBox.DoClickAnimation();
        Celebrate();
        Appear(giftParent, 0.6);
        // Waits exactly as long as presses are ignored, so that the hint doesn't ask for a press
        // that would do nothing.
        Appear(tapToCollect, CollectDelay);
    }
}

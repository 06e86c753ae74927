/*
 * Lets the player spin the wheel that the manager has due, directly or for an advertisement.
 * InitSpinWheel keeps the page in step with the manager: it loads a changed wheel through Init and
 * updates buttons and texts. Both kinds of spin end in Spin, which has the manager draw and pay
 * first, then lets the rotator turn to the drawn slot and opens the reward chest. During that time
 * isShowingSpin holds off updates and further spins.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>
/// The fair with its wheel. The prize is paid before the wheel turns, and the page keeps the same wheel until the prize is taken.
/// </summary>
public sealed class Vexo_SpinWheelView : Playground, IAdRewardProvider
{
    public Vexo_SpinWheelRotator spinWheelRotator { get; }

    public TextButton SpinButton { get; }

    public TextButton AdButton { get; }

    public Vexo_SpinWheelSO currentSpinWheelSO { get; private set; } = null!;

    private readonly Vexo_SpinWheelManager manager;
    private readonly Ribbon headerText;
    private readonly Sprite jackpotItemImage;
    private readonly Label jackpotAmountText;
    private readonly Label spinDescriptionText;
    private readonly TextButton standardWheelButton;
    private readonly Node[] objectsInitAnimation;

    /// <summary>The wheel that the player watches an advertisement for.</summary>
    private Vexo_SpinWheelSO? watchedFor;

    /// <summary>
    /// True from a paid spin until the reward chest calls back. Paying may already change
    /// manager.Wheel, so without this flag InitSpinWheel could swap the disc while it turns.
    /// </summary>
    private bool isShowingSpin;

    public Vexo_SpinWheelView(Ui ui, Vexo_SpinWheelManager manager, JackpotWinners winners) : base(ui, "minigames/WheelFair")
    {
        this.manager = manager;
        headerText = Put(new Ribbon(ui, "", Theme.Purple), Middle, 88);
        var sign = Put(ui.Picture("minigames/JackpotSign"), Middle, 286);
        jackpotItemImage = sign.Put(ui.Picture("rewards/Jackpot", 136), 186, 116);
        sign.Put(ui.Heading(Texts["SpinWheel/Jackpot"], 42, Theme.Red), 420, 86);
        jackpotAmountText = sign.Put(ui.Golden("", 68), 420, 144);
        spinWheelRotator = Put(new Vexo_SpinWheelRotator(ui), Middle, 890);
        SpinButton = Put(ui.MainButton(Texts["SpinWheel/Spin"], OnSpinButtonClick, 460), Middle, 1488);
        AdButton = Put(ui.MainButton(Texts["SpinWheel/Spin"], WatchAds, 460, "shop/WatchAd"), Middle, 1488);
        standardWheelButton = Put(ui.SmallButton("", SetSpinTypeAndInit, Tint.Blue, 250), 155, 1498);
        Put(ui.SmallButton(Texts["SpinWheel/Chances"], OnInfoButtonClick, Tint.Blue, 250), 925, 1498);
        spinDescriptionText = Put(ui.Heading("", TypeSize.Small, Theme.Purple), Middle, 1598);
        spinDescriptionText.SingleLineWidth = 1000;
        Put(new Row(Gap.Medium, Line(), ui.Golden(Texts["SpinWheel/Winners"], 32, Theme.Purple), Line()) { Width = 1000 }, Middle, 1651);

        var cards = new List<Node>();
        for (var card = 0; card < JackpotWinners.Cards; card++)
            cards.Add(Put(new Vexo_JackpotCongratulationView(ui, winners, card, Sparks), 190 + 350 * card, 1794));
        objectsInitAnimation = [sign, spinDescriptionText, .. cards];
        // Comes last, because InitSpinWheel and Init write to the nodes and the animation list
        // created above.
        ui.Follow(this, InitSpinWheel);

        static Row Line() => new(Gap.None) { Height = 3, FillsWidth = true, Fill = Ink.Gold.Fade(0.6f) };
    }

    public void WatchAds()
    {
        watchedFor = currentSpinWheelSO;
        Ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.SpinWheel);
    }

    // A free spin may come during the advertisement. The player still gets the spin that they watched it for.
    public void GiveAdWatchReward() => Spin(watchedFor ?? currentSpinWheelSO);

    private void OnSpinButtonClick() => Spin(currentSpinWheelSO);

    private void OnInfoButtonClick() => Ui.Open(new Vexo_SpinWheelProbabilityInfoView(Ui, currentSpinWheelSO));

    private void Spin(Vexo_SpinWheelSO wheel)
    {
        if (isShowingSpin) return;
        // The manager decides alone whether the spin is allowed. Null means that nothing was paid,
        // so the page stays as it is.
        var result = manager.Spin(wheel);
        if (result is null) return;
        var (slot, granted) = result.Value;

        // The slot number belongs to this wheel. If the page has changed to another one during an
        // advertisement, the right prizes must be on the disc before it turns.
        if (wheel != currentSpinWheelSO) Init(wheel);
        isShowingSpin = true;
        // InitSpinWheel sets both buttons again once isShowingSpin is false.
        SpinButton.IsEnabled = false;
        AdButton.IsEnabled = false;

        // The rewards already belong to the player, so the counters would give the prize away
        // before the wheel stops. ShowPrize ends this.
        var withheld = Ui.ItemMover.KeepOffCounters(granted.Rewards, Life);
        spinWheelRotator.StartSpinner(slot, Celebrate, ShowPrize);

        void Celebrate()
        {
            Stage.Sound(wheel.IsJackpot(slot) ? "WinningJingle" : "WheelWin");
            Sparks.Play(RewardBursts.Flash with { Size = 520 }, Middle, 622);
            Sparks.Play(RewardBursts.Sprinkles with { Count = wheel.IsJackpot(slot) ? 160 : 36, Life = new(1, 1.6f) }, Middle, 622);
        }

        void ShowPrize()
        {
            withheld.Dispose();
            Ui.Rewards.PlayRewardChestAnimation(
                granted, () => isShowingSpin = false, isVisibleWatchAd: wheel.SpinWheelType == SpinWheelType.FREE);
        }
    }

    private void InitSpinWheel()
    {
        if (isShowingSpin) return;
        // Loads only a changed wheel, because Init turns the disc back to zero and replays the
        // entrance animation.
        if (currentSpinWheelSO != manager.Wheel) Init(manager.Wheel);
        var isWaiting = currentSpinWheelSO.SpinWheelType == SpinWheelType.PREMIUM;
        SpinButton.IsEnabled = !isWaiting;
        AdButton.IsEnabled = true;
        spinDescriptionText.Words = isWaiting ? NextSpin() : Texts[currentSpinWheelSO.DescriptionString];
        // Uses DueType instead of the selected wheel, so the button names the standard wheel even
        // while a special one is on the page. The figures must contain a wheel for each type that
        // DueType can return, so the result isn't null.
        standardWheelButton.Words = Texts[manager.spinWheelDataSO.GetSpinWheelSO(manager.DueType)!.VariationButtonString];
    }

    private void Init(Vexo_SpinWheelSO wheel)
    {
        currentSpinWheelSO = wheel;
        headerText.Title = Texts[wheel.HeaderString];
        jackpotItemImage.Picture = Ui.Art[wheel.JackpotItem.JackpotItemSprite];
        jackpotAmountText.Words = RewardCell.TextOf(Ui.Texts, new(wheel.JackpotItem.RewardType, wheel.JackpotItem.Amount));
        // The two buttons share one place, so exactly one of them is visible. A waiting wheel
        // keeps the spin button, which InitSpinWheel disables.
        AdButton.IsVisible = wheel.SpinWheelType == SpinWheelType.WATCHAD;
        SpinButton.IsVisible = !AdButton.IsVisible;
        spinWheelRotator.Init(wheel);
        AnimateObjectsOnInit.AnimatePanelObjects(objectsInitAnimation);
    }

    /// <summary>
    /// Selects the standard wheel, and spins it if the page showed it already. If no spin is available, shows the time until the next one.
    /// </summary>
    private void SetSpinTypeAndInit()
    {
        // Read before the selection changes. If the page shows another wheel, this press only
        // brings back the standard one, and the next press spins it.
        var wasOnPage = manager.DueType == currentSpinWheelSO.SpinWheelType;
        manager.SetAndInitSpin(manager.DueType);
        var isWaiting = manager.DueType == SpinWheelType.PREMIUM;
        if (isWaiting)
        {
            Ui.Bubble.ShowMessageAt(NextSpin(), standardWheelButton);
            return;
        }

        // WatchAds doesn't check isShowingSpin itself, so this keeps an advertisement from
        // starting while a prize is still being shown.
        if (!wasOnPage || isShowingSpin) return;
        if (manager.DueType == SpinWheelType.WATCHAD) WatchAds();
        else OnSpinButtonClick();
    }

    private Words NextSpin()
    {
        // Rounds up before the time is split, so the countdown shows 1 second until the end, and
        // 59.2 seconds become 1 minute and 0 seconds instead of 60 seconds.
        var left = TimeSpan.FromSeconds(Math.Ceiling(manager.EndsAt.LeftAt(Ui.Game.Calendar.Now).TotalSeconds));
        return Texts["SpinWheel/NextIn", ("hours", (int)left.TotalHours), ("minutes", left.Minutes), ("seconds", left.Seconds)];
    }
}

using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>
/// Shows one of the three kinds of pass at a time: its card, its rewards, and the button that gets it. While a pass is running, only its
/// kind is shown.
/// </summary>
public sealed class Vexo_VIPPassUIPanel : Dialog
{
    private const float InnerWidth = 880;

    private static readonly Colour Night = Colour.Of("#34096a");

    public VipOfferType CurrentOfferType { get; private set; }

    /// <summary>Buys the pass. While a pass is running, a press only tells the player that they have one.</summary>
    public TextButton panelPurchaseButton { get; }

    public IReadOnlyDictionary<VipOfferType, Button> SideButtons { get; }

    private readonly Vexo_VIPPassManager pass;
    private readonly Sprite card;
    private readonly Column wares = new(Gap.Small);
    private readonly CountdownChip timerParent;
    private readonly Row kinds;
    private readonly Sprite SideButtonsRays;

    public Vexo_VIPPassUIPanel(Ui ui, Vexo_VIPPassManager pass)
        : base(ui, ui.Texts["Vip/Title"], Theme.Gold.Framed, width: InnerWidth + 100)
    {
        this.pass = pass;
        Name = "VipPass";
        Content.Spacing = Gap.Medium;
        Content.Padding = new(50, 112, 50, 60);
        Below.Padding = new(0, Gap.Small, 0, 0);

        var cushion = SetFigure("shop/VipHeader", 940, hiddenHeight: 30);
        cushion.Add(ui.Rays(1100, 0.5f).At(0.5f, 0.5f)).Opacity = 0.3f;
        card = cushion.Add(ui.Picture("shop/VipCardMonthly", 580).At(0.5f, 0.49f));
        card.Turn = 3;
        card.Clock = Clock;
        card.Add(new ImageShineController(ui, card.Size * 0.88f, 36));
        card.MoveTo(0, -14, 1.4, AutoEase.SineInOut).Then().MoveTo(0, 0, 1.4, AutoEase.SineInOut).Loop();

        // Declared first, because its own press handler uses it.
        Button? help = null;
        help = AddHelp(OnButtonClick_Help);

        panelPurchaseButton = ui.MainButton(Texts["Shop/Free"], OnVIPOfferPurchaseSuccessfull, 500);
        timerParent = new(ui, () => pass.offerPurchaseEndTime ?? EndTime.NotRunning, ChipLook.Light);
        Content.Put(wares, new Row(Gap.Large, timerParent, panelPurchaseButton));

        SideButtons = VipData.Kinds.ToDictionary(kind => kind, SideButton);
        // The row lies over the tabs of the home screen. Without a background, their texts would show through.
        kinds = Below.Add(new Row(Gap.Huge, SideButtons.Values) { Fill = Night, Corner = 48, Padding = new(Gap.Huge, Gap.Small) });
        SideButtonsRays = new(ui.Art["effects/GlowYellow"]) { Size = new(440, 340), Order = -1, Opacity = 0.8f };

        SetOfferPanel(pass.IsVIPOfferPurchased ? pass.VipOfferData.OfferType : VipOfferType.Monthly);
        pass.onVIPOfferStateChanged.Listen(ShowState, Life);

        void OnButtonClick_Help() => ui.Bubble.ShowMessageAt(Texts["Vip/Hint"], help!);
    }

    /// <summary>Opens today's chest, if there is one, and then calls <paramref name="then"/>.</summary>
    public static void OnCheckForTodayRewardCollect(Ui ui, Vexo_VIPPassManager pass, Action? then = null)
    {
        var granted = pass.OnTodayRewardCollect();
        ui.Rewards.PlayRewardChestAnimation(granted, then);
    }

    public void SetOfferPanel(VipOfferType kind)
    {
        if (kind == CurrentOfferType || !VipData.Kinds.Contains(kind)) return;
        var isFirst = CurrentOfferType == VipOfferType.None;
        var picture = Ui.Art[$"shop/VipCard{kind}"];
        CurrentOfferType = kind;
        foreach (var (other, button) in SideButtons) button.Scale = other == kind ? 1.14f : 0.94f;
        SideButtons[kind].Content.Add(SideButtonsRays);
        ShowState();
        if (isFirst)
        {
            card.Picture = picture;
            return;
        }
        card.Begin().ScaleTo(0, 1, 0.12).Then(() => card.Picture = picture).ScaleTo(1, 1, 0.25, AutoEase.BackOut);
        Body.Begin().GrowThrough([(1.03f, 0.25), (0.99f, 0.24), (1.01f, 0.23), (1, 0.22)], AutoEase.Linear);
    }

    /// <summary>Buys the chosen pass, or tells the player that they already have one.</summary>
    private void OnVIPOfferPurchaseSuccessfull()
    {
        var bought = pass.OnVIPOfferPurcahsed(CurrentOfferType);
        if (bought is null)
        {
            OnButtonClick_PurchasedVIPOffer();
            return;
        }
        // The animation starts before this panel closes, so that no other panel opens in between.
        Ui.Rewards.OnPlayAnimations(bought, () => OnCheckForTodayRewardCollect(Ui, pass));
        Close();
    }

    private void ShowState()
    {
        var runs = pass.IsVIPOfferPurchased;
        timerParent.IsVisible = runs;
        // While a pass is running, no other can be chosen, because the countdown and the button's text would be wrong for it.
        kinds.IsVisible = !runs;
        panelPurchaseButton.Words = Texts[runs ? "Vip/Purchased" : "Shop/Free"];
        panelPurchaseButton.Tint = runs ? Tint.Gold : Tint.Green;
        ShowWares(pass.GetVIPOfferDataScriptable(CurrentOfferType), runs);
    }

    private void ShowWares(Vexo_VIPPassData kind, bool isBought)
    {
        var rewards = kind.OnPurchaseRewards;
        var days = kind.OfferLastDays;
        var purchaseRewardInfos = new RewardGrid(Ui, rewards.WithoutCoins, 146);
        var atOnce = new Column(
            Gap.Small, Ui.Caption(Texts["Vip/AtOnce"], TypeSize.Small), new Fitted(purchaseRewardInfos, 490, 170))
        {
            Ground = Ui.Art["shop/ItemCard"],
            Size = new(InnerWidth - 330 - Gap.Small, 290),
        };
        var header = Ui.Heading(Texts[kind.OfferType == VipOfferType.Daily ? "Exclusive" : "Get Every Daily"], on: Theme.Purple);
        header.Colour = Ink.Gold;
        var dailyRewardInfos = Ui.ItemCards(kind.DailyRewards, new((InnerWidth - 3 * Gap.Small) / 4, 200));
        wares.Refill(
            new Row(
                Gap.Small,
                rewards.Coins == 0 ? null : Ui.CoinCard(rewards.Coins, new(330, 290)),
                rewards.WithoutCoins.Count == 0 ? null : atOnce),
            header,
            dailyRewardInfos,
            Perk("shop/VipBadge", isBought ? Texts["Vip/Badge"]
                : days == 1 ? Texts["Vip/BadgeOneDay"]
                : Texts["Get VIP Badge on your photo for {0} Days", days]),
            Perk("shop/VipChatFrame", isBought ? Texts["Vip/Frame"]
                : days == 1 ? Texts["Vip/FrameOneDay"]
                : Texts["Get Golden Chat Frame for {0} Days", days]));
    }

    private Row Perk(string picture, Words words) => new(
        Gap.Small,
        new Column(Gap.None, Ui.Picture(picture, 92)) { Width = 110 },
        new Label(Stage.Lettering, words, TypeSize.Small) { Align = Align.Left, FillsWidth = true, Wraps = false })
    {
        Size = new(InnerWidth, 96),
        Fill = Night,
        Corner = 28,
        Padding = new(Gap.Small, 0),
    };

    private Button SideButton(VipOfferType kind)
    {
        var button = new BareButton(Ui.Art) { Size = new(220, 170) };
        button.Content.Add(Ui.Picture($"shop/VipCard{kind}", 200)).Y = -20;
        button.Content.Add(Ui.Heading(Texts[$"Vip/{kind}"], TypeSize.Small, Theme.Purple)).Y = 58;
        button.Pressed += () => SetOfferPanel(kind);
        return button;
    }

    private void OnButtonClick_PurchasedVIPOffer() => Ui.Toast("You Have Already Purchased VIP Offer !");
}

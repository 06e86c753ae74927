using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>The panel that opens while lives are missing. The player can refill them for coins, earn one, or open the inbox.</summary>
public sealed class MainHeartPanel : Dialog, IAdRewardProvider
{
    public TextButton FillButton { get; }

    public TextButton AdButton { get; }

    private readonly GameApp app;
    private readonly HeartRefillTimer lives;

    public MainHeartPanel(GameApp app, Func<int> receivedLives) : base(app.Ui, app.Ui.Texts["Lives/Title"], width: 940)
    {
        this.app = app;
        lives = app.Game.HeartRefillTimer;
        SetFigure("shop/LivesHeader", 900, hiddenHeight: 150);
        Add(new RewardCounter(Ui, RewardTypes.Coin)).Place = new(174, 64);
        FillButton = new PriceButton(Ui, Texts["Lives/Refill"], lives.CoinAmoutForLife, AddLifes);
        AdButton = Ui.AdButton(Texts["Lives/OneMore"], this, width: 400);
        var inbox = app.Doors.Has(Door.LivesInbox) ? Ui.Button(Texts["Lives/Inbox"], OpenMailPanel, icon: "ui/Inbox") : null;
        inbox?.Add(FreeRequestLivesClaimText.Make(Ui, receivedLives));
        Content.Spacing = Gap.Medium;
        // Lives are not sold when there is no level left to play.
        Content.Put(
            new HeartGlass(Ui), HeartGlass.Countdown(Ui, Texts["Lives/Next"]), app.Levels.IsAnyLeft ? FillButton : null,
            new Row(Gap.Small, AdButton, inbox));
        var inappBundles = SwipeHandler.GetRandomBundle(app);
        Below.Put(inappBundles);
    }

    public void WatchAds()
    {
        if (!lives.IsFull) Ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.WatchAdSuccessEnergy);
    }

    public void GiveAdWatchReward()
    {
        if (!lives.IsFull) Ui.Rewards.FlyToCounters(Ui.Game.Rewards.Grant([new(RewardTypes.Life, 1)]));
        Close();
    }

    // The panel closes when the lives are full, for example through a friend's gift, but not while another panel covers it.
    protected override void Opened() => Ui.Follow(this, () =>
    {
        var isInFront = Ui.Panels is [.., var front] && front == this;
        if (isInFront && (lives.IsFull || lives.IsUnlimited)) Close();
    });

    private void AddLifes()
    {
        if (lives.IsFull) return;
        var isBought = lives.AddLifes();
        if (!isBought)
        {
            app.ShowShopMenu(this);
            return;
        }
        Stage.Sound("UiHeartCollect");
        Ui.ItemMover.PlayHitParticle(Ui.ItemMover.GetItemMovePosition(ItemToMove.Heart) ?? ItemMover.CoinSpawnPosBase);
        Close();
    }

    private void OpenMailPanel() => app.Doors.Open(Door.LivesInbox);
}

/*
 * Builds the shop page from the packs in ShopData and the rows in the ShopRows socket. The
 * constructor makes the header, the buttons and the socket's rows, then lets FillShelves add the
 * featured packs; SeeMoreOffers calls it again for the full range. All rows share one column, in
 * which their Order ranks them. Buying runs through each card's own button, so the page itself
 * only opens the backpack and the offer of free coins.
 */
using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>The shop: rows of packs that scroll under an awning.</summary>
public sealed class ShopController : FullPage
{
    public const float RowWidth = 990;
    private const int CoinPacksInRow = 3;
    private const double FreePackDelay = 0.5;

    public Button SeeMoreButton { get; }

    public Button BackpackButton { get; }

    public Button FreePackButton { get; }

    public RewardCounter ShopMenuGoldCointText { get; }

    /// <summary>The cards on the shelves.</summary>
    public IReadOnlyList<PackCard> Cards => cards;

    /// <summary>From top to bottom.</summary>
    public IEnumerable<Node> Rows => shelves.Children.Where(row => row.IsVisible);

    private readonly GameApp app;
    private readonly ShopData data;
    private readonly Column shelves;
    private readonly ScrollView list;
    private readonly Node topBar;
    private readonly List<PackCard> cards = [];
    /// <summary>
    /// The rows that FillShelves made and takes away again on its next call. Rows from the socket
    /// aren't in here, so they stay when the packs change.
    /// </summary>
    private readonly List<Node> packRows = [];
    /// <summary>
    /// True from the press until the delay has passed, so that a second press in that half second
    /// doesn't open a second offer.
    /// </summary>
    private bool isFreePackComing;

    public ShopController(GameApp app, ShopData data) : base(app.Ui, "")
    {
        this.app = app;
        this.data = data;
        Name = "Shop";
        // This page has a background and a header of its own.
        Page.IsVisible = false;
        Body.Add(new Sprite(Ui.Art["shop/ShopBackdrop"]) { Pivot = TopLeft });
        shelves = new(Gap.Medium) { Width = Stage.Width, Padding = new(0, 130, 0, Gap.Medium) };
        list = Body.Add(new ScrollView(shelves) { Pivot = TopLeft, Y = 180, Size = new(Stage.Width, Stage.Height - 180) });

        topBar = Body.Add(new Sprite(Ui.Art["shop/ShopAwning"]) { Pivot = TopLeft });
        topBar.Add(new Ribbon(Ui, Texts["Shop/Title"], Theme.Teal) { Place = new(540, 92), MinSize = new(330, 0), MaxWidth = 360 });
        ShopMenuGoldCointText = topBar.Add(new RewardCounter(Ui, RewardTypes.Coin, 250) { Place = new(180, 82) });
        BackpackButton = topBar.Add(new Button(Ui.Art["shop/ItemCard"]) { Name = "Backpack", Size = new(124), Place = new(856, 82) });
        BackpackButton.Content.Add(Ui.Picture("rewards/Backpack", 96));
        BackpackButton.Pressed += OpenBoosterBackPack;

        FreePackButton = Ui.SmallButton(Texts["Watch Ad"], HandleShowFreeCoinPack, Tint.Blue, 320, "shop/WatchAd");
        // Both buttons must exist before FillShelves runs, because it reads the parent of this one
        // and puts them into the last two rows.
        SeeMoreButton = Ui.SmallButton(Texts["Shop/SeeMore"], SeeMoreOffers, Tint.Blue, 430);
        foreach (var (createRow, order) in app.Sockets.ShopRows.Entries)
        {
            var row = app.Try("A row of the shop", () => createRow(RowWidth));
            // An entry that yields no row is passed over, and the rest of the shop is still built.
            if (row is not null) AddGameObjectToView(row, order);
        }
        FillShelves(pack => pack.Featured);
    }

    /// <summary>A low row: a picture, a name above its details, and a button.</summary>
    public static Row LowRow(Ui ui, string picture, Words name, Node below, Node button, float width) => new(
        Gap.Medium,
        ui.Picture(picture, 136),
        new Column(0, ui.Text(name, TypeSize.Large, Align.Left), below) { Align = Align.Left, FillsWidth = true },
        button)
    {
        Ground = ui.Art["shop/ItemCard"],
        Size = new(width, 180),
        Padding = new(Gap.Medium, 0, Gap.Medium + Gap.Tiny, Gap.Tiny),
    };

    /// <summary>Adds a row to the open shop. A row that belongs in every shop goes into the socket <c>ShopRows</c> instead.</summary>
    /// <param name="order">As in <see cref="ShopRowOrder"/>.</param>
    public void AddGameObjectToView(Node row, int order) => shelves.Add(row).Order = order;

    public void RemoveGameObjectFromView(Node row)
    {
        // A row that was already removed, or that now stands in another parent, is left alone.
        if (row.Parent == shelves) row.Remove();
    }

    /// <summary>
    /// Builds new cards for all packs, including the featured ones, so a PackCard taken from Cards
    /// before this call is no longer on the shelves.
    /// </summary>
    public void SeeMoreOffers()
    {
        FillShelves(_ => true);
        // Hidden before PopIn, because Rows leaves out invisible rows.
        SeeMoreButton.IsVisible = false;
        list.Offset = 0;
        Stage.Sound("UiPopupOpen");
        Rows.PopIn();
    }

    public void OpenBoosterBackPack() => Ui.Open(new Vexo_BoosterBackPack(Ui), Life);

    public void HandleShowFreeCoinPack()
    {
        if (isFreePackComing) return;
        isFreePackComing = true;
        Clock.After(FreePackDelay, () =>
        {
            isFreePackComing = false;
            // The player may have closed the shop or opened another panel during the delay; then
            // the offer is dropped. The flag is already cleared, so the button works again.
            if (IsOpen && Ui.Panels[^1] == this) Ui.Open(new FreePackController(app, data.CoinsForAd), Life);
        }, Life);
    }

    protected override void Opened()
    {
        app.Analytics.CloudEvent.UIEvent(UiEvents.shop, SceneName.Home);
        var dice = app.Game.DiceFor("Shop");
        // About every 2.5 seconds, the picture of a random card hops. The list is read anew each
        // time, so the cards of SeeMoreOffers take part.
        Begin().Wait(2.5).Then(() => cards.GetRandomElement(dice)?.Picture.Hop()).Loop();
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        // The awning starts just above its place, by its own height, and drops in.
        topBar.Y = -topBar.Height;
        topBar.MoveTo(0, 0, 0.55, AutoEase.BounceOut);
        Rows.PopIn();
    }

    /// <summary>
    /// Replaces the pack rows by those of the packs that pass the filter. Cards lists the bundles
    /// first and then the heaps of coins, each in the order of the data.
    /// </summary>
    private void FillShelves(Func<ShopPack, bool> isShown)
    {
        // Three cards and the two gaps between them fill exactly one row of 990.
        const float coinCardWidth = (RowWidth - (CoinPacksInRow - 1) * Gap.Medium) / CoinPacksInRow;
        packRows.ForEach(RemoveGameObjectFromView);
        packRows.Clear();
        cards.Clear();

        cards.AddRange(data.Bundles.Where(isShown).Select(pack => PackCard.Bundle(app, pack, RowWidth)));
        // Must come before the heaps of coins join the list: a bundle is a row by itself, while
        // coin cards stand in rows of three.
        packRows.AddRange(cards);
        // Seven heaps of coins, for example, give rows of 3, 3 and 1.
        foreach (var line in data.CoinPacks.Where(isShown).Select(pack => PackCard.Coins(app, pack, coinCardWidth)).Chunk(CoinPacksInRow))
        {
            cards.AddRange(line);
            packRows.Add(new Row(Gap.Medium, line));
        }
        // One less than BelowPacks puts the packs directly above the rows that use that order.
        foreach (var row in packRows) AddGameObjectToView(row, ShopRowOrder.BelowPacks - 1);

        // The last two rows are added only once, because they stay when the packs change.
        if (SeeMoreButton.Parent is not null) return;
        // The two highest orders keep these rows at the bottom, with the free coins last. Without
        // advertisements, that last row is left out.
        AddGameObjectToView(SeeMoreButton, int.MaxValue - 1);
        if (!Ui.Ads.IsServed) return;
        var coins = new Row(Gap.Tiny, Ui.Picture("rewards/Coin", 52), Ui.Caption($"{data.CoinsForAd}"));
        AddGameObjectToView(LowRow(Ui, "rewards/CoinBunch", Texts["Shop/FreePack"], coins, FreePackButton, RowWidth), int.MaxValue);
    }
}

using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>The panel of an offer: a picture behind the ribbon, a card for each reward, and the button that gets them.</summary>
public class OfferPanel : Dialog
{
    protected const float InnerWidth = 840;

    private const string Offer_Text_Coins_Format = "{0} Coins";

    /// <summary>Where the rewards stick out of the box in the picture. The positions are shares of the picture's size.</summary>
    private static readonly (Vector2 At, float Size, float Turn)[] Places =
        [(new(0.295f, 0.4f), 236, 20), (new(0.71f, 0.41f), 240, -14), (new(0.5f, 0.29f), 270, 0)];

    public TextButton GetButton { get; }

    private readonly Column wares = new(Gap.Small);
    private readonly Sprite figure;
    private List<Node> cards = [];

    /// <param name="get">Called when the player presses the button.</param>
    public OfferPanel(Ui ui, Words title, Theme theme, string picture, Action<OfferPanel> get)
        : base(ui, title, theme, width: InnerWidth + 110)
    {
        Content.Spacing = Gap.Medium;
        Content.Padding = Content.Padding with { Left = Gap.Large, Right = Gap.Large };
        var pictureArea = SetFigure(new Node { Size = new(900, 640), Pivot = new(0.5f, 1) }, hiddenHeight: 0);
        pictureArea.Add(ui.Rays(1700).At(0.5f, 0.6f));
        var isSmallPicture = ui.Art[picture].Width < 900;
        figure = pictureArea.Add(ui.Picture(picture, isSmallPicture ? 520 : 940).At(0.5f, 1, y: -30));
        figure.Pivot = new(0.5f, 1);
        figure.Clock = Clock;
        figure.Begin().Breathe(1.02f, 1.4);
        GetButton = ui.MainButton(Texts["Shop/Free"], () =>
        {
            if (IsOpen) get(this);
        });
        GetButton.Add(new ImageShineController(ui, GetButton.Size - new Vector2(16), 72));
        Content.Put(wares, GetButton);
    }

    /// <param name="title">Null for the usual title of this kind.</param>
    public OfferPanel(Ui ui, PackKind kind, RewardList rewards, Action<OfferPanel> get, Words? title = null)
        : this(ui, title ?? ui.Texts[$"Offer/{kind}"], ThemeOf(kind), $"shop/{kind}Pack", get)
    {
        foreach (var (reward, place) in rewards.WithoutCoins.Zip(Places))
        {
            var cell = figure.Add(
                new RewardCell(ui, reward, place.Size) { Anchor = place.At, Turn = place.Turn, Pivot = new(0.5f, 0.44f) });
            cell.Amount.IsVisible = false;
        }

        var coins = rewards.Coins == 0 ? null : new Row(
            Gap.Medium, ui.CoinHeap(rewards.Coins, 200), OfferCoinsText(rewards.Coins))
        {
            Ground = ui.Art["shop/ItemCardGold"],
            Size = new(InnerWidth, 190),
            Padding = new(Gap.Medium, 0, Gap.Large, Gap.Small),
        };
        var cardSize = new Vector2((InnerWidth - 3 * Gap.Small) / 4, 216);
        SetUI(coins, rewards.WithoutCoins.Count == 0 ? null : ui.ItemCards(rewards.WithoutCoins, cardSize));
    }

    /// <summary>Replaces the content by these parts, from top to bottom.</summary>
    public void SetUI(params IEnumerable<Node?> parts)
    {
        wares.Refill(parts);

        // A row without a background only holds cards.
        cards = [.. wares.Children.SelectMany(part => part is Row { Ground: null } ? part.Children : [part])];
    }

    /// <summary>Closes the panel, and shows a cart that brings the rewards. Does nothing if nothing was bought.</summary>
    public void Deliver(Granted? bought)
    {
        if (bought is null) return;
        Ui.Rewards.OnPlayAnimations(bought);
        Close();
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        cards.PopIn(0.2);
    }

    // The panel has another colour than its ribbon.
    private static Theme ThemeOf(PackKind kind) => kind switch
    {
        PackKind.Starter => Theme.Pink with { Frame = Theme.Teal.Framed.Frame },
        PackKind.Premium => Theme.Gold with { Frame = Theme.Purple.Framed.Frame },
        _ => Theme.Gold with { Frame = Theme.Red.Framed.Frame },
    };

    private Label OfferCoinsText(int coins)
    {
        var sum = Ui.Heading(CoinsText(coins), TypeSize.Title);
        sum.SingleLineWidth = InnerWidth - 320;
        return sum;
    }

    private Words CoinsText(int coins)
    {
        var amount = RewardCell.TextOf(Texts, new(RewardTypes.Coin, coins));
        return Texts[Offer_Text_Coins_Format, (Name: "0", Value: amount)];
    }
}

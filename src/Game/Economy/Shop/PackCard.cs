using System.Numerics;
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>A card that sells a pack. It looks like a shop window, with the button on the counter below.</summary>
public sealed class PackCard : Column
{
    /// <summary>The height of the counter, the coloured part at the bottom of the card's picture.</summary>
    private const float Counter = 138;

    public Button GetButton { get; }

    public Sprite Picture { get; }

    private readonly Node? inappSticker;

    private PackCard(GameApp app, ShopPack pack, Vector2 size, float pictureSize) : base(Gap.None)
    {
        var ui = app.Ui;
        Name = pack.Name;
        Ground = ui.Art[pack.CardTheme().Card];
        Size = size;
        Clock = ui.Stage.Clocks.Real;
        Picture = ui.Picture(pack.Picture, pictureSize);
        GetButton = new PackButton(ui, pack.Name);
        GetButton.Pressed += () => app.AddRewards(pack.Event, pack.Rewards, pack.Name);
        if (pack.Sticker is null) return;
        inappSticker = Add(ui.Picture("shop/SaleSticker", 150).At(0, 0, 44, 40));
        inappSticker.Turn = 14;
        inappSticker.Order = 1;
        inappSticker.Add(ui.Heading(ui.Translate(pack.Sticker), TypeSize.Tiny, Theme.Red).At(0.5f, 0.48f)).Room = new(112, 80);
    }

    /// <summary>A wide card: the picture, the coins and the boosters side by side, and the name on the counter.</summary>
    public static PackCard Bundle(GameApp app, ShopPack pack, float width, float height = 390)
    {
        var ui = app.Ui;
        var windowHeight = height - Counter;
        var card = new PackCard(app, pack, new(width, height), pictureSize: windowHeight * 1.14f);
        var stand = new Node { Size = new(windowHeight * 1.1f, windowHeight) };
        stand.Add(card.Picture.At(0.5f, 0.47f));

        var coins = pack.Rewards.Coins;
        var coinColumn = new Column(
            Gap.None,
            coins == 0 ? [] : [ui.Picture("rewards/Coin", windowHeight * 0.42f), ui.Heading(Plus(ui, coins), TypeSize.Large)]);
        var shelfSize = new Vector2(width * 0.67f, windowHeight - Gap.Large);
        var rewards = new Fitted(
            new Row(Gap.Small, coinColumn, Shelf(ui, pack.Rewards.WithoutCoins)), shelfSize.X - Gap.Small, shelfSize.Y - Gap.Tiny);
        var shelf = new Column(Gap.None, rewards) { Ground = ui.Art["ui/PanelInset"], Size = shelfSize };

        var name = ui.Heading(ui.Texts.Or(pack.Title, pack.Name), TypeSize.Large, pack.CardTheme());
        name.Wraps = false;
        name.FillsWidth = true;
        name.Align = Align.Left;

        card.Put(
            new Row(Gap.None, stand, new Spacer(), shelf)
            {
                Size = new(width, windowHeight),
                Padding = new(Gap.Small, Gap.Small, Gap.Medium + Gap.Tiny, 0),
            },
            new Row(Gap.Small, name, card.GetButton) { Size = new(width, Counter), Padding = new(Gap.Large, 0, Gap.Medium, Gap.Tiny) });
        return card;
    }

    /// <summary>A narrow card: a heap of coins and their number.</summary>
    public static PackCard Coins(GameApp app, ShopPack pack, float width)
    {
        var card = new PackCard(app, pack, new(width, 410), pictureSize: 196);
        card.Add(card.Picture.At(0.5f, 0, 0, 120));
        card.Add(app.Ui.Heading(Plus(app.Ui, pack.Rewards.Coins), TypeSize.Large).At(0.5f, 0, 0, 240));
        card.Add(card.GetButton.At(0.5f, 1, 0, -Counter / 2 - 4));
        return card;
    }

    public void StickerStatus(bool isShown) => inappSticker?.IsVisible = isShown;

    private static Words Plus(Ui ui, int coins) => Words.Join("+", ui.Texts.ToFormat(coins));

    // With two rows there is no room for the amounts below the pictures, so the amounts stand beside the pictures.
    private static Row Shelf(Ui ui, RewardList goods)
    {
        if (goods.Count <= 3) return new(Gap.Tiny, goods.Select(reward => new RewardCell(ui, reward, 128)));
        var cells = goods.Select(reward =>
        {
            var holder = new Node { Size = new(134, 96) };
            var cell = new RewardCell(ui, reward, 102);
            cell.Amount.Anchor = new(0.95f, 0.72f);
            cell.Amount.FontSize = TypeSize.Small;
            holder.Add(cell.At(0.37f, 0.56f));
            return holder;
        });
        return new(Gap.None, cells) { MaxPerLine = (goods.Count + 1) / 2 };
    }
}

using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>The pieces that the screens of offers and gifts share.</summary>
internal static class OfferPieces
{
    /// <summary>The pictures for heaps of coins, each with the number of coins from which it is used.</summary>
    private static readonly (int From, string Picture)[] Heaps =
        [(10000, "shop/CoinPack5"), (3000, "shop/CoinPack4"), (1500, "shop/CoinPack3"), (600, "shop/CoinPack2"), (0, "shop/CoinPack1")];

    extension(RewardList rewards)
    {
        public int Coins => rewards.AmountOf(RewardTypes.Coin);

        /// <summary>All rewards except coins, which are shown separately.</summary>
        public RewardList WithoutCoins => [.. rewards.Where(reward => reward.SelectRewardType != RewardTypes.Coin)];
    }

    extension(Ui ui)
    {
        public Sprite CoinHeap(int coins, float size) => ui.Picture(Heaps.First(heap => coins >= heap.From).Picture, size);

        /// <summary>A number of coins in white letters.</summary>
        public Label Amount(int coins, float size = 64) => ui.Heading(RewardCell.TextOf(ui.Texts, new(RewardTypes.Coin, coins)), size);

        /// <summary>A golden card with a heap of coins over their number.</summary>
        public Column CoinCard(int coins, Vector2 size) => new(-Gap.Medium, ui.CoinHeap(coins, size.Y * 0.7f), ui.Amount(coins))
        {
            Ground = ui.Art["shop/ItemCardGold"],
            Size = size,
            Padding = new(Gap.Tiny, 0, Gap.Tiny, Gap.Small),
        };

        /// <summary>Shows each reward on a small card.</summary>
        public Row ItemCards(RewardList rewards, Vector2 size, int perLine = 4) => new(Gap.Small, rewards.Select(reward =>
            new Column(Gap.None, new RewardCell(ui, reward, Math.Min(size.X, size.Y) * 0.72f))
            {
                Ground = ui.Art["shop/ItemCard"],
                Size = size,
                Padding = new(0, 0, 0, Gap.Small),
            }))
        {
            MaxPerLine = perLine,
        };
    }

    /// <summary>Places a node freely in its parent.</summary>
    /// <param name="shareX">The point of the parent to measure from: 0 is its left edge, 1 its right.</param>
    /// <param name="shareY">The same from top to bottom.</param>
    public static T At<T>(this T node, float shareX, float shareY, float x = 0, float y = 0) where T : Node
    {
        node.Floats = true;
        node.Anchor = new(shareX, shareY);
        node.Place = new(x, y);
        return node;
    }

    /// <summary>Lets the nodes pop up one after another.</summary>
    public static void PopIn(this IEnumerable<Node> nodes, double wait = 0)
    {
        foreach (var (i, node) in nodes.Index())
        {
            node.Scale = 0;
            node.Begin().Wait(wait + i * 0.05).Grow(1.1f, 0.25).Then().Shrink(1, 0.1);
        }
    }

    /// <summary>Lets the node crouch, jump and land.</summary>
    public static NodeMotion Hop(this Node node, float height = 30) => node.Begin()
        .ScaleTo(1.08f, 0.9f, 0.1).Then().ScaleTo(0.96f, 1.06f, 0.12).JumpTo(node.X, node.Y, height, 0.34)
        .Then().ScaleTo(1.06f, 0.94f, 0.06).Then().ScaleTo(1, 1, 0.2, AutoEase.BackOut);
}

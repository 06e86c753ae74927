using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Shows a reward in a square: its picture, with the amount at the bottom.</summary>
public sealed partial class RewardCell : Node
{
    public RewardDataType Reward { get; private set; }

    public Sprite Icon { get; }

    /// <summary>The amount. A screen may change its text, or hide it.</summary>
    public Label Amount { get; }

    /// <summary>With a unit such as "min", times are shown as a number of minutes: 90min.</summary>
    public string? Unit
    {
        get;
        set
        {
            field = value;
            ShowView(Reward);
        }
    }

    private readonly Stage stage;
    private readonly Sprite unlimitedSign;
    private bool isHeaped;

    public RewardCell(Ui ui, RewardDataType reward, float size = 160)
    {
        stage = ui.Stage;
        Size = new(size);
        Icon = Add(new Sprite(ui.Art.GetRewardSprite(reward.SelectRewardType)) { Anchor = new(0.5f, 0.44f), Size = new(size * 0.88f) });
        unlimitedSign = Add(new Sprite(ui.Art["rewards/Unlimited"]) { Anchor = new(0.8f, 0.14f), Size = new(size * 0.44f, size * 0.3f) });
        // Small cells have larger letters for their size, or the amount would be unreadable.
        Amount = Add(new Heading(stage.Lettering, "", 12 + size * 0.23f, Ink.Cocoa)
        {
            Anchor = new(0.5f, 0.85f),
            SingleLineWidth = size * 0.92f,
        });
        ShowView(reward);
    }

    /// <summary>Returns the text of an amount, such as 2,000 for coins, x2 for boosters and 01h:30m for a time.</summary>
    /// <param name="unit">See <see cref="Unit"/>.</param>
    public static Words TextOf(Texts texts, RewardDataType reward, string? unit = null) => reward.SelectRewardType switch
    {
        RewardTypes.Coal or RewardTypes.Jackpot when reward.Amount <= 1 => Words.Plain(""),
        RewardTypes.Coin or RewardTypes.CoinBunch or RewardTypes.Jackpot => texts.ToFormat(reward.Amount),
        var kind when kind.IsMinutes() => unit is null ? texts.OfTime(reward.AmountString, ':') : Words.Plain($"{reward.Amount}{unit}"),
        _ => $"x{reward.Amount}",
    };

    /// <summary>The same as <see cref="TextOf"/>, but with a time in minutes: 90min.</summary>
    public static Words InMinutes(Texts texts, RewardDataType reward) =>
        TextOf(texts, reward, reward.SelectRewardType.GetRewardPostfix());

    /// <summary>Shows many coins as a heap, for a prize that stands by itself.</summary>
    public RewardCell Heaped()
    {
        isHeaped = true;
        ShowView(Reward);
        return this;
    }

    public void ShowView(RewardDataType reward)
    {
        Reward = reward;
        IsVisible = true;
        var kind = reward.SelectRewardType;
        Icon.Picture = isHeaped ? stage.Gallery.GetPrizeSprite(reward) : stage.Gallery.GetRewardSprite(kind);
        // The picture of unlimited lives contains the sign.
        unlimitedSign.IsVisible = kind.IsMinutes() && kind != RewardTypes.Unlimited_Life;
        Amount.Words = TextOf(stage.Texts, reward, Unit);
    }

    /// <summary>Adds a warm light behind a reward that has just come out of a chest or a bag.</summary>
    public void AddGlow() =>
        Add(new Sprite(stage.Gallery["effects/GlowYellow"]) { Anchor = Icon.Anchor, Size = Size * 1.5f, Opacity = 0.5f, Order = -1 });
}

using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>One reward, wherever one is shown: its picture, with the amount over its foot. It is a square.</summary>
public sealed partial class RewardCell : Node
{
    public RewardDataType Reward { get; private set; }

    public Sprite Icon { get; }

    /// <summary>For a place that words the amount in its own way, or shows none.</summary>
    public Label Amount { get; }

    /// <summary>With one, a time is one number of minutes: 90, and then this.</summary>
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
    private readonly Sprite unlimited;
    private bool isHeaped;

    public RewardCell(Ui ui, RewardDataType reward, float size = 160)
    {
        stage = ui.Stage;
        Size = new(size);
        Icon = Add(new Sprite(ui.Art.GetRewardSprite(reward.SelectRewardType)) { Anchor = new(0.5f, 0.44f), Size = new(size * 0.88f) });
        unlimited = Add(new Sprite(ui.Art["rewards/Unlimited"]) { Anchor = new(0.8f, 0.14f), Size = new(size * 0.44f, size * 0.3f) });
        // Small cells have larger figures, or nobody could read them.
        Amount = Add(new Heading(stage.Lettering, "", 12 + size * 0.23f, Ink.Cocoa) { Anchor = new(0.5f, 0.85f), Wraps = false });
        Amount.Room = new(size * 0.92f, 0);
        ShowView(reward);
    }

    /// <summary>As in 2,000 for coins, x2 for boosters and 01h:30m for a time.</summary>
    /// <param name="unit">See <see cref="Unit"/>.</param>
    public static Words TextOf(Texts texts, RewardDataType reward, string? unit = null) => reward.SelectRewardType switch
    {
        RewardTypes.Coal or RewardTypes.Jackpot when reward.Amount <= 1 => Words.Plain(""),
        RewardTypes.Coin or RewardTypes.CoinBunch or RewardTypes.Jackpot => texts.ToFormat(reward.Amount),
        var kind when kind.IsMinutes() => unit is null ? texts.OfTime(reward.AmountString, ':') : Words.Plain($"{reward.Amount}{unit}"),
        _ => $"x{reward.Amount}",
    };

    /// <summary>As <see cref="TextOf"/>, but with a time as one number: 90min.</summary>
    public static Words InMinutes(Texts texts, RewardDataType reward) =>
        TextOf(texts, reward, reward.SelectRewardType.GetRewardPostfix());

    /// <summary>For a prize that stands by itself: many coins lie in a heap.</summary>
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
        unlimited.IsVisible = kind.IsMinutes() && kind != RewardTypes.Unlimited_Life;
        Amount.Words = TextOf(stage.Texts, reward, Unit);
    }

    /// <summary>A warm light behind it, for a reward that has just come out of a chest or a bag.</summary>
    public void AddGlow() =>
        Add(new Sprite(stage.Gallery["effects/GlowYellow"]) { Anchor = Icon.Anchor, Size = Size * 1.5f, Opacity = 0.5f, Order = -1 });
}

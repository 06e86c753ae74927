using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>A heart of sugar glass in which the lives rise, with their number on it. A new life makes it beat.</summary>
internal sealed class HeartGlass : Node
{
    private const float Side = 370;

    /// <summary>The heart leaves a margin in its picture.</summary>
    private const float Margin = 0.12f;

    public HeartGlass(Ui ui)
    {
        (Size, Clock) = (new(Side, Side - 30), ui.Stage.Clocks.Real);
        var lives = ui.Game.HeartRefillTimer;
        Add(new Sprite(ui.Art["effects/Sunburst"]) { Anchor = new(0.5f), Size = new(640), Tint = Colour.Of("#ff9cc4") }).Rotate(-8);
        var glass = Add(new Sprite(ui.Art["shop/LifeEmpty"]) { Anchor = new(0.5f), Size = new(Side) });
        var window = glass.Add(new Node { Anchor = new(0.5f, 1), Pivot = new(0.5f, 1), Width = Side, Clips = true });
        var heart = window.Add(new Sprite(ui.Art["rewards/Life"]) { Anchor = new(0.5f, 1), Pivot = new(0.5f, 1), Size = new(Side) });
        var number = glass.Add(ui.Heading("", 140, Theme.Red));
        number.Anchor = new(0.5f, 0.46f);
        var shown = lives.Lives;
        ui.Follow(this, () =>
        {
            var isWhole = lives.IsUnlimited || lives.IsFull;
            heart.Picture = ui.Art.GetRewardSprite(lives.IsUnlimited ? RewardTypes.Unlimited_Life : RewardTypes.Life);
            window.Height = Side * (isWhole ? 1 : float.Lerp(Margin, 1 - Margin, lives.Level));
            number.Text = lives.IsUnlimited ? "" : $"{lives.Lives}";
            if (lives.Lives > shown)
            {
                ui.Stage.Sound("UiHeartCollect");
                glass.Begin().GrowThrough([(1.15f, 0.1), (1, 0.12), (1.1f, 0.1), (1, 0.25)]);
            }
            shown = lives.Lives;
        });
    }

    /// <summary>How long it is until the next life, or until lives are no longer unlimited.</summary>
    public static Row Countdown(Ui ui, Words words)
    {
        var chip = new Chip(ui, "ui/Stopwatch", "", ChipLook.Dark, 250);
        ui.Follow(chip, () => chip.Words = TimeUtils.SecondsToString((long)Math.Ceiling(ui.Game.HeartRefillTimer.Left.TotalSeconds)));
        return new(Gap.Medium, ui.Caption(words), chip);
    }
}

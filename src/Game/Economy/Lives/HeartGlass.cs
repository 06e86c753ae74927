using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>A heart of sugar glass that fills up with the lives and shows their number. It beats when a life is added.</summary>
internal sealed class HeartGlass : Node
{
    private const float Side = 370;

    /// <summary>The empty share of the picture above the heart, and below it.</summary>
    private const float Margin = 0.2f;

    public HeartGlass(Ui ui)
    {
        Size = new(Side, Side - 30);
        Clock = ui.Stage.Clocks.Real;
        var lives = ui.Game.HeartRefillTimer;
        Add(new Sprite(ui.Art["effects/Sunburst"]) { Anchor = new(0.5f), Size = new(640), Tint = Colour.Of("#ff9cc4") }).Rotate(-8);
        var glass = Add(new Sprite(ui.Art["shop/LifeEmpty"]) { Anchor = new(0.5f), Size = new(Side) });
        var heart = glass.Add(new Syrup(ui.Art["rewards/Life"]) { Anchor = new(0.5f), Size = new(Side) });
        heart.Begin().Wait(0.04).Then(() => heart.Wave += 0.12f).Loop();
        var textOnHeart = glass.Add(ui.Heading("", 140, Theme.Red));
        textOnHeart.Anchor = new(0.5f, 0.46f);
        var shownLives = lives.GetLife;
        ui.Follow(this, UpdatePanelHeartFill);

        void UpdatePanelHeartFill()
        {
            var isWhole = lives.IsUnlimited || lives.IsFull;
            heart.Picture = ui.Art.GetRewardSprite(lives.IsUnlimited ? RewardTypes.Unlimited_Life : RewardTypes.Life);
            heart.FilledShare = isWhole ? 1 : float.Lerp(Margin, 1 - Margin, lives.Fullness);
            textOnHeart.Text = lives.IsUnlimited ? "" : $"{lives.GetLife}";
            if (lives.GetLife > shownLives)
            {
                ui.Stage.Sound("UiHeartCollect");
                glass.Begin().GrowThrough([(1.15f, 0.1), (1, 0.12), (1.1f, 0.1), (1, 0.25)]);
            }
            shownLives = lives.GetLife;
        }
    }

    /// <summary>The countdown to the next life, or to the end of unlimited lives.</summary>
    public static Row Countdown(Ui ui, Words words)
    {
        var timerTextInPanel = new Chip(ui, "ui/Stopwatch", "", ChipLook.Dark, 250);
        ui.Follow(timerTextInPanel, () => timerTextInPanel.Words = HeartTimerTopPanel.Countdown(ui));
        return new(Gap.Medium, ui.Caption(words), timerTextInPanel);
    }

    /// <summary>The filled part of the heart, with a wavy surface.</summary>
    private sealed class Syrup(Picture picture) : Sprite(picture)
    {
        private const float StripWidth = 5;
        private const float WaveHeight = 7;

        /// <summary>The share of the picture's height that is filled.</summary>
        public float FilledShare { get; set => Set(ref field, value); }

        public float Wave { get; set => Set(ref field, value); }

        protected override void Paint(Painter painter)
        {
            if (FilledShare >= 1)
            {
                base.Paint(painter);
                return;
            }

            // The picture is drawn in narrow strips, each cut off at the surface.
            for (var x = 0f; x < Width; x += StripWidth)
            {
                var top = Height * (1 - FilledShare) + WaveHeight * MathF.Sin(Wave + x / 26);
                painter.BeginClip(x, top, StripWidth, Height - top);
                base.Paint(painter);
                painter.EndClip();
            }
        }
    }
}

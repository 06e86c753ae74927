using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Shows the player's lives, and the time until the next one. Rewarded lives fly to it.</summary>
public sealed class HeartTimerTopPanel : CounterPlate
{
    private readonly Ui ui;
    private readonly Heading number;

    public HeartTimerTopPanel(Ui ui, float width = UsualWidth) : base(ui.Stage, ui.Art.GetRewardSprite(RewardTypes.Life), width)
    {
        this.ui = ui;
        Clock = ui.Stage.Clocks.Real;
        number = Icon.Add(new Heading(ui.Stage.Lettering, "", TypeSize.Large, Tint.Red.Rim) { Anchor = new(0.5f), Y = -6 });
        ui.ItemMover.Register(ItemToMove.Heart, Icon);
        ui.ItemMover.Changed.Listen(Show, Life);
        Begin().Then(Show).Wait(0.25).Loop();
    }

    /// <summary>The time until the next life, or until the end of unlimited lives: 28:35, 2:00:00 or 06d 05h.</summary>
    public static Words Countdown(Ui ui)
    {
        var left = ui.Game.HeartRefillTimer.Left;
        return left.Days > 0 ? ui.TimeLeft(left) : TimeUtils.SecondsToString((long)Math.Ceiling(left.TotalSeconds));
    }

    private void Show()
    {
        var lives = ui.Game.HeartRefillTimer;
        // Reading the lives adds those that are due, so that the counter includes them.
        _ = lives.GetLife;
        var count = ui.ItemMover.LandedAmount(RewardTypes.Life);
        number.Text = lives.IsUnlimited ? "" : $"{count}";
        Icon.Picture = ui.Art.GetRewardSprite(lives.IsUnlimited ? RewardTypes.Unlimited_Life : RewardTypes.Life);
        Text.Words = lives.Left > TimeSpan.Zero ? Countdown(ui) : ui.Texts["Lives/Full"];
    }
}

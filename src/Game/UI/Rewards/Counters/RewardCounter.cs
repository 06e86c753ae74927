using Dornapel.Game.Foundation;

namespace Dornapel.Game.UI;

/// <summary>The player's current coins or stars, without the rewards that are still flying to the counter.</summary>
public sealed class RewardCounter : ScoreText
{
    private const double CountTime = 0.35;

    private readonly Ui ui;
    private readonly RewardTypes kind;

    public RewardCounter(Ui ui, RewardTypes kind, float width = UsualWidth)
        : base(ui.Stage, ui.Art.GetRewardSprite(kind), ui.ItemMover.LandedAmount(kind), width)
    {
        this.ui = ui;
        this.kind = kind;
        Clock = ui.Stage.Clocks.Real;
        ui.ItemMover.Register(ItemMover.RewardTypeToItemMove(kind), Icon);
        // Waits a moment, because rewards are granted before their flight starts, and the number must not run ahead of it.
        ui.Game.MyDB.RewardTypeAmountChange.Listen(_ => Clock.After(0, () => Count(countsDown: true), Life), Life);
        ui.ItemMover.Changed.Listen(() => Clock.After(0, () => Count(countsDown: false), Life), Life);
    }

    // The number counts down when the player spends, but drops at once when rewards that it already includes start to fly.
    private void Count(bool countsDown)
    {
        var landed = ui.ItemMover.LandedAmount(kind);
        var difference = landed - Value;
        if (difference < 0 && !countsDown) SetValue(landed);
        else if (difference != 0) AddValue(difference, CountTime);
    }
}

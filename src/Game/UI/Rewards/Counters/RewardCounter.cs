using Dornapel.Game.Foundation;

namespace Dornapel.Game.UI;

/// <summary>Always shows the player's coins or stars. Rewards that are still flying to the counter are not included yet.</summary>
public sealed class RewardCounter : ScoreText
{
    private const double CountTime = 0.35;

    private readonly Ui ui;
    private readonly RewardTypes kind;

    public RewardCounter(Ui ui, RewardTypes kind, float width = UsualWidth)
        : base(ui.Stage, ui.Art.GetRewardSprite(kind), ui.ItemMover.Landed(kind), width)
    {
        this.ui = ui;
        this.kind = kind;
        Clock = ui.Stage.Clocks.Real;
        ui.ItemMover.Register(ItemMover.RewardTypeToItemMove(kind), Icon);
        // Waits a moment, because rewards are granted before their flight starts, and the number must not run ahead of it.
        ui.Game.MyDB.RewardTypeAmountChange.Listen(_ => Clock.After(0, () => Count(isSpending: true), Life), Life);
        ui.ItemMover.Changed.Listen(() => Clock.After(0, () => Count(isSpending: false), Life), Life);
    }

    // If the player spends, the number counts down. If rewards take off, they are left out at once.
    private void Count(bool isSpending)
    {
        var difference = ui.ItemMover.Landed(kind) - Value;
        if (difference < 0 && !isSpending) SetValue(Value + difference);
        else if (difference != 0) AddValue(difference, CountTime);
    }
}

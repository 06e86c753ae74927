using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Season;

/// <summary>
/// Shows the grand prize of a complete feast. Its coins are paid already, and fly to their counter when the panel closes.
/// </summary>
public sealed class FeastGrandPrizePanel : Dialog
{
    public TextButton ClaimButton { get; }

    /// <param name="withheld">Keeps the coins off the counter until they fly.</param>
    /// <param name="endActionForGrandPrizeCollect">Called when the coins have landed.</param>
    public FeastGrandPrizePanel(Ui ui, Granted prize, IDisposable? withheld, Action? endActionForGrandPrizeCollect)
        : base(ui, ui.Texts["Event/BoosterFeast"], Theme.Purple, hasCross: false)
    {
        var coins = prize.Rewards.AmountOf(RewardTypes.Coin);
        var grandPrizeAmountText = ui.Heading($"+{RewardCell.TextOf(ui.Texts, prize.Rewards[0])}", TypeSize.Huge, Theme.Gold);
        ClaimButton = ui.MainButton(Texts["Rewards/Claim"], Close);
        Content.Put(
            ui.Text(Texts["Ladder/GrandPrize"], TypeSize.Title),
            ui.Showpiece("season/FeastGrandPrize", 480),
            new Row(Gap.Small, ui.Picture("rewards/Coin", 110), grandPrizeAmountText),
            ClaimButton);
        Closed += GrandRewardClaim;

        void GrandRewardClaim()
        {
            withheld?.Dispose();
            ui.ItemMover.MultipleCoinCollectAnimation(coins, endActionForGrandPrizeCollect, scale: 0.9f);
        }
    }

    protected override void Opened() => Stage.Sound("ChestOpenClip");
}

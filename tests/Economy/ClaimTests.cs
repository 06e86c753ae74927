/*
 * Checks that the gifts and offers of the home screen pay once, even if the player presses twice,
 * the game dies while the reward is shown, or the gift was already collected in the inbox. Each
 * test starts from Customer.At with a known number of coins and compares the balance with that
 * number plus the reward.
 */
using Dornapel.Game.Economy;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Tests.Economy;

public sealed class ClaimTests
{
    /// <param name="side">The side button.</param>
    /// <param name="button">The button that claims, or null if the side button does.</param>
    [Theory]
    [InlineData("Daily reward", "Claim the gift", 30)]
    [InlineData("Daily bonus", "Claim", 20)]
    [InlineData("Free coins", "Collect", 25)]
    [InlineData("Savings", "Break it", 5000)]
    [InlineData("Endless treasure", "Free", 30)]
    [InlineData("Starter pack", "Free", 1500)]
    [InlineData("VIP pass", "Free", 5100)]
    [InlineData("Star bag", null, 100)]
    [InlineData("Festive bag", null, 80)]
    public void A_claim_pays_once_after_a_double_press_and_a_kill_while_it_is_shown(string side, string? button, int coins)
    {
        // The star bag opens with 20 stars.
        using var game = Customer.At(player: root => root.SPrefs.SetInt(DBKeys.StarChestAchieved, 20)).Drive("home");
        // The pot has to be filled first, since a new player has no 5000 coins in it to claim.
        if (side == "Savings") game.Feature<SavingsFeature>().PiggyBank!.SetPot(5000);
        var claim = (Button)game.App.Home.Find(side)!;
        game.Drive("wait 0.5");
        if (button is not null)
        {
            game.Drive($"press {side}; wait 1");
            // The panel that opened last is the one of this offer.
            claim = Find(game.App.Ui.Panels[^1], button)!;
        }

        // Pressing the button object directly leaves no game time between the two presses.
        claim.Press();
        claim.Press();
        // The kill comes 0.3 seconds after the claim, so the coins must be saved by then and not
        // at the end of the show.
        game.Drive("wait 0.3").Kill().Drive("home");

        Assert.Equal(Customer.CoinsAtStart + coins, game.Coins);
        const int secondOffer = 1;
        const StarterPackOptions firstPack = StarterPackOptions.StarterPack_Combo;
        // Asks each offer in its own way. Some arms try a real claim, such as Open, so this has to
        // come after the check of the coins.
        var canClaimAgain = side switch
        {
            "Daily reward" => game.Shows(side),
            "Daily bonus" => game.Feature<DailyBonusFeature>().Bonus!.CanCollectReward,
            "Free coins" => game.Feature<FreeCoinsFeature>().Coins!.CanCollectFreeCoins,
            "Savings" => game.Feature<SavingsFeature>().PiggyBank!.IsCurrentPotFull,
            "Endless treasure" =>
                game.Feature<EndlessTreasureFeature>().Treasure!.GetCurrentOfferCount(SidePanels.MainPanel) != secondOffer,
            "Starter pack" => game.Feature<StarterPackFeature>().Packs!.currentOfferPackData!.Id == firstPack,
            "VIP pass" => game.Feature<VipPassFeature>().Pass!.OnVIPOfferPurcahsed(VipOfferType.Daily) is not null,
            "Star bag" => game.Feature<StarBagFeature>().Bag!.Open() is not null,
            _ => game.Feature<FestiveBagFeature>().Bag!.CanOpen,
        };
        Assert.False(canClaimAgain);
    }

    [Fact]
    public void The_special_offer_pays_once_after_a_double_press()
    {
        using var game = Customer.At().Drive("home");
        var panel = game.Feature<SpecialOfferFeature>().Offer!.OpenSpecialOfferPopup();
        game.Drive("wait 1");

        panel.GetButton.Press();
        panel.GetButton.Press();

        // No time passes before the kill, so the press itself must save the coins. Reading Coins
        // starts the game again.
        Assert.Equal(Customer.CoinsAtStart + 3000, game.Kill().Coins);
    }

    [Fact]
    public void A_daily_bonus_collected_in_the_inbox_cannot_be_claimed_on_its_open_panel()
    {
        using var game = Customer.At().Drive("home; press Daily bonus");
        var bonus = game.Feature<DailyBonusFeature>().Bonus!;
        var eventInfo = bonus.thisEvent;
        // Kept in a variable, because eventAction is null once the bonus has been collected.
        var collect = eventInfo.eventAction!;

        game.Game.Rewards.Claim([.. eventInfo.rewardDataIfCanCollect], isDue: () => true, mark: collect);
        // Claim has already called this.
        collect();

        // The panel was open before the claim, so it has to notice by itself that its button no
        // longer applies.
        game.Drive("wait 1").Expect(look => !look.Controls.Contains("Claim"));
        Assert.Equal(Customer.CoinsAtStart + 20, game.Coins);
        // The second call of collect must change nothing: the streak is 1 and the next day 2, not
        // 2 and 3.
        Assert.Equal(1, bonus.Streak);
        var nextDay = bonus.GetMyClaimedIndex();
        Assert.Equal(2, nextDay);
        Assert.Null(eventInfo.eventAction);
        var secondClaim = bonus.CollectedTodayReward(day: 1);
        Assert.Null(secondClaim);
    }

    /// <summary>
    /// Searches depth first, a node before its children, by name or by visible text; null if
    /// nothing matches.
    /// </summary>
    private static Button? Find(Node node, string words)
    {
        if (node is Button button && (node.Name == words || (node as TextButton)?.Text == words)) return button;
        return node.Children.Select(child => Find(child, words)).FirstOrDefault(found => found is not null);
    }
}

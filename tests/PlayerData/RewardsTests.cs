/*
 * Checks how rewards are claimed, bought, granted, doubled and read from JSON. Each test gets its
 * own game, and the constructor notes the coins at the start, so that Gained shows only what the
 * test itself paid out. The Gift list is shared by all tests and must therefore stay unchanged,
 * which the doubling test checks.
 */
using System.Text.Json;
using Dornapel.Game;
using Dornapel.Game.Foundation;
using static Dornapel.Game.Foundation.RewardTypes;

namespace Dornapel.Tests.PlayerData;

public sealed class RewardsTests : IDisposable
{
    private static readonly RewardList Gift = [new(Coin, 50), new(Unlimited_Life, 30)];

    private readonly GameRoot game = new();
    private readonly int coinsAtFirst;

    private int Gained => game.MyDB.GetRewardData(Coin) - coinsAtFirst;

    public RewardsTests() => coinsAtFirst = game.MyDB.GetRewardData(Coin);

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_claim_pays_once_even_when_a_listener_claims_again()
    {
        // The listener claims the same gift while the first claim is still telling of its coins.
        // The claim must already be marked by then, or the gift would be paid again.
        game.MyDB.RewardTypeAmountChange.Listen(_ => game.Rewards.ClaimOnce("gift", Gift));

        Assert.NotNull(game.Rewards.ClaimOnce("gift", Gift));
        Assert.Null(game.Rewards.ClaimOnce("gift", Gift));

        Assert.Equal((50, TimeSpan.FromMinutes(30)), (Gained, game.HeartRefillTimer.Left));
    }

    [Fact]
    public void A_claim_that_fails_halfway_stores_neither_grant_nor_mark()
    {
        // The coins are valid and come first; the negative star amount then fails the claim, so
        // the 50 coins must be taken back.
        Assert.ThrowsAny<ArgumentException>(() => game.Rewards.ClaimOnce("gift", [new(Coin, 50), new(Star, -1)]));

        Assert.Equal((0, false), (Gained, game.SPrefs.HasKey("gift")));
    }

    [Fact]
    public void A_purchase_without_enough_coins_is_refused()
    {
        // One coin short: the refusal must come before the mark runs, because Assert.Fail would
        // throw.
        Assert.Null(game.Rewards.Buy(coinsAtFirst + 1, Gift, mark: () => Assert.Fail("marked")));
        Assert.NotNull(game.Rewards.Buy(coinsAtFirst, Gift));

        // A price equal to the whole stock is allowed. It leaves 0 coins, and the gift adds 50.
        Assert.Equal(50, game.MyDB.GetRewardData(Coin));
    }

    [Fact]
    public void A_grant_is_doubled_once_without_changing_the_designers_list()
    {
        var granted = game.Rewards.Grant(Gift);

        // Doubling pays another 50 and raises the granted list to 100. The second call returns
        // false and pays nothing.
        Assert.True(game.Rewards.Double(granted));
        Assert.False(game.Rewards.Double(granted));
        Assert.Equal((100, 100, 50), (Gained, granted.Rewards.AmountOf(Coin), Gift.AmountOf(Coin)));
    }

    [Theory]
    // Coal is the bomb of a cloche, and needs no amount.
    [InlineData("""{ "TapBreaker": 2, "Coin": 250, "Coal": 0 }""", null)]
    [InlineData("{}", "day 3: there is no reward")]
    [InlineData("""{ "Coins": 5 }""", "day 3: Coins is no reward")]
    [InlineData("""{ "5": 5 }""", "day 3: 5 is no reward")]
    [InlineData("""{ "Coin": -5 }""", "day 3: -5 of Coin is too little")]
    public void A_list_in_a_file_keeps_its_order_and_reports_its_faults(string json, string? fault)
    {
        var list = JsonSerializer.Deserialize<RewardList>(json)!;

        // A faultless list must give the same text when written back, apart from spaces, which
        // proves that the order is kept.
        if (fault is null) Assert.Equal((json.Replace(" ", ""), 0), (JsonSerializer.Serialize(list), list.Faults("day 3").Count()));
        else Assert.StartsWith(fault, Assert.Single(list.Faults("day 3")));
    }

    [Fact]
    public void The_designers_table_may_hold_whole_numbers_as_texts()
    {
        // Blank text, null and the "$x" column give no reward, while "12" and "1" are read as
        // numbers.
        var rows =
            RewardDataReader.FromJson("""[{ "Target": "12", "Coins": 50, "Thunder": " ", "Hammer": null, "Magic Ball": "1", "$x": [] }]""");

        Assert.Equal((12, "Coin 50, MagicBowl 1"), (rows[0].Target, rows[0].Rewards.ToString()));
        // A text that is no whole number is an error that names the value, not a rounded amount.
        Assert.EndsWith("value 1.5", Assert.Throws<JsonException>(() => RewardDataReader.FromJson("""[{ "Coins": "1.5" }]""")).Message);
    }
}

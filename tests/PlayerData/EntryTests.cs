/*
 * Checks what MyDB stores, what it reports to its listeners, and how a save model gets through
 * JSON. The tests change entries through the database of a new game and then read them back or
 * compare what the listeners heard. Timers are checked by their stored entries alone: the calendar
 * jumps, but no countdown runs that would delete them.
 */
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Tests.PlayerData;

public sealed class EntryTests : IDisposable
{
    private readonly GameRoot game = new();

    private MyDB Db => game.MyDB;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Every_change_of_a_stock_is_reported_once_and_in_order()
    {
        // All four listeners share this list, so it also shows the order between different events.
        var heard = new List<string>();
        game.Vexo_GameDelegates.onCoinSpend.Listen(coins => heard.Add($"spent {coins}"));
        Db.OnGameBalanceChanceEvent.Listen(change => heard.Add($"{change.Key} {(change.IsIncrease ? "+" : "-")}{change.Amount}"));
        Db.RewardTypeAmountChange.Listen(change => heard.Add($"{change.ItemType} now {change.NewAmount}"));
        Db.BoosterTypeAmountChange.Listen(change => heard.Add($"{change.ItemType} {change.PreviousAmount} to {change.NewAmount}"));
        // Unlike SaveRewardData, SETDATA doesn't raise RewardTypeAmountChange.
        Db.SETDATA(DBKeys.CoinsStorage, Db.GetRewardData(RewardTypes.Coin) - 50);
        Db.SaveRewardData(Match3BoosterType.GasBurst, 2);
        // SETDATA gets the new total, and the amount spent is the difference from the old one: 50.
        // A booster raises three events, from the general change of the balance to the one with
        // the amounts before and after, 0 and 2.
        Assert.Equal(["spent 50", "CoinsStorage -50", "GasBurstBoosterStorage +2", "GasBurst now 2", "GasBurst 0 to 2"], heard);
    }

    [Fact]
    public void A_default_is_returned_only_for_a_missing_key()
    {
        Db.SETDATA("not a number", "x");
        // The key exists, so its unreadable text counts as 0 and not as the default of 9.
        Assert.Equal(0, Db.GetIntData("not a number", defaultValue: 9));
        Assert.Equal(9, Db.GetIntData("missing", defaultValue: 9));
    }

    [Fact]
    public void A_timer_that_was_never_set_has_not_expired()
    {
        Assert.Equal((IsNull: true, IsExpired: false, IsRunning: false), Timer());
        Db.AddInTimer("t", 5);
        Assert.Equal((IsNull: false, IsExpired: false, IsRunning: true), Timer());
        // Exactly at its end, the timer already counts as expired. Its entry is still stored, so
        // it isn't null.
        game.Calendar.Jump(TimeSpan.FromMinutes(5));
        Assert.Equal((IsNull: false, IsExpired: true, IsRunning: false), Timer());

        (bool IsNull, bool IsExpired, bool IsRunning) Timer() =>
            (Db.IsTimerNull("t"), Db.IsTimerExpired("t"), Db.IsUnlimitedTimeActive("t"));
    }

    [Fact]
    public void After_a_reset_the_player_is_new_and_the_listeners_know_it()
    {
        // Kept as text before anything changes, so that the later changes can't reach it.
        var fresh = PlayerSheet.Of(Db, game.Timers).ToString();
        Db.Grant(RewardTypes.Coin, 70);
        Db.Grant(RewardTypes.Unlimited_Life, 70);
        Db.SETDATA(DBKeys.Level, 12);
        var heardCoins = 0;
        Db.RewardTypeAmountChange.Listen(change =>
        {
            // Keeps only the last amount, so the 570 coins from before the reset would remain here
            // if the reset were not reported.
            if (change.ItemType == RewardTypes.Coin) heardCoins = change.NewAmount;
        });
        Db.ResetDatabase();
        Assert.Equal(fresh, PlayerSheet.Of(Db, game.Timers).ToString());
        // A new player has 500 coins, which count as earned.
        Assert.Equal((500, 500), (heardCoins, game.CurrencyBalance.GetCurrencyKey(RewardTypes.Coin, CurrenyBalanceType.Earn)));
    }

    [Fact]
    public void A_changed_part_of_a_save_model_is_written_out_and_can_be_read_back()
    {
        var storage = new LumoLocalDataStorage(game.SPrefs);
        storage.InitEmpty();
        storage.SetData("Match3Results", new LumoMatch3ResultsData { results = [new(1, 7, 3, 20)] });
        storage.SyncData();
        // SetData marks a part as changed, and after SyncData no part may still be marked.
        Assert.DoesNotContain(true, storage.ChangedDict.Values);

        // By itself, "with" copies only the reference to a list. The type has to copy the list
        // too, or the Clear below would also empty the stored original.
        var copy = storage.GetData<LumoMatch3ResultsData>("Match3Results")! with { };
        // From here on, only resultsWithString contains the results.
        copy.results.Clear();
        var written = JsonSupport.Serialize(new MySaveSystemDataModel { Match3Results = copy });
        var read = JsonSupport.LoadFromString<MySaveSystemDataModel>(written);
        // The list was empty when it was written, so these results must have been restored from
        // the text form.
        Assert.Equal([new(1, 7, 3, 20)], read.Match3Results!.results);

        // The copy shares no list with its original.
        Assert.Single(storage.GetData<LumoMatch3ResultsData>("Match3Results")!.results);
    }
}

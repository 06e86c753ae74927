/*
 * Checks what a player's progress looks like outside the device it was made on: the VIP mark in
 * the cloud record, and a save that is carried to a second device. Both tests play with commands
 * first and then read the result from the cloud or from the restarted second game.
 */
using Dornapel.Game.Economy;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Tests.Economy;

public sealed class SecondDeviceTests
{
    private const string SignIn = "home; press Settings; press SignIn; press Sign in; press OK; home";

    [Fact]
    public void The_cloud_record_shows_VIP_while_the_pass_is_active()
    {
        var cloud = new TestCloud();
        using var game = new DrivenGame { Level = 23, Now = Customer.Morning, CloudHost = cloud };
        // Reads the record afresh from the cloud on each call, so it shows what has been uploaded
        // and not what the game believes.
        bool IsVip() => cloud.Staff.Read(DocumentPaths.GetLBUserData(game.Game.CloudSave.PlayerId!))!.Flag("IsVIP");

        game.Drive(SignIn);
        Assert.False(IsVip());
        game.Drive("press VIP pass; press Daily; press Free; home");
        Assert.True(IsVip());
        game.Drive("skip 1d; wait 3");
        Assert.False(IsVip());
    }

    [Fact]
    public void A_save_brings_the_treasure_and_the_pass_even_to_a_device_on_the_previous_day()
    {
        var midnight = Customer.Morning.Date;
        using var first = new DrivenGame { Level = 23, Now = midnight.AddMinutes(10) };
        first.Drive("home; press VIP pass; press Weekly; press Free; home; press Endless treasure; press Offer 1; home");
        first.Feature<EndlessTreasureFeature>().Treasure!.Claim(SidePanels.Coin, 0);
        // The first device is at 00:10 and this one at 23:10 on the day before, so the claims it
        // receives lie in its future.
        using var second = new DrivenGame { Level = 3, Now = midnight.AddMinutes(-50) };

        second.Drive("home");
        new SaveSwap(second.Game.SPrefs).Prepare(first.Game.CloudSave.UserData.GetUserData(), wipes: false);
        // The save is only prepared until the restart, which loads it.
        second.Kill().Drive("home");

        var treasure = second.Feature<EndlessTreasureFeature>().Treasure!;
        var pass = second.Feature<VipPassFeature>().Pass!;
        Assert.Equal(1, treasure.GetCurrentOfferCount(SidePanels.MainPanel));
        Assert.Equal(1, treasure.GetCurrentOfferCount(SidePanels.Coin));
        Assert.Equal(midnight.AddDays(7), pass.offerPurchaseEndTime);
        Assert.Equal(first.Coins, second.Coins);
    }
}

using Dornapel.Game.Economy;
using Dornapel.Game.Events.EventsPage;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Inbox;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;
using Dornapel.Tests.Events.Framework;

namespace Dornapel.Tests.Events.Inbox;

public class InboxTests
{
    private const string OpenInbox = "home; press Events; press Inbox";

    [Fact]
    public void An_event_is_claimed_in_the_inbox_once_even_if_the_game_is_killed_in_the_show()
    {
        using var game = Player().Drive("home");
        CherryHunt.In(game).Record.Change(basket => basket.Cherries = 10);
        var coins = game.Look.Coins;

        game.Drive($"{OpenInbox}; press Rewards; press Claim").Kill().Drive($"{OpenInbox}; press Rewards");
        game.Expect(look => look.Coins == coins + 100 && look.Texts.Contains("Nothing here yet!"));
        game.Drive("press News; press View").Expect(look => look.Texts.Contains("The hunt"));
    }

    [Fact]
    public void The_daily_bonus_is_paid_in_the_inbox_or_on_its_own_panel_but_not_twice()
    {
        using var game = CherryHunt.Driven(12, () => new InboxFeature(), () => new DailyBonusFeature()).Drive("home");
        var inbox = game.App.Find<InboxFeature>()!;
        var bonus = game.App.Find<DailyBonusFeature>()!.Bonus!;
        Assert.NotNull(inbox.Claim("Daily Bonus"));
        Assert.True(inbox.Claim("Daily Bonus") is null && bonus.CollectedTodayReward(1) is null && bonus.Streak == 1);

        game.Drive("skip 1d; wait 2");
        Assert.True(bonus.CollectedTodayReward(2) is not null && inbox.Claim("Daily Bonus") is null);
    }

    [Fact]
    public void Messages_to_all_players_come_first_and_a_gift_is_paid_once()
    {
        using var game = Player();
        var me = SignIn(game);
        Send(game, new(1, "A", ["Desktop"]), Gift(2, me), new(3, "B", ["Desktop"]), new(4, "For phones", ["IOS"]), Gift(5, "77"));
        var coins = game.Drive(OpenInbox).Look.Coins;
        Assert.Equal(["B", "A", "A gift"], Handler(game).inboxMessages.Select(message => message.messageText));

        game.Game.Cloud.IsUnplugged = true;
        game.Drive("press Claim").Expect(look => look.Texts.Contains("Please connect to the internet to claim the reward!"));
        game.Game.Cloud.IsUnplugged = false;
        game.Drive("wait 1; press Claim").Kill().Drive(OpenInbox)
            .Expect(look => look.Coins == coins + 200 && !look.Texts.Contains("Claim"));

        // The claim is repeated, as from another device with an outdated card.
        Assert.Equal((true, null), game.Await(Handler(game).MakeUserMessageRewardClaimed("2")));
    }

    [Fact]
    public void Lives_wait_in_the_inbox_until_there_is_room_for_them()
    {
        using var game = Player();
        var gift = new Vexo_InboxMessage(2, "Lives", [SignIn(game)]) { messageRewardData = [new(RewardTypes.Life, 2)] };
        Send(game, gift);
        game.Game.HeartRefillTimer.SetLifeAmount(4);
        game.Drive($"{OpenInbox}; press Claim; wait 1").Expect(look => look.Lives == 4 && look.Texts.Contains("Claim"));

        game.Game.HeartRefillTimer.SetLifeAmount(3);
        game.Drive("press Claim; wait 1").Expect(look => look.Lives == 5 && !look.Texts.Contains("Claim"));
    }

    [Fact]
    public void A_gift_is_announced_as_soon_as_the_player_signs_in()
    {
        using var game = Player().Drive("home");
        Send(game, Gift(2, SignIn(game)));

        game.Game.Vexo_GameDelegates.RaiseOnLogin();
        game.Drive("wait 1");

        Assert.Equal(1, Handler(game).UnclaimedCount);
    }

    [Fact]
    public void A_gift_whose_claim_was_stored_just_before_the_game_ended_is_still_paid()
    {
        using var game = Player();
        var me = SignIn(game);
        Send(game, Gift(2, me));
        game.Game.SPrefs.SetInt($"InboxOwed_{me}_2", 1);
        game.Await(game.Game.Cloud.Update(DocumentPaths.GetInboxDocument("2"), new() { ["claimedBy"] = Fields.Union(me) }));
        var coins = game.Kill().Look.Coins;
        game.Drive($"{OpenInbox}; press Claim").Expect(look => look.Coins == coins + 200 && !look.Texts.Contains("Claim"));
    }

    [Fact]
    public void A_player_who_is_not_signed_in_is_told_so()
    {
        using var game = Player().Drive(OpenInbox).Expect(look => look.Texts.Contains("Sign in to see your messages."));
        Send(game, new Vexo_InboxMessage(1, "Fresh levels", ["Desktop"]));
        game.Drive("back; press Inbox").Expect(look => look.Texts.Contains("Fresh levels"));
    }

    [Fact]
    public void A_malformed_message_is_harmless()
    {
        var gifts = new (RewardTypes Kind, long Amount)[]
        {
            (RewardTypes.Coin, long.MaxValue), (RewardTypes.Coin, 7), ((RewardTypes)99, 1), (RewardTypes.TapBreaker, -3),
            (RewardTypes.Jackpot, 1), (RewardTypes.CrossCutter, 2),
        }.Select(gift => new Fields { ["SelectRewardType"] = (int)gift.Kind, ["Amount"] = gift.Amount });
        var message = Vexo_InboxMessage.From(new("Inbox/1", 1, new Fields
        {
            ["messageText"] = @"<size=900%>Hi</size> <link=x>[[name]]</link>\n<color=#825C5B>there</color><color=red>",
            ["messageRewardData"] = gifts.ToList(),
            ["sendTo"] = 4,
        }.ToJson()));
        Assert.Equal("Hi [[name]]\nthere", message.Words.ToString());
        Assert.False(message.IsShownWhole);
        Assert.Equal("Coin 50000, CrossCutter 2", message.Rewards.ToString());
        Assert.Empty((message with { sendTo = ["Android"] }).Rewards);
    }

    [Theory]
    [InlineData(@"<size=120%>Hi</size>\n <b>all</b>\n1\n2\n3\n4\n5\n6\n7\n8\n9\n10\n11\n12\n2 < 3 > 1")]
    [InlineData("See you <soon>")]
    public void A_short_text_is_shown_whole(string text) => Assert.True(new Vexo_InboxMessage(1, text, ["Desktop"]).IsShownWhole);

    [Fact]
    public void A_text_of_more_than_2000_letters_is_not_shown_whole() =>
        Assert.False(new Vexo_InboxMessage(1, new('a', 2001), ["Desktop"]).IsShownWhole);

    private static DrivenGame Player() => CherryHunt.Driven(12, () => new InboxFeature(), () => new EventsPageFeature());

    private static Vexo_InboxHandler Handler(DrivenGame game) => game.App.Find<InboxFeature>()!.Handler;

    private static Vexo_InboxMessage Gift(long time, string to) =>
        new(time, "A gift", [to]) { messageRewardData = [new(RewardTypes.Coin, 200)] };

    private static string SignIn(DrivenGame game)
    {
        var me = game.Await(game.Game.Cloud.SignIn()).Value!.PlayerId;
        game.Game.GameUtilities.SetLogin();
        return me;
    }

    private static void Send(DrivenGame game, params Vexo_InboxMessage[] messages)
    {
        using var staff = new Cloud(game.CloudHost, game.Game.Clocks, game.Game.Log, staffKey: TestCloud.StaffKey);
        foreach (var message in messages)
            Assert.Equal(CloudStatus.Done, game.Await(staff.Set(DocumentPaths.GetInboxDocument(message.Id), message.ToFields())));
    }
}

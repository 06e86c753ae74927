/*
 * Inbox rewards, messages and sign-in are tested mostly through a driven game that presses the
 * same buttons as a player. Tests with messages sign the player in where a gift needs an id, then
 * let Send store them in the test cloud with a staff client, and then open the inbox. Payment is
 * checked by comparing coins or lives before and after, often across a Kill, so that only what was
 * stored counts. The tests of malformed and long texts need no running game and work on a message
 * directly.
 */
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
    /// <summary>
    /// Starts from home and goes through the events page, which is why Player adds that page's
    /// feature.
    /// </summary>
    private const string OpenInbox = "home; press Events; press Inbox";

    /// <summary>
    /// The kill follows the claim without a wait, so the reward must be stored before its animation
    /// ends. The second visit must find the 100 coins and nothing left to claim.
    /// </summary>
    [Fact]
    public void An_event_pays_only_once_in_the_inbox_even_if_the_game_is_killed_during_the_reward_animation()
    {
        using var game = Player().Drive("home");
        // Ten cherries pay 100 coins. The event's panel says "The hunt".
        CherryHunt.In(game).Record.Change(basket => basket.Cherries = 10);
        // Read before the claim, so that a lost payment and a double one both break the sum below.
        var coins = game.Look.Coins;

        game.Drive($"{OpenInbox}; press Rewards; press Claim").Kill().Drive($"{OpenInbox}; press Rewards");
        game.Expect(look => look.Coins == coins + 100 && look.Texts.Contains("Nothing here yet!"));
        game.Drive("press News; press View").Expect(look => look.Texts.Contains("The hunt"));
    }

    /// <summary>
    /// Tries both orders: on day 1 the inbox pays and the panel must refuse, and on day 2 the panel
    /// pays and the inbox must refuse.
    /// </summary>
    [Fact]
    public void The_daily_bonus_is_paid_in_the_inbox_or_on_its_own_panel_but_not_twice()
    {
        using var game = CherryHunt.Driven(level: 12, () => new InboxFeature(), () => new DailyBonusFeature()).Drive("home");
        var inbox = game.App.Find<InboxFeature>()!;
        var bonus = game.App.Find<DailyBonusFeature>()!.Bonus!;

        Assert.True(ClaimInInbox());
        Assert.False(ClaimInInbox());
        Assert.False(ClaimOnPanel(day: 1));
        // One of three attempts was paid, so the streak has grown just once.
        Assert.Equal(1, bonus.Streak);

        game.Drive("skip 1d; wait 2");
        Assert.True(ClaimOnPanel(day: 2));
        Assert.False(ClaimInInbox());

        // Both helpers take null to mean that nothing was paid.
        bool ClaimInInbox() => inbox.Claim("Daily Bonus") is not null;

        bool ClaimOnPanel(int day) => bonus.CollectedTodayReward(day) is not null;
    }

    /// <summary>
    /// Of five messages, the one for another platform and the one for player 77 are left out. The
    /// two to all players come first, the newer before the older, although the gift's time of 2
    /// lies between their times of 1 and 3.
    /// </summary>
    [Fact]
    public void Messages_to_all_players_come_first_and_a_gift_is_paid_once()
    {
        using var game = Player();
        var me = SignIn(game);
        var gift = Gift(time: 2, me);
        var giftToSomebodyElse = Gift(time: 5, to: "77");
        Send(game, Note(time: 1, "Old"), gift, Note(time: 3, "New"), Note(time: 4, "For phones", platform: "IOS"), giftToSomebodyElse);

        var coins = game.Drive(OpenInbox).Look.Coins;
        Assert.Equal(["New", "Old", "A gift"], Handler(game).inboxMessages.Select(message => message.messageText));

        // A claim without a connection must only show a notice. The same gift is then claimed
        // online, and the kill right after it must not lose the 200 coins.
        game.Game.Cloud.IsUnplugged = true;
        game.Drive("press Claim").Expect(look => look.Texts.Contains("Please connect to the internet to claim the reward!"));
        game.Game.Cloud.IsUnplugged = false;
        game.Drive("wait 1; press Claim").Kill().Drive(OpenInbox)
            .Expect(look => look.Coins == coins + 200 && !look.Texts.Contains("Claim"));

        // Another device may still show the gift as unclaimed. Claiming it again pays nothing.
        Assert.Equal((IsDone: true, Granted: null), game.Await(Handler(game).MakeUserMessageRewardClaimed(gift.Id)));
    }

    /// <summary>
    /// A gift of lives is taken whole or not at all. With room for one, the two lives stay in the
    /// inbox, and with room for two they are both added.
    /// </summary>
    [Fact]
    public void Lives_wait_in_the_inbox_until_there_is_room_for_them()
    {
        const int max = Globalvariables.DefaultMaxLives;
        using var game = Player();
        var me = SignIn(game);
        // Replaces the gift's 200 coins with two lives.
        Send(game, Gift(time: 2, me) with { messageRewardData = [new(RewardTypes.Life, 2)] });

        game.Game.HeartRefillTimer.SetLifeAmount(max - 1);
        game.Drive($"{OpenInbox}; press Claim; wait 1").Expect(look => look.Lives == max - 1 && look.Texts.Contains("Claim"));

        game.Game.HeartRefillTimer.SetLifeAmount(max - 2);
        game.Drive("press Claim; wait 1").Expect(look => look.Lives == max && !look.Texts.Contains("Claim"));
    }

    /// <summary>
    /// The game is already at home when the player signs in, so the gift can't have been counted at
    /// the start.
    /// </summary>
    [Fact]
    public void A_gift_is_announced_as_soon_as_the_player_signs_in()
    {
        using var game = Player().Drive("home");
        var me = SignIn(game);
        Send(game, Gift(time: 2, me));

        // SignIn doesn't raise this signal, because the gift has to be sent first.
        game.Game.Vexo_GameDelegates.RaiseOnLogin();
        game.Drive("wait 1");

        Assert.Equal(1, Handler(game).UnclaimedCount);
    }

    /// <summary>
    /// Sets up by hand the state between the two stored steps of a claim and the payment. The
    /// message already names the player as a claimer, so only the debt on the device shows that the
    /// gift is still owed.
    /// </summary>
    [Fact]
    public void A_gift_whose_claim_was_stored_just_before_the_game_ended_is_still_paid()
    {
        using var game = Player();
        var me = SignIn(game);
        var gift = Gift(time: 2, me);
        Send(game, gift);

        // A claim stores the debt on this device, and then the player's id in the message.
        game.Game.SPrefs.SetInt($"InboxOwed_{me}_{gift.Id}", 1);
        game.Await(game.Game.Cloud.Update(DocumentPaths.GetInboxDocument(gift.Id), new() { ["claimedBy"] = Fields.Union(me) }));

        // Read after the restart and before the inbox is opened, so the 200 coins must come from
        // the press on Claim.
        var coins = game.Kill().Look.Coins;
        game.Drive($"{OpenInbox}; press Claim").Expect(look => look.Coins == coins + 200 && !look.Texts.Contains("Claim"));
    }

    [Fact]
    public void A_signed_out_player_is_asked_to_sign_in_unless_there_is_a_message_to_all_players()
    {
        using var game = Player().Drive(OpenInbox).Expect(look => look.Texts.Contains("Sign in to see your messages."));
        Send(game, Note(time: 1, "Fresh levels"));
        // Leaves the inbox and opens it again, so that the message sent meanwhile is loaded.
        game.Drive("back; press Inbox").Expect(look => look.Texts.Contains("Fresh levels"));
    }

    [Fact]
    public void A_malformed_message_is_harmless()
    {
        // Covers a sum of coins that would overflow a long, an undefined kind, a negative amount,
        // a kind that messages may not pay, and one proper reward.
        var gifts = new (RewardTypes Kind, long Amount)[]
        {
            (RewardTypes.Coin, long.MaxValue), (RewardTypes.Coin, 7), ((RewardTypes)99, 1), (RewardTypes.TapBreaker, -3),
            (RewardTypes.Jackpot, 1), (RewardTypes.CrossCutter, 2),
        }.Select(gift => new Fields { ["SelectRewardType"] = (int)gift.Kind, ["Amount"] = gift.Amount });
        // The text is a verbatim string, so its \n is a backslash and a letter, which must become
        // a line break. The number in sendTo stands where a list is expected, and must not make
        // reading fail.
        var message = Vexo_InboxMessage.From(new("Inbox/1", 1, new Fields
        {
            ["messageText"] = @"<size=900%>Hi</size> <link=x>[[name]]</link>\n<color=#825C5B>there</color><color=red>",
            ["messageRewardData"] = gifts.ToList(),
            ["sendTo"] = 4,
        }.ToJson()));

        Assert.Equal("Hi [[name]]\nthere", message.Words.ToString());
        // The unknown tags <link=x> and <color=red> count as text that isn't shown.
        Assert.False(message.IsShownWhole);

        // A message pays at most 50000 coins. Unknown kinds, negative amounts and the jackpot are left out.
        Assert.Equal("Coin 50000, CrossCutter 2", message.Rewards.ToString());
        // A message to all players pays nothing.
        Assert.Empty((message with { sendTo = ["Android"] }).Rewards);
    }

    [Theory]
    [InlineData(@"<size=120%>Hi</size>\n <b>all</b>\n1\n2\n3\n4\n5\n6\n7\n8\n9\n10\n11\n12\n2 < 3 > 1")]
    [InlineData("See you <soon>")]
    public void A_short_text_is_shown_whole_even_with_many_lines_or_angle_brackets(string text) =>
        Assert.True(Note(time: 1, text).IsShownWhole);

    /// <summary>
    /// 2001 letters are one more than the limit in the test's name.
    /// </summary>
    [Fact]
    public void A_text_of_more_than_2000_letters_is_not_shown_whole() =>
        Assert.False(Note(time: 1, new('a', 2001)).IsShownWhole);

    private static DrivenGame Player() => CherryHunt.Driven(level: 12, () => new InboxFeature(), () => new EventsPageFeature());

    private static Vexo_InboxHandler Handler(DrivenGame game) => game.App.Find<InboxFeature>()!.Handler;

    /// <summary>
    /// The default platform is one that the test game accepts, so such a note is shown to all its
    /// players, signed in or not.
    /// </summary>
    private static Vexo_InboxMessage Note(long time, string text, string platform = "Desktop") => new(time, text, [platform]);

    /// <summary>
    /// Addressed to a single player id, which is what makes the message payable.
    /// </summary>
    private static Vexo_InboxMessage Gift(long time, string to) =>
        new(time, "A gift", [to]) { messageRewardData = [new(RewardTypes.Coin, 200)] };

    /// <summary>
    /// Returns the player's id, which gifts need as their address. A failed sign-in has no value
    /// and ends the test here.
    /// </summary>
    private static string SignIn(DrivenGame game)
    {
        var me = game.Await(game.Game.Cloud.SignIn()).Value!.PlayerId;
        game.Game.GameUtilities.SetLogin();
        return me;
    }

    /// <summary>
    /// Writes through a second client with the staff key on the game's own cloud host. Each write
    /// must report Done, so a test fails here and not later with a puzzling empty inbox.
    /// </summary>
    private static void Send(DrivenGame game, params Vexo_InboxMessage[] messages)
    {
        using var staff = new Cloud(game.CloudHost, game.Game.Clocks, game.Game.Log, staffKey: TestCloud.StaffKey);
        foreach (var message in messages)
            Assert.Equal(CloudStatus.Done, game.Await(staff.Set(DocumentPaths.GetInboxDocument(message.Id), message.ToFields())));
    }
}

/*
 * Runs one driven game on a shared cloud together with a mate who exists only as data and a
 * TeamChat. The constructor signs the player in, founds the mate's team, joins it and opens the
 * Team page, so each test begins in the chat. From there the player's side is mostly moved by
 * scripts of button presses, and the other side by matesChat or by staff access to the cloud. A
 * change crosses over only when its receiver gets time: the game through "wait", the mate through
 * village.Settle, which MessagesSeenByMate calls.
 */
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Platform.Online;
using Dornapel.Tests.Economy;
using Dornapel.Tests.Year;

namespace Dornapel.Tests.Social;

/// <summary>The chat on the player's screen, with a team mate who has no screen.</summary>
public sealed class TeamChatTests : IDisposable
{
    private readonly Village village = new();
    /// <summary>
    /// Handed to the game alone, so LosesWrites makes the player's writes fail while the mate's
    /// chat keeps working.
    /// </summary>
    private readonly Cable connection;
    private readonly DrivenGame game;
    private readonly SocialData mate;
    private readonly TeamChat matesChat;

    private SocialData Social => game.Social;

    /// <summary>
    /// Searched afresh on each access, since a test may remove the panel or restart the game.
    /// Throws when no chat is on the scene.
    /// </summary>
    private ChatPanel Panel => game.App.Ui.SceneLayer.Tree().OfType<ChatPanel>().First();

    /// <summary>
    /// Life requests and gifts share the history with chat messages. Leaving them out lets a test
    /// compare the whole list.
    /// </summary>
    private List<string> TextsSeenByMate =>
        [.. MessagesSeenByMate().Where(message => message.Messagetype == MessageType.ChatType).Select(message => message.Message)];

    public TeamChatTests()
    {
        // The lambda reads the field when it is called, so it can stand before game is assigned. A
        // call before the next statement ends would meet null.
        connection = new(village.Cloud.At(() => game!.Now), isRemote: false, server: null);
        game = new()
        {
            Level = 30,
            CloudHost = connection,
            Features = () => Game.Features.All().Where(feature => feature is Game.App.SettingsFeature or Game.App.AccountFeature
                or Game.Economy.LivesFeature or SocialDataFeature or TeamsFeature or TeamChatFeature),
        };
        mate = village.Enter("Marcus", level: 40);
        matesChat = new(mate, mate.Game.Figures.Read<TeamChatData>()!);
        var team = village.CreateTeam(mate);
        // Signing in has to come before joining, and joining has to be complete before the Team
        // page opens, or the tests wouldn't begin in the chat.
        game.Drive("home; press Settings; press SignIn; press Sign in; press OK; home");
        var joining = Social.TeamMembership.LeaveTeam_JoinNewIfProvided(team);
        game.WaitUntil(() => joining.IsCompleted).Drive("press Team");
    }

    public void Dispose()
    {
        // The game goes first, because it still uses the village's cloud.
        game.Dispose();
        village.Dispose();
    }

    [Fact]
    public void The_text_field_keeps_unsent_text_and_closes_after_the_last_message()
    {
        game.Drive("press Message; key Enter").Expect(look => look.Texts.Contains("Please enter a message!"));
        // Enter removes the emoji, and keeps the rest.
        game.Drive("wait 1; type Hi😀; key Enter").Expect(look => look.Texts.Contains("Please use letters or numbers, not emoji!"));
        // Without a connection Enter sends nothing, and "back" closes the field but leaves "Hi" in
        // it for the next part.
        game.Game.InternetConnection.IsInternetOff = true;
        game.Drive("key Enter; back");
        Assert.Equal(("Hi", false), (Panel.ChatMessage_inp.Text, Panel.IsWriting));
        Assert.Empty(TextsSeenByMate);

        game.Game.InternetConnection.IsInternetOff = false;
        game.App.Ui.CopyToClipboard(" [[name]]\nשלום");
        // The first Enter presses the button "Message", which opens the field again.
        game.Drive("wait 1; key Enter; key Ctrl+V; key Enter; wait 1");
        // The pasted text follows the kept "Hi". Its line break has become a space, and the
        // brackets are unchanged.
        Assert.Equal(["Hi [[name]] שלום"], TextsSeenByMate);
        game.Expect(look => look.Texts.Contains("Hi [[name]] שלום"));

        // While the player types, the field stays open. Otherwise it closes three seconds after a message.
        game.Drive("type Second message; wait 4; key Enter; wait 4");
        // The first wait of four seconds is longer than the three-second limit, yet Enter still
        // sends. The second wait lets the limit run out.
        Assert.Equal(("Second message", false), (TextsSeenByMate[^1], Panel.IsWriting));
    }

    [Fact]
    public void A_message_that_fails_after_the_chat_has_closed_is_kept()
    {
        game.Drive("press Message; type Hi");
        connection.LosesWrites = true;
        // No time is driven between the press and the removal, so the failure arrives when there
        // is no chat left to show it.
        Panel.SendMessageBtn.Press();
        Panel.Remove();
        game.ComeHomeAgain().Expect(look => look.Texts.Contains("That couldn't be sent. Please try again."));

        connection.LosesWrites = false;
        // Nothing is typed here: Enter can only send the text that was kept.
        game.Drive("press Team; press Message; key Enter; wait 1");
        Assert.Equal(["Hi"], TextsSeenByMate);
    }

    [Fact]
    public void A_life_is_requested_sent_and_accepted_once_even_if_the_game_is_killed()
    {
        game.Game.HeartRefillTimer.SetLifeAmount(1);
        game.Drive("press Ask for lives");
        Assert.False(Panel.AskHeartBtn.IsVisible);
        var request = MessagesSeenByMate().Last(message => message.Messagetype == MessageType.RequestingHeartType);
        Assert.True(village.Await(matesChat.SendHelpAndRequestMessage(request)));
        game.Drive("wait 1; press Inbox; wait 1");

        var livesPath = DocumentPaths.GetLBLifeUserData(Social.PlayerId!);
        // Single also checks that the one answer produced exactly one life to collect.
        game.App.Ui.PanelLayer.Tree().OfType<Game.Economy.CollectableLifeMessage>().Single().AddButton.Press();
        // The game dies before it can delete the accepted life in the cloud.
        KillOffline();
        Assert.NotNull(village.Cloud.Staff.Read(livesPath));

        // One life at the start plus one accepted makes two. The document outlived the kill, so
        // accepting it again would make three.
        game.Drive("home; press Lives; press Inbox; wait 1").Expect(look => look.Lives == 2 && look.Texts.Contains("No lives waiting"));
        Assert.Null(village.Cloud.Staff.Read(livesPath));
        game.Drive("press Ask your team; wait 1");
        Assert.False(Panel.AskHeartBtn.IsVisible);
        // Presses the button that was hidden after the request, so it has to be back after four
        // hours.
        game.Drive("skip 4h; wait 1; press Ask for lives");
    }

    [Fact]
    public void A_helper_whose_game_is_killed_before_the_answer_gets_the_coins_at_the_next_start()
    {
        // A request for five lives, of which none has arrived yet
        village.Await(matesChat.SendMessage(MessageType.RequestingHeartType, "0/5/"));
        var coins = game.Drive("wait 1").Look.Coins;
        var chat = game.App.Find<TeamChatFeature>()!.Chat!;
        var mailbox = game.Game.Clocks.Mailbox;
        // The task isn't awaited, because that would run on until the answer has arrived.
        _ = chat.SendHelpAndRequestMessage(chat.Messages.Last(message => message.Messagetype == MessageType.RequestingHeartType));
        // Stops as soon as the life is in the cloud, before the game receives the answer.
        while (village.Cloud.Staff.Read(DocumentPaths.GetLBLifeUserData(mate.PlayerId!)) is null) mailbox.Deliver();
        Assert.Equal(coins, game.Look.Coins);

        KillOffline().Drive("home; press Team; wait 1").Expect(look => look.Coins == coins + 5 && look.Texts.Contains("Sent"));
        // A second restart must not pay the five coins again.
        game.Kill().Drive("home").Expect(look => look.Coins == coins + 5);
    }

    [Fact]
    public void Only_members_at_the_time_of_a_gift_receive_it()
    {
        var chat = DocumentPaths.GetChatUserDoc(mate.CurrentTeam.Team.TeamID, mate.PlayerId!);
        // Each key is a time in seconds and each value a gift of 50 coins. The player joined in
        // the constructor, so only today's gift counts at first: 50 coins, not 150.
        var giftsByTime = new[] { 40, 20, 0 }.Select(daysAgo => KeyValuePair.Create(
            $"{Social.Now - daysAgo * (long)TimeSpan.FromDays(1).TotalSeconds}", (object?)$"RiveZuraType:Coin/50/{mate.PlayerId}"));
        village.Cloud.Staff.Commit(Write.Merge(chat, new(giftsByTime)));
        var coins = game.Drive("wait 1").Look.Coins;
        game.Drive("press Claim; wait 2").Expect(look => look.Coins == coins + 50 && !look.Controls.Contains("Claim"));

        // If the chat no longer shows when the player joined, gifts of the last month count.
        Assert.True(village.Await(matesChat.ClearChatHistory()));
        // Now the gift from 20 days ago counts too, which brings the total to 100. The one from 40
        // days ago stays out, and today's isn't paid twice.
        game.Drive("wait 1; press Claim; wait 2").Expect(look => look.Coins == coins + 100 && !look.Controls.Contains("Claim"));
    }

    [Fact]
    public void A_chat_scrolled_far_up_does_not_move_and_reading_writes_nothing()
    {
        for (var i = 0; i < 40; i++) village.Await(matesChat.SendMessage(MessageType.ChatType, $"Line {i}"));
        // A request that has received all five lives isn't shown.
        village.Await(matesChat.SendMessage(MessageType.RequestingHeartType, "5/5/{1_a:1},{2_b:1},{3_c:1},{4_d:1},{5_e:1},"));
        var list = Panel.List;
        var chat = new Query(DocumentPaths.GetLBTeamChatHistory(mate.CurrentTeam.Team.TeamID));
        // Compared after opening the stickers and scrolling to the top, to show that reading left
        // every message document at its version.
        var versions = village.Cloud.Staff.Find(chat).Select(document => document.Version).ToList();
        game.Drive("wait 1").Expect(look => look.Texts.Contains("Line 39") && !look.Texts.Contains("5/5"));
        game.Drive("press Stickers; back; key Home; wait 3");
        Assert.Equal(versions, village.Cloud.Staff.Find(chat).Select(document => document.Version));

        village.Await(matesChat.SendMessage(MessageType.ChatType, "Far below"));
        game.Drive("wait 0.2");
        Assert.Equal(0, list.Offset);
        game.Drive("key PageDown; press Newest message").Expect(look => look.Texts.Contains("Far below"));
        // A chat that is scrolled up by less than a screen follows new messages.
        list.Offset -= 500;
        village.Await(matesChat.SendMessage(MessageType.ChatType, "Near"));
        game.Drive("wait 0.5").Expect(look => look.Texts.Contains("Near"));
    }

    [Fact]
    public void Panels_about_a_team_close_when_the_player_is_removed_or_no_longer_leads_it()
    {
        var me = Social.PlayerId!;
        var team = mate.CurrentTeam.Team.TeamID;
        var staff = new TeamChatAdmin(village.Enter("Staff", level: 30, staffKey: TestCloud.StaffKey));
        // Each round ends by adding the player again, because the next panel can only be opened by
        // a member.
        foreach (var steps in new[] { "press Stickers", "press My team; press Leave" })
        {
            ExpectClosed(openedBy: steps, closedBy: staff.RemoveUserFromTeam_OnlyAdmin);
            Assert.True(village.Await(staff.AddUserInTeam_OnlyAdmin(team, me)));
        }
        // ExpectClosed hands the leadership back to the mate, so each round first makes the player
        // leader again.
        foreach (var steps in new[] { "press Edit the team; press Change", "press Clear chat" })
        {
            Assert.True(village.Await(staff.ChangeTeamLeader_OnlyAdmin(team, me)));
            ExpectClosed(openedBy: $"press My team; {steps}", closedBy: (_, _) => staff.ChangeTeamLeader_OnlyAdmin(team, mate.PlayerId!));
        }

        void ExpectClosed(string openedBy, Func<string, string, Task<bool>> closedBy)
        {
            // The panel must be open first, otherwise finding nothing open at the end would prove
            // nothing.
            game.Drive($"wait 1; {openedBy}; wait 1").Expect(look => look.Open.Count > 0);
            Assert.True(village.Await(closedBy(team, me)));
            game.Drive("wait 1").Expect(look => look.Open.Count == 0);
        }
    }

    [Fact]
    public void The_actions_for_a_member_close_when_another_member_takes_the_row()
    {
        var staff = new TeamChatAdmin(village.Enter("Staff", level: 30, staffKey: TestCloud.StaffKey));
        Assert.True(village.Await(staff.ChangeTeamLeader_OnlyAdmin(mate.CurrentTeam.Team.TeamID, Social.PlayerId!)));
        // "Promote" is offered to the leader, hence the change of leader above. Marcus, level 40,
        // is listed before the player, level 30.
        game.Drive("wait 1; press My team; press Marcus").Expect(look => look.Controls.Contains("Promote"));
        // Members are listed by level, so Marcus now comes after the player.
        village.Cloud.Staff.Commit(Write.Update(DocumentPaths.GetLBUserData(mate.PlayerId!), new() { ["ReachLevel"] = 10 }));
        game.Drive("wait 1").Expect(look => !look.Controls.Contains("Promote"));
    }

    [Fact]
    public void A_panel_about_to_open_does_not_follow_the_player_to_another_page()
    {
        // The page changes before any time passes, so the panel is still on its way when the
        // player leaves.
        Panel.StickerBtn.Press();
        game.App.Home.OpenPage(HomePage.Home);
        game.Drive("wait 1").Expect(look => look.Open.Count == 0);
    }

    /// <summary>
    /// Cutting the connection first keeps unfinished work from reaching the cloud. The game that
    /// Kill returns is online again, so callers can drive it on directly.
    /// </summary>
    private DrivenGame KillOffline()
    {
        game.Game.InternetConnection.IsInternetOff = true;
        return game.Kill();
    }

    private IEnumerable<MessageTypesClass> MessagesSeenByMate()
    {
        village.Settle();
        return matesChat.Messages;
    }
}

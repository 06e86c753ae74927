/*
 * Checks that a player's public record keeps the newest values when two devices change it. The
 * laptop and the desktop share one account, whose record is that of player "1", and one TestCloud.
 * The laptop reaches it through LaptopCloud, which can drop news, answer with an old document or
 * run an action just before the record is written. Tests drive both games, switch these troubles
 * on and off, and compare Record with the laptop's own SPrefs. Two tests use a separate game
 * instead, which changes to another host between starts.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Friends;
using Dornapel.Platform.Online;

namespace Dornapel.Tests.Social;

/// <summary>One player whose game is open on two devices. Other players see the latest state of both.</summary>
public sealed class OtherDeviceTests : IDisposable
{
    /// <summary>
    /// The commands begin and end at home, so others can follow directly. They also start a game
    /// that isn't running yet.
    /// </summary>
    private const string SignIn = "home; press Settings; press SignIn; press Sign in; press OK; home";
    private const int StartLevel = 26;

    private readonly TestCloud cloud = new();
    private readonly LaptopCloud laptopCloud;
    private readonly DrivenGame laptop;
    private readonly DrivenGame desktop;

    public OtherDeviceTests()
    {
        laptopCloud = new(cloud);
        laptop = Device(laptopCloud);
        desktop = Device(cloud);
    }

    /// <summary>
    /// Reads the stored document afresh at each use, so it shows the state of the cloud at that
    /// moment and not what either device believes.
    /// </summary>
    private LBUserDetail Record => new(cloud.Staff.Read(DocumentPaths.GetLBUserData("1"))!);

    public void Dispose()
    {
        laptop.Dispose();
        desktop.Dispose();
    }

    [Theory]
    [InlineData(false, 3, "Anna")]
    [InlineData(true, 2, "Anna")]
    // A chosen name may look like one that the game has made up.
    [InlineData(false, 3, "User777")]
    public void A_new_name_and_the_days_score_survive_a_win_on_the_other_open_device(bool isNewsLost, int score, string name)
    {
        // The laptop signs in before any news is lost, so it knows the record as it was before the
        // desktop's wins. Its own level stays open until the desktop has finished.
        laptop.Drive($"{SignIn}; press Level; press Play");
        laptopCloud.IsNewsLost = isNewsLost;
        desktop.Drive($"{SignIn}; press Level; press Play; win; home; press Level; press Play; win; home");
        Rename(desktop, name);

        // The laptop adds its win to the desktop's two only if it has heard of them.
        laptop.Drive("win; wait 1");
        // With the news, the laptop adds its win to 2 and gets 3. Without it, the laptop knows
        // only its own win, and this 1 must not replace the 2 in the record.
        Assert.Equal((name, score), (Record.DisplayName, Record.DailyLeaderBoardScore));
        laptopCloud.IsNewsLost = false;
        // The laptop gets its news again and has time to catch up. This must neither count its win
        // a second time nor bring back its old name.
        laptop.Drive("home; wait 1; home");

        Assert.Equal((name, score), (Record.DisplayName, Record.DailyLeaderBoardScore));
        Assert.Equal(name, laptop.Game.SPrefs.GetString(DBKeys.Login_UserName));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_players_public_record_does_not_go_back_after_a_win_on_the_other_open_device(bool isNewsLost)
    {
        laptop.Drive($"{SignIn}; press Level; press Play");
        laptopCloud.IsNewsLost = isNewsLost;
        desktop.Drive($"{SignIn}; press Level; press Play; win; home; press Level; press Play; win; home");
        desktop.Drive("press Profile; press Edit profile; press Your slogan; type Yum yum; press Avatar 2; press Zodiac sign; press Leo");
        desktop.Drive("press Save; wait 1");

        laptop.Drive("win; wait 1");
        // The desktop has reached 26 + 2 = 28 and the laptop only 27, so the laptop's win must not
        // lower the level or touch the profile.
        Assert.Equal((StartLevel + 2, 2, "Yum yum", ZodiacSign.Leo), Seen());
        laptopCloud.IsNewsLost = false;
        // This time the laptop changes the picture on purpose. Only the picture may change, while
        // the slogan, the sign and the higher level stay.
        laptop.Drive("home; wait 1; home; press Profile; press Edit profile; press Avatar 1; press Save; wait 1");
        Assert.Equal((StartLevel + 2, 1, "Yum yum", ZodiacSign.Leo), Seen());

        (int, int, string, ZodiacSign) Seen() => (Record.ReachLevel, Record.AvtarPic, Record.UserBio, (ZodiacSign)Record.UserZodiacSign);
    }

    [Fact]
    public void A_zodiac_sign_chosen_on_one_device_stays_when_the_other_is_opened()
    {
        laptop.Drive(SignIn).Quit();
        desktop.Drive($"{SignIn}; press Profile; press Edit profile; press Zodiac sign; press Leo; press Save; wait 1").Quit();

        // The laptop last ran before the sign was chosen and has none of its own. It must take
        // over Leo, and not write its unset sign into the record.
        laptop.Drive("home; wait 1; home");

        Assert.Equal((ZodiacSign.Leo, (int)ZodiacSign.Leo),
            ((ZodiacSign)Record.UserZodiacSign, laptop.Game.SPrefs.GetInt(DBKeys.ZodiacSigns)));
    }

    [Fact]
    public void A_new_name_is_not_overwritten_by_an_older_answer()
    {
        laptop.Drive(SignIn);
        Rename(laptop, "Anna");
        // From here on, a request for the record is answered with this copy, in which the name is
        // still Anna.
        laptopCloud.LateAnswer = cloud.Staff.Read(DocumentPaths.GetLBUserData("1"));
        Rename(laptop, "Bella");

        laptop.Drive("press Profile; press Edit profile; press Avatar 2; press Save; wait 1");
        laptopCloud.LateAnswer = null;
        // Answers are up to date again, and the win writes the record once more. If the game had
        // believed the old answer, Anna would turn up in the record or in the preferences now.
        laptop.Drive("press Level; press Play; win; home; wait 1");

        Assert.Equal(("Bella", 2, "Bella"), (Record.DisplayName, Record.AvtarPic, laptop.Game.SPrefs.GetString(DBKeys.Login_UserName)));
    }

    [Fact]
    public void Restoring_the_old_name_while_the_new_one_is_written_keeps_the_old_one()
    {
        laptop.Drive(SignIn);
        Rename(laptop, "Anna");
        var isRestored = false;
        laptopCloud.Writing = () =>
        {
            // The action removes itself first, so it runs for a single write. It sets the name
            // without raising the event for a changed profile, so nothing announces that the name
            // is Anna again.
            laptopCloud.Writing = null;
            laptop.Game.SPrefs.SetString(DBKeys.Login_UserName, "Anna");
            isRestored = true;
        };
        Rename(laptop, "Bella");
        // Shows that the name was really changed back during the write. Otherwise the rest of the
        // test would prove nothing.
        Assert.True(isRestored);

        // The record holds Bella at first, and the laptop's name is Anna. The next write must
        // settle this in favour of Anna, the later choice.
        laptop.Drive("press Level; press Play; win; home; wait 1");

        Assert.Equal(("Anna", "Anna"), (Record.DisplayName, laptop.Game.SPrefs.GetString(DBKeys.Login_UserName)));
    }

    [Fact]
    public void Changing_only_the_picture_keeps_a_name_set_on_another_device_whatever_its_length()
    {
        // The laptop opens its editor before the desktop changes the name, so the open editor
        // still holds the older one.
        laptop.Drive($"{SignIn}; press Profile; press Edit profile");
        desktop.Drive(SignIn);
        // The name has 17 characters, more than the editor accepts. Rename sets it without the
        // editor, and saving a picture must not fail because of it.
        Rename(desktop, "Alexander Hofmann");

        laptop.Drive("press Avatar 2; press Save; wait 1; press Profile; press Edit profile")
            .Expect(look => look.Texts.Contains("Alexander Hofmann"));

        Assert.Equal(("Alexander Hofmann", 2), (Record.DisplayName, Record.AvtarPic));
        // A name that is edited here must have at most 12 characters.
        laptop.Drive("press Your name; key End; key Backspace; press Save").Expect(look => look.Open.Contains("EditProfilePopup"));
    }

    /// <summary>The other device may have written to the restored record first, without knowing the newer values.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_profile_does_not_go_back_when_the_server_is_restored_from_a_backup(bool isOtherFirst)
    {
        var path = DocumentPaths.GetLBUserData("1");
        Rename(laptop.Drive(SignIn), "Anna");
        desktop.Drive($"{SignIn}; wait 1").Quit();
        // The backup has the name Anna, the first level and no chosen picture. Everything the
        // laptop does after this is missing from the server once it is restored.
        var backup = cloud.Staff.Read(path)!.ToFields();
        Rename(laptop, "Berta");
        laptop.Drive("press Level; press Play; win; home; press Profile; press Edit profile; press Avatar 2; press Save; wait 1").Quit();
        cloud.Staff.Set(path, backup);

        // The desktop was last open before the laptop's later changes. Its write makes the old
        // record look fresh, which must not make the laptop give up its newer values.
        if (isOtherFirst) desktop.Drive("home; press Profile; press Edit profile; press Zodiac sign; press Leo; press Save; wait 1").Quit();
        laptop.Drive("home; wait 1; home");

        // The laptop puts back what it knows: the name, the picture and level 26 + 1 = 27.
        Assert.Equal(("Berta", 2, StartLevel + 1), (Record.DisplayName, Record.AvtarPic, Record.ReachLevel));
        Assert.Equal("Berta", laptop.Game.SPrefs.GetString(DBKeys.Login_UserName));
        // The laptop has never chosen a sign, so it must leave the desktop's Leo alone while it
        // restores the rest.
        Assert.Equal(isOtherFirst ? ZodiacSign.Leo : ZodiacSign.NotSpecified, (ZodiacSign)Record.UserZodiacSign);
    }

    /// <summary>The second device doesn't know the first one's choices: it has missed them, or a restored server has lost them.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_last_picture_stays_however_often_the_other_device_had_changed_it(bool isRestored)
    {
        var path = DocumentPaths.GetLBUserData("1");
        laptop.Drive(SignIn);
        desktop.Drive($"{SignIn}; wait 1");
        var backup = cloud.Staff.Read(path)!.ToFields();
        laptopCloud.IsNewsLost = !isRestored;
        // Without a restored server, the second device must be the laptop: only it can miss news.
        var first = isRestored ? laptop : desktop;
        var second = isRestored ? desktop : laptop;
        // The first device ends with picture 3 but had picture 2 before. The second one then
        // chooses 2, which the first could mistake for its own old value and replace with 3.
        foreach (var picture in (int[])[2, 1, 3]) ChoosePicture(first, picture);
        first.Quit();
        if (isRestored)
        {
            cloud.Staff.Set(path, backup);
            // The second device is closed as well and stays away for an hour. ChoosePicture starts
            // it again on the restored record.
            second.Quit(away: TimeSpan.FromHours(1));
        }

        ChoosePicture(second, 2);
        // The first device still has 3 in its preferences when it starts. It must accept 2 there
        // and leave it in the record.
        first.Drive("home; wait 1; home");

        Assert.Equal((2, 2), (Record.AvtarPic, first.Game.SPrefs.GetInt(DBKeys.AvtarKey)));
    }

    [Fact]
    public void A_new_zodiac_sign_does_not_bring_back_the_devices_older_picture()
    {
        laptop.Drive(SignIn);
        ChoosePicture(desktop.Drive(SignIn), 2);
        laptop.Drive("wait 1");
        // The laptop has heard of picture 2 but won't hear of picture 3. Saving a sign must send
        // only what was changed, or the 2 would go back into the record.
        laptopCloud.IsNewsLost = true;
        ChoosePicture(desktop, 3);

        laptop.Drive("press Profile; press Edit profile; press Zodiac sign; press Leo; press Save; wait 1");

        Assert.Equal((3, ZodiacSign.Leo), (Record.AvtarPic, (ZodiacSign)Record.UserZodiacSign));
    }

    [Fact]
    public void A_win_does_not_bring_back_the_devices_older_name()
    {
        laptop.Drive(SignIn);
        desktop.Drive(SignIn);
        laptopCloud.IsNewsLost = true;
        // Both names reach the server, Anna first. No news tells the laptop of Berta, so it must
        // notice the newer name in the answers to its own calls when it stores the win.
        Rename(laptop, "Anna");
        Rename(desktop, "Berta");

        laptop.Drive("press Level; press Play; win; wait 1");

        Assert.Equal(("Berta", "Berta"), (Record.DisplayName, laptop.Game.SPrefs.GetString(DBKeys.Login_UserName)));
    }

    [Fact]
    public void A_new_name_is_not_replaced_by_an_older_one_from_another_host()
    {
        // One sequence serves all the starts at both hosts. The steps with "try" are for buttons
        // that may not appear each time.
        const string signInAtHost = "home; press Settings; try SignIn; try Sign in; wait 1; try OK; try Play on; wait 1; home; wait 1";
        var hostAtNextStart = cloud;
        var other = new TestCloud { Name = "there" };
        // The function reads the variable when the game starts, and not when it is created.
        // Assigning hostAtNextStart after Quit therefore moves the next start to the other host.
        using var game = new DrivenGame { Level = StartLevel, Options = options => options with { CloudHost = hostAtNextStart } };
        Rename(game.Drive(signInAtHost), "Anna");
        game.Quit();
        hostAtNextStart = other;
        Rename(game.Drive(signInAtHost), "Bella");
        game.Quit();
        hostAtNextStart = cloud;

        // The record at this host still says Anna, because Bella was chosen at the other one. The
        // name on the device is the later choice and must win.
        game.Drive(signInAtHost);

        Assert.Equal("Bella", game.Game.SPrefs.GetString(DBKeys.Login_UserName));
    }

    [Fact]
    public void A_name_that_was_chosen_while_signed_out_outlasts_an_update_of_the_game()
    {
        Rename(laptop.Drive(SignIn), "Anna");
        laptop.Drive("press Settings; press SignIn; press Sign out; home");
        var prefs = laptop.Game.SPrefs;
        // An earlier version stored this name under a key without the host's name.
        prefs.DeleteKey($"NameInRecord {cloud.Name}");
        prefs.SetString("NameInRecord", "Anna");
        // The player is signed out, so the record still says Anna. The old key also says Anna,
        // which shows that the record hasn't changed since and that Bella is the newer name.
        prefs.SetString(DBKeys.Login_UserName, "Bella");

        laptop.Drive($"{SignIn}; wait 1");

        Assert.Equal(("Bella", "Bella"), (Record.DisplayName, prefs.GetString(DBKeys.Login_UserName)));
    }

    [Fact]
    public void A_player_who_signs_in_at_another_host_is_not_told_of_a_lost_team()
    {
        var hostAtNextStart = cloud;
        using var game = new DrivenGame { Level = StartLevel, Options = options => options with { CloudHost = hostAtNextStart } };
        game.Drive(SignIn);
        Assert.Equal(TeamResult.Done, game.Await(game.Social.TeamMembership.CreateTeam(new() { TeamName = "Cake Mates" })));
        game.Quit();
        // The new host knows nothing of the team. That is no reason to tell the player that they
        // have lost it.
        hostAtNextStart = new TestCloud { Name = "there" };
        game.Drive("home; press Settings; press SignIn; press Sign in");

        // The message could come up at any point of the sign-in and be closed again. The game is
        // therefore checked every half second for six seconds, while other dialogs are dismissed.
        for (var looks = 0; looks < 12; looks++)
            game.Drive("wait 0.5; try OK; try Play on").Expect(look => !look.Texts.Contains("You're no longer in the team Cake Mates."));
        // The sign-in must have finished by now. Otherwise the message might be missing only
        // because nothing had been loaded.
        Assert.True(game.Social.CurrentUser.IsCurrentUserLoaded);
    }

    /// <summary>
    /// Going home first makes this work from any panel, and also for a game that has been quit.
    /// </summary>
    private static void ChoosePicture(DrivenGame game, int picture) =>
        game.Drive($"home; press Profile; press Edit profile; press Avatar {picture}; press Save; wait 1");

    private static void Rename(DrivenGame game, string name)
    {
        // Sets the name in the preferences, past the editor and its limit of 12 characters. The
        // event is needed to make the game write the name, and the wait gives it time to do so.
        game.Game.SPrefs.SetString(DBKeys.Login_UserName, name);
        game.Game.Vexo_GameDelegates.RaiseOnUserProfileChange();
        game.Drive("wait 1");
    }

    /// <summary>
    /// Both devices use the same account key, so they sign in as one player with one record.
    /// </summary>
    private static DrivenGame Device(ICloudHost host) => new()
    {
        Level = StartLevel,
        CloudHost = host,
        Options = options => options with { AccountKey = "the same on all devices" },
    };

    /// <summary>The cloud as the laptop sees it, with the troubles of a bad connection.</summary>
    private sealed class LaptopCloud(ICloudHost host) : ICloudHost
    {
        /// <summary>
        /// The name must be that of the real host, because the game uses it in the key under which
        /// it remembers the record's name.
        /// </summary>
        public string Name => host.Name;

        public bool IsRemote => false;

        /// <summary>Whether the laptop hears of no changes, as if it had just woken up. Its own calls still arrive.</summary>
        public bool IsNewsLost { get; set; }

        /// <summary>An old version of a document, which is returned to all requests for it.</summary>
        public Document? LateAnswer { get; set; }

        /// <summary>Raised just before the player's record is written.</summary>
        public Action? Writing { get; set; }

        /// <summary>
        /// Calls pass through Connection and news through NewsFilter. Both ask this object for its
        /// settings each time, so a test can change them while the laptop stays connected.
        /// </summary>
        public ICloudConnection Connect(Call.Hello hello, ICloudEvents watcher) =>
            new Connection(this, host.Connect(hello, new NewsFilter(this, watcher)));

        public Task<Answer<byte[]>> Fetch(string name) => host.Fetch(name);

        private sealed class Connection(LaptopCloud cloud, ICloudConnection inner) : ICloudConnection
        {
            public Task<Reply> Send(Call call)
            {
                // Queries are compared by their text. Only a request for just this document gets
                // the late answer, without reaching the host, while other queries and all writes
                // go through.
                if (call is Call.Find find && cloud.LateAnswer is { } late && find.Query.ToString() == Query.One(late.Path).ToString())
                    return Task.FromResult(new Reply(CloudStatus.Done) { Documents = [late] });
                // The action runs before the call is passed on, but the contents of the call are
                // already fixed. Whatever the action changes on the laptop is therefore not part
                // of this write.
                if (call is Call.Commit commit && commit.Writes.Any(write => write.Path == DocumentPaths.GetLBUserData("1")))
                    cloud.Writing?.Invoke();
                return inner.Send(call);
            }

            public void Dispose() => inner.Dispose();
        }

        private sealed class NewsFilter(LaptopCloud cloud, ICloudEvents watcher) : ICloudEvents
        {
            /// <summary>
            /// The greeting gets through even while news is lost, so the laptop can still connect.
            /// </summary>
            public void Connected(Reply greeting, bool isAgain) => watcher.Connected(greeting, isAgain);

            public void Lost() => watcher.Lost();

            public void Hear(Reply news)
            {
                // Lost news is dropped and not kept for later. When IsNewsLost becomes false, the
                // laptop hears of new changes only and must find out about the missed ones itself.
                if (!cloud.IsNewsLost) watcher.Hear(news);
            }
        }
    }
}

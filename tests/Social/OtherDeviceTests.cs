using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Friends;
using Dornapel.Platform.Online;

namespace Dornapel.Tests.Social;

/// <summary>One player whose game is open on two devices. Other players see the latest state of both.</summary>
public sealed class OtherDeviceTests : IDisposable
{
    private const string SignIn = "home; press Settings; press SignIn; press Sign in; press OK; home";

    private readonly TestCloud cloud = new();
    private readonly SleepyHost connection;
    private readonly DrivenGame laptop;
    private readonly DrivenGame desktop;

    public OtherDeviceTests()
    {
        connection = new(cloud);
        laptop = Device(connection);
        desktop = Device(cloud);
    }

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
    public void A_new_name_and_the_days_score_survive_a_win_on_the_other_open_device(bool wakesLate, int score, string name)
    {
        laptop.Drive($"{SignIn}; press Level; press Play");
        connection.IsAsleep = wakesLate;
        desktop.Drive($"{SignIn}; press Level; press Play; win; home; press Level; press Play; win; home");
        Rename(desktop, name);

        laptop.Drive("win; wait 1");
        Assert.Equal((name, score), (Record.DisplayName, Record.DailyLeaderBoardScore));
        connection.IsAsleep = false;
        laptop.Drive("home; wait 1; home");

        Assert.Equal((name, score), (Record.DisplayName, Record.DailyLeaderBoardScore));
        Assert.Equal(name, laptop.Game.SPrefs.GetString(DBKeys.Login_UserName));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_players_public_record_does_not_go_back_after_a_win_on_the_other_open_device(bool wakesLate)
    {
        laptop.Drive($"{SignIn}; press Level; press Play");
        connection.IsAsleep = wakesLate;
        desktop.Drive($"{SignIn}; press Level; press Play; win; home; press Level; press Play; win; home");
        desktop.Drive("press Profile; press Edit profile; press Your slogan; type Yum yum; press Avatar 2; press Zodiac sign; press Leo");
        desktop.Drive("press Save; wait 1");

        laptop.Drive("win; wait 1");
        Assert.Equal((28, 2, "Yum yum", ZodiacSign.Leo), Seen());
        connection.IsAsleep = false;
        laptop.Drive("home; wait 1; home; press Profile; press Edit profile; press Avatar 1; press Save; wait 1");
        Assert.Equal((28, 1, "Yum yum", ZodiacSign.Leo), Seen());

        (int, int, string, ZodiacSign) Seen() => (Record.ReachLevel, Record.AvtarPic, Record.UserBio, (ZodiacSign)Record.UserZodiacSign);
    }

    [Fact]
    public void A_zodiac_sign_chosen_on_one_device_stays_when_the_other_is_opened()
    {
        laptop.Drive(SignIn).Quit();
        desktop.Drive($"{SignIn}; press Profile; press Edit profile; press Zodiac sign; press Leo; press Save; wait 1").Quit();

        laptop.Drive("home; wait 1; home");

        Assert.Equal((ZodiacSign.Leo, (int)ZodiacSign.Leo),
            ((ZodiacSign)Record.UserZodiacSign, laptop.Game.SPrefs.GetInt(DBKeys.ZodiacSigns)));
    }

    [Fact]
    public void A_new_name_is_not_overwritten_by_an_older_answer()
    {
        laptop.Drive(SignIn);
        Rename(laptop, "Anna");
        connection.LateAnswer = cloud.Staff.Read(DocumentPaths.GetLBUserData("1"));
        Rename(laptop, "Bella");

        laptop.Drive("press Profile; press Edit profile; press Avatar 2; press Save; wait 1");
        connection.LateAnswer = null;
        laptop.Drive("press Level; press Play; win; home; wait 1");

        Assert.Equal(("Bella", 2, "Bella"), (Record.DisplayName, Record.AvtarPic, laptop.Game.SPrefs.GetString(DBKeys.Login_UserName)));
    }

    [Fact]
    public void Restoring_the_old_name_while_the_new_one_is_written_keeps_the_old_one()
    {
        laptop.Drive(SignIn);
        Rename(laptop, "Anna");
        connection.Writing = () =>
        {
            connection.Writing = null;
            laptop.Game.SPrefs.SetString(DBKeys.Login_UserName, "Anna");
        };
        Rename(laptop, "Bella");
        Assert.Null(connection.Writing);

        laptop.Drive("press Level; press Play; win; home; wait 1");

        Assert.Equal(("Anna", "Anna"), (Record.DisplayName, laptop.Game.SPrefs.GetString(DBKeys.Login_UserName)));
    }

    [Fact]
    public void Changing_only_the_picture_keeps_a_name_set_on_another_device_whatever_its_length()
    {
        laptop.Drive($"{SignIn}; press Profile; press Edit profile");
        desktop.Drive(SignIn);
        Rename(desktop, "Alexander Hofmann");

        laptop.Drive("press Avatar 2; press Save; wait 1; press Profile; press Edit profile")
            .Expect(look => look.Texts.Contains("Alexander Hofmann"));

        Assert.Equal(("Alexander Hofmann", 2), (Record.DisplayName, Record.AvtarPic));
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
        var backup = cloud.Staff.Read(path)!.ToFields();
        Rename(laptop, "Berta");
        laptop.Drive("press Level; press Play; win; home; press Profile; press Edit profile; press Avatar 2; press Save; wait 1").Quit();
        cloud.Staff.Set(path, backup);

        if (isOtherFirst) desktop.Drive("home; press Profile; press Edit profile; press Zodiac sign; press Leo; press Save; wait 1").Quit();
        laptop.Drive("home; wait 1; home");

        Assert.Equal(("Berta", 2, 27), (Record.DisplayName, Record.AvtarPic, Record.ReachLevel));
        Assert.Equal("Berta", laptop.Game.SPrefs.GetString(DBKeys.Login_UserName));
        Assert.Equal(isOtherFirst ? ZodiacSign.Leo : ZodiacSign.NotSpecified, (ZodiacSign)Record.UserZodiacSign);
    }

    /// <summary>The device with the last choice has missed the other one's, or a restored server has lost them.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_last_picture_stays_however_often_the_other_device_had_changed_it(bool isRestored)
    {
        var path = DocumentPaths.GetLBUserData("1");
        laptop.Drive(SignIn);
        desktop.Drive($"{SignIn}; wait 1");
        var backup = cloud.Staff.Read(path)!.ToFields();
        connection.IsAsleep = !isRestored;
        var first = isRestored ? laptop : desktop;
        foreach (var picture in (int[])[2, 1, 3]) Choose(first, picture);
        first.Quit();
        if (isRestored) cloud.Staff.Set(path, backup);

        Choose(isRestored ? desktop.Quit(TimeSpan.FromHours(1)) : laptop, 2);
        first.Drive("home; wait 1; home");

        Assert.Equal((2, 2), (Record.AvtarPic, first.Game.SPrefs.GetInt(DBKeys.AvtarKey)));
    }

    [Fact]
    public void A_new_zodiac_sign_keeps_the_last_picture_if_the_device_only_knew_the_one_before()
    {
        laptop.Drive(SignIn);
        Choose(desktop.Drive(SignIn), 2);
        laptop.Drive("wait 1");
        connection.IsAsleep = true;
        Choose(desktop, 3);

        laptop.Drive("press Profile; press Edit profile; press Zodiac sign; press Leo; press Save; wait 1");

        Assert.Equal((3, ZodiacSign.Leo), (Record.AvtarPic, (ZodiacSign)Record.UserZodiacSign));
    }

    [Fact]
    public void A_win_keeps_the_last_name_if_the_device_has_heard_nothing_since_its_own()
    {
        laptop.Drive(SignIn);
        desktop.Drive(SignIn);
        connection.IsAsleep = true;
        Rename(laptop, "Anna");
        Rename(desktop, "Berta");

        laptop.Drive("press Level; press Play; win; wait 1");

        Assert.Equal(("Berta", "Berta"), (Record.DisplayName, laptop.Game.SPrefs.GetString(DBKeys.Login_UserName)));
    }

    [Fact]
    public void A_new_name_is_also_sent_to_another_host()
    {
        const string signInAtHost = "home; press Settings; try SignIn; try Sign in; wait 1; try OK; try Play on; wait 1; home; wait 1";
        var host = cloud;
        var other = new TestCloud { Name = "there" };
        using var game = new DrivenGame { Level = 26, Options = options => options with { CloudHost = host } };
        Rename(game.Drive(signInAtHost), "Anna");
        game.Quit();
        host = other;
        Rename(game.Drive(signInAtHost), "Bella");
        game.Quit();
        host = cloud;

        game.Drive(signInAtHost);

        Assert.Equal("Bella", game.Game.SPrefs.GetString(DBKeys.Login_UserName));
    }

    [Fact]
    public void A_name_that_was_chosen_while_signed_out_outlasts_an_update_of_the_game()
    {
        Rename(laptop.Drive(SignIn), "Anna");
        laptop.Drive("press Settings; press SignIn; press Sign out; home");
        var prefs = laptop.Game.SPrefs;
        // An earlier version stored the name without that of the host.
        prefs.DeleteKey("NameInRecord here");
        prefs.SetString("NameInRecord", "Anna");
        prefs.SetString(DBKeys.Login_UserName, "Bella");

        laptop.Drive($"{SignIn}; wait 1");

        Assert.Equal(("Bella", "Bella"), (Record.DisplayName, prefs.GetString(DBKeys.Login_UserName)));
    }

    [Fact]
    public void A_player_who_signs_in_at_another_host_is_not_told_of_a_lost_team()
    {
        var host = cloud;
        using var game = new DrivenGame { Level = 26, Options = options => options with { CloudHost = host } };
        game.Drive(SignIn);
        Assert.Equal(TeamResult.Done, game.Await(game.Social.TeamMembership.CreateTeam(new() { TeamName = "Cake Mates" })));
        game.Quit();
        host = new TestCloud { Name = "there" };
        game.Drive("home; press Settings; press SignIn; press Sign in");

        for (var looks = 0; looks < 12; looks++)
            game.Drive("wait 0.5; try OK; try Play on").Expect(look => !look.Texts.Contains("You're no longer in the team Cake Mates."));
        Assert.True(game.Social.CurrentUser.IsCurrentUserLoaded);
    }

    private static void Choose(DrivenGame game, int picture) =>
        game.Drive($"home; press Profile; press Edit profile; press Avatar {picture}; press Save; wait 1");

    private static void Rename(DrivenGame game, string name)
    {
        game.Game.SPrefs.SetString(DBKeys.Login_UserName, name);
        game.Game.Vexo_GameDelegates.RaiseOnUserProfileChange();
        game.Drive("wait 1");
    }

    private static DrivenGame Device(ICloudHost host) => new()
    {
        Level = 26,
        CloudHost = host,
        Options = options => options with { AccountKey = "the same on all devices" },
    };

    /// <summary>A device that has just woken up: its calls go out, while the news of the last hours is still on its way.</summary>
    private sealed class SleepyHost(ICloudHost host) : ICloudHost
    {
        public string Name => host.Name;

        public bool IsRemote => false;

        public bool IsAsleep { get; set; }

        /// <summary>Requests for this document get its old content.</summary>
        public Document? LateAnswer { get; set; }

        /// <summary>Raised just before the player's record is written.</summary>
        public Action? Writing { get; set; }

        public ICloudConnection Connect(Call.Hello hello, ICloudEvents watcher) =>
            new Connection(this, host.Connect(hello, new NewsFilter(this, watcher)));

        public Task<Answer<byte[]>> Fetch(string name) => host.Fetch(name);

        private sealed class Connection(SleepyHost device, ICloudConnection inner) : ICloudConnection
        {
            public Task<Reply> Send(Call call)
            {
                if (call is Call.Find find && device.LateAnswer is { } late && find.Query.ToString() == late.Path)
                    return Task.FromResult(new Reply(CloudStatus.Done) { Documents = [late] });
                if (call is Call.Commit commit && commit.Writes.Any(write => write.Path == DocumentPaths.GetLBUserData("1")))
                    device.Writing?.Invoke();
                return inner.Send(call);
            }

            public void Dispose() => inner.Dispose();
        }

        private sealed class NewsFilter(SleepyHost device, ICloudEvents watcher) : ICloudEvents
        {
            public void Connected(Reply greeting, bool isAgain) => watcher.Connected(greeting, isAgain);

            public void Lost() => watcher.Lost();

            public void Hear(Reply news)
            {
                if (!device.IsAsleep) watcher.Hear(news);
            }
        }
    }
}

/*
 * Checks how a GameRoot starts its cloud services, agrees on the time with a server and reads
 * remote settings. Servers, device time and data are passed in as functions, and the tests hold an
 * answer back with a TaskCompletionSource or change a captured variable to control what the game
 * sees. An answer takes effect only when the test advances Clocks or awaits Init, so the order of
 * those calls matters. Tests that count reports pass in Log(), which fills the log field.
 */
using Dornapel.Game;
using Dornapel.Platform.Logging;

namespace Dornapel.Tests.Foundation;

/// <summary>The services and the time that the game waits for at its start.</summary>
public sealed class StartTests
{
    /// <summary>
    /// Filled by Log() with warnings and worse. xUnit creates a new instance of the class for each
    /// test case, so the counts start at 0.
    /// </summary>
    private readonly List<string> log = [];

    [Fact]
    public void An_action_that_is_added_twice_runs_once()
    {
        using var game = new GameRoot();
        var runs = 0;
        game.CloudInit.AddInitAction(Run);
        game.Clocks.Advance(1);
        // Run is a named function because both uses then give equal delegates, with the same
        // method and target. Two lambdas with the same text wouldn't be equal and couldn't be
        // recognised as one action.
        game.CloudInit.AddInitAction(Run);
        Assert.Equal(1, runs);

        void Run() => runs++;
    }

    [Fact]
    public void The_start_waits_for_nothing_without_servers()
    {
        using var game = new GameRoot();

        Assert.True(game.CloudInit.IsInitDone);
        Assert.True(game.Calendar.IsCheckedServerTime);
    }

    [Fact]
    public void The_devices_time_is_used_until_the_server_answers()
    {
        var answer = new TaskCompletionSource<DateTime>();
        using var game = new GameRoot(new() { TimeServer = () => answer.Task });
        var deviceTime = game.Calendar.Now;

        game.Clocks.Advance(1);
        Assert.Equal(deviceTime.AddSeconds(1), game.Calendar.Now);
        Assert.False(game.Calendar.IsServerTimeFatchComplete);

        answer.SetResult(deviceTime.AddDays(2));
        game.Clocks.Advance(1);
        // The device is behind the server, so the answer counts as the time of its arrival. About
        // one second passes after that, and the range leaves a tenth of a second on either side.
        Assert.InRange(game.Calendar.Now, deviceTime.AddDays(2).AddSeconds(0.9), deviceTime.AddDays(2).AddSeconds(1.1));
    }

    [Theory]
    [InlineData(9, 0)]
    [InlineData(-9, 0)]
    [InlineData(9, 9)]
    public void When_the_devices_time_jumps_the_server_decides_whether_days_have_passed(int jump, int passed)
    {
        // The game reads both variables through lambdas, so assigning to them later moves the
        // device's clock or the server's without touching the game.
        var deviceTime = GameOptions.FirstDayOfTests;
        var truth = GameOptions.FirstDayOfTests;
        using var game = new GameRoot(new() { DeviceTime = () => deviceTime, TimeServer = () => Task.FromResult(truth) });
        game.Clocks.Advance(1);
        var today = game.Days.Today;

        deviceTime = deviceTime.AddDays(jump);
        truth = truth.AddDays(passed);
        // The server hasn't answered yet.
        Assert.Equal(today, game.Days.Today);
        game.Clocks.Advance(1);

        // A jump of the device alone, 9 days forward or back, leaves the day as it was. Only when
        // the server has moved 9 days too does the day advance by 9.
        Assert.Equal((truth, today.AddDays(passed)), (game.Calendar.Now, game.Days.Today));
    }

    // The answer takes 30 seconds, and the server reads its clock 1 second after the request. The game can't know this moment, so it makes
    // the smallest correction that may be right: for a fast clock as if it was second 0, and for a slow one as if it was second 30.
    [Theory]
    [InlineData(0, 0)]
    [InlineData(600, 600 - 1)]
    [InlineData(-600, -600 + 29)]
    public void A_late_answer_corrects_the_clock_as_little_as_possible(int secondsFast, int secondsTakenOff)
    {
        var deviceTime = GameOptions.FirstDayOfTests;
        var answer = new TaskCompletionSource<DateTime>();
        using var game = new GameRoot(new() { DeviceTime = () => deviceTime, TimeServer = () => answer.Task });

        // With a clock 600 seconds fast, the server answers 599 seconds before the start time, and
        // 599 are taken off. With one 600 seconds slow, it answers 601 after the start; measured
        // from second 30, that is 571 to add. With a correct clock, the answer of second 1 lies
        // within the wait, and nothing changes.
        answer.SetResult(deviceTime.AddSeconds(1 - secondsFast));
        deviceTime = deviceTime.AddSeconds(30);
        game.Clocks.Advance(0.1);

        Assert.Equal(deviceTime.AddSeconds(-secondsTakenOff), game.Calendar.Now);
    }

    [Fact]
    public void A_time_server_that_never_answers_is_given_up()
    {
        using var game = new GameRoot(new() { TimeServer = () => new TaskCompletionSource<DateTime>().Task });

        game.Clocks.Advance(21);

        // Giving up ends the waiting but doesn't count as a checked time, so the two flags differ
        // here.
        Assert.Equal((true, false), (game.Calendar.IsServerTimeFatchComplete, game.Calendar.IsCheckedServerTime));
    }

    [Fact]
    public async Task Services_that_fail_can_be_restarted_and_each_action_runs_once()
    {
        var starts = 0;
        using var game = new GameRoot(new() { StartCloud = StartCloud, Log = Log() });
        var seen = new List<string>();
        // The failing action is added first, to show that it doesn't keep the next one from
        // running.
        game.CloudInit.AddInitAction(() => throw new InvalidOperationException("clumsy"));
        game.CloudInit.AddInitAction(() => seen.Add("waited"));
        Assert.False(game.CloudInit.IsInitDone);

        await game.CloudInit.Init();
        // The services are running by now, so this call must not start them again: starts stays at
        // 2.
        await game.CloudInit.Init();
        // Nothing is advanced or awaited after this line, so an action added after the start has
        // to run at once.
        game.CloudInit.AddInitAction(() => seen.Add("came late"));

        Assert.Equal(["waited", "came late"], seen);
        // One by the game itself, which failed, and one by the first call of Init.
        Assert.Equal(2, starts);
        // One line for "no power", and one for "clumsy".
        Assert.Equal(2, log.Count);

        Task StartCloud()
        {
            starts++;
            return starts == 1 ? throw new InvalidOperationException("no power") : Task.CompletedTask;
        }
    }

    [Fact]
    public void Two_callers_that_start_the_services_share_one_start()
    {
        var services = new TaskCompletionSource();
        using var game = new GameRoot(new() { StartCloud = () => services.Task });

        var first = game.CloudInit.Init();
        var second = game.CloudInit.Init();
        game.Clocks.Advance(1);
        // Neither caller may finish early, not even the second, which finds a start already under
        // way.
        Assert.False(first.IsCompleted || second.IsCompleted);

        services.SetResult();
        game.Clocks.Advance(1);
        Assert.True(first.IsCompleted && second.IsCompleted && game.CloudInit.IsInitDone);
    }

    [Fact]
    public void An_invalid_setting_keeps_the_built_in_value_and_is_reported_once()
    {
        // "7.9" is cut to 7 and "FALSE" is read in any case. "1" is no valid truth value, so the
        // built-in true stays, as does the 3 in place of "many". The value of rewardid is JSON
        // inside a text, and its values are returned in order.
        const string Tables = """
            { "InterstialConfig": "0", "StartAdsWaitTimeConfig": "7.9", "BannerAdConfig": "FALSE", "OpenAppAdConfig": "1",
              "PetAreaIncreaseConfig": "many",
              "adidflowenable": true, "rewardid": "{\"first\": \"a\", \"second\": \"b\"}", "bannerid": "none" }
            """;
        using var game = new GameRoot(new() { ReadData = _ => Tables, Log = Log() });
        var remote = game.RemoteConfiguration;

        // The second round gives the same values and must add no further lines to the log.
        for (var reads = 0; reads < 2; reads++)
        {
            Assert.Equal((InterstialWait: 60, StartAdsWaitTime: 7, CanShowBannerAd: false, CanShowAppOpenAd: true, petMaxAreaCount: 3),
                (remote.InterstialWait, remote.StartAdsWaitTime, remote.CanShowBannerAd, remote.CanShowAppOpenAd,
                    remote.petMaxAreaCount));
            Assert.Equal(["a", "b"], remote.AdUnitIds("rewardid"));
            Assert.Empty(remote.AdUnitIds("bannerid"));
        }
        // One line each for OpenAppAdConfig, PetAreaIncreaseConfig and bannerid. The 0 of InterstialConfig is replaced without a line.
        Assert.Equal(3, log.Count);
    }

    private Log Log() => new((level, line) =>
    {
        if (level >= LogLevel.Warning) log.Add(line);
    });
}

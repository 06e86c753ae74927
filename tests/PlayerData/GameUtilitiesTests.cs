/*
 * Checks small helpers that other parts of the game rely on: the conditions for going online,
 * comparisons of times and rivals, the text of a duration, and tallies by name. Some are static
 * and need only their arguments, while the online checks read the state of a game that the test
 * first puts into the wanted condition.
 */
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Tests.PlayerData;

public sealed class GameUtilitiesTests : IDisposable
{
    private readonly GameRoot game = new();

    [Theory]
    [InlineData(true, false, "Please Check Your Internet Connection!")]
    [InlineData(true, true, "Please Check Your Internet Connection!")]
    [InlineData(false, false, "Please log-In first!")]
    [InlineData(false, true, null)]
    public void Going_online_tells_the_player_what_is_missing(bool isOffline, bool isLoggedIn, string? toast)
    {
        // Stays null if no toast is shown, which is what the last case expects.
        string? heard = null;
        game.Vexo_GameDelegates.ShowToastMessage.Listen(text => heard = text);
        game.InternetConnection.IsInternetOff = isOffline;
        if (isLoggedIn) game.GameUtilities.SetLogin();

        // The answer and the toast belong together: a refusal always gives a reason. Without a
        // connection and a login, the player is told about the connection, the first thing to put
        // right.
        Assert.Equal(toast is null, game.GameUtilities.CanDoOnlineAction());
        Assert.Equal(toast, heard);
    }

    [Fact]
    public void Start_times_up_to_26_hours_apart_mean_the_same_period()
    {
        var now = game.Calendar.Now;

        // Exactly 26 hours still count as the same period, and one second more doesn't. The later
        // time comes second here and first in the next line.
        Assert.True(GameUtilities.IsEqual(now, now.AddHours(26)));
        Assert.False(GameUtilities.IsEqual(now.AddHours(26).AddSeconds(1), now));
    }

    /// <summary>
    /// The first number has no leading zero, but those after it have two digits: 3661 seconds are 1
    /// hour, 1 minute and 1 second.
    /// </summary>
    [Theory]
    [InlineData(0, "0:00")]
    [InlineData(59, "0:59")]
    [InlineData(600, "10:00")]
    [InlineData(3599, "59:59")]
    [InlineData(3661, "1:01:01")]
    public void Hours_are_shown_only_from_one_hour_on(int seconds, string text) => Assert.Equal(text, TimeUtils.SecondsToString(seconds));

    [Fact]
    public void Tallies_contain_each_name_once()
    {
        var counts = new List<EventCountData>();
        // A new name starts at 1, and the 2 added below make it 3. For "race", 2 is not greater
        // than 4, so the 4 stays. Names keep the order in which they came.
        counts.AddCountToEventData("spin");
        counts.ReplaceIfGreaterThenEventData("race", 4);
        counts.ReplaceIfGreaterThenEventData("race", 2);
        counts.IncrementEventData("spin", 2);

        Assert.Equal([("spin", 3), ("race", 4)], counts.Select(entry => (entry.Event_Name, entry.Event_Count)));
    }

    [Fact]
    public void The_connection_is_slow_while_the_game_is_online_but_the_services_are_not_ready()
    {
        // As long as this task is open, the services are not ready. That needs a game with its own
        // options, so the shared one can't be used.
        var start = new TaskCompletionSource();
        using var slow = new GameRoot(new() { StartCloud = () => start.Task });
        Assert.True(slow.GameUtilities.IsSlowInternet);

        slow.InternetConnection.IsInternetOff = true;
        Assert.False(slow.GameUtilities.IsSlowInternet);

        slow.InternetConnection.IsInternetOff = false;
        start.SetResult();
        // The game takes up the finished task only when its clock moves on.
        slow.Clocks.Real.Advance(0.1);
        Assert.False(slow.GameUtilities.IsSlowInternet);
    }

    /// <summary>
    /// Both values have to match; a difference in either one is enough.
    /// </summary>
    [Theory]
    [InlineData(2, 7, true)]
    [InlineData(3, 7, false)]
    [InlineData(2, 8, false)]
    public void Rivals_with_the_same_pace_and_seed_are_equal(float pace, int seed, bool isSame) =>
        Assert.Equal(isSame, GameUtilities.IsDataEqual(
            new CarRaceBotInitializationData(2, 7), new CarRaceBotInitializationData(pace, seed)));

    public void Dispose() => game.Dispose();
}

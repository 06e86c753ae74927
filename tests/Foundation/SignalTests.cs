using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Tests.Foundation;

public sealed class SignalTests
{
    [Fact]
    public void A_listener_that_fails_stops_nobody_and_is_heard_again()
    {
        var faults = new List<string>();
        var events = new Vexo_GameDelegates(new Log((_, line) => faults.Add(line)));
        var heard = 0;
        events.onLevelStart.Listen(() => throw new InvalidOperationException());
        events.onLevelStart.Listen(() => heard++);

        events.onLevelStart.Raise();
        events.onLevelStart.Raise();

        Assert.Equal((2, 2), (heard, faults.Count));
        Assert.Contains("onLevelStart", faults[0]);
    }

    [Fact]
    public void Who_listens_during_a_raise_hears_the_next_one_and_nobody_hears_after_their_life()
    {
        var signal = new Signal<int>(Log.Silent, "test");
        var heard = new List<string>();
        using var life = new Life();
        signal.Listen(n =>
        {
            heard.Add($"first {n}");
            signal.Listen(n => heard.Add($"later {n}"), life);
        }, life);

        signal.Raise(1);
        life.End();
        signal.Raise(2);

        Assert.Equal(["first 1"], heard);
    }

    [Fact]
    public void What_both_hubs_name_is_one_piece_of_news()
    {
        using var game = new GameRoot();
        var heard = 0;
        game.GameDelegates.onLevelStart.Listen(() => heard++);
        game.Vexo_GameDelegates.RaiseOnLevelStart();
        game.GameDelegates.RaiseOnLevelStart();
        Assert.Equal(2, heard);
    }
}

/*
 * Checks how signals treat their listeners: a failing one is logged and kept, one added during a
 * raise has to wait for the next, and one bound to a Life goes silent when that ends. The last
 * test raises the same event through both hubs of a GameRoot and expects one shared list of
 * listeners.
 */
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Tests.Foundation;

public sealed class SignalTests
{
    [Fact]
    public void A_listener_that_fails_does_not_stop_the_others_and_is_called_again()
    {
        var faults = new List<string>();
        var events = new Vexo_GameDelegates(new Log((_, line) => faults.Add(line)));
        var heard = 0;
        events.onLevelStart.Listen(() => throw new InvalidOperationException());
        events.onLevelStart.Listen(() => heard++);

        events.onLevelStart.Raise();
        events.onLevelStart.Raise();

        // The failing listener comes first, so both raises had to get past it. It fails twice and
        // leaves two lines, which name the signal.
        Assert.Equal((2, 2), (heard, faults.Count));
        Assert.Contains("onLevelStart", faults[0]);
    }

    [Fact]
    public void A_listener_is_called_neither_by_the_raise_that_adds_it_nor_after_its_life()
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
        // Both listeners belong to this life, including the one added during the first raise, so
        // the second raise reaches nobody.
        life.End();
        signal.Raise(2);

        Assert.Equal(["first 1"], heard);
    }

    [Fact]
    public void An_event_raised_on_either_hub_reaches_the_same_listeners()
    {
        using var game = new GameRoot();
        var heard = 0;
        game.GameDelegates.onLevelStart.Listen(() => heard++);
        game.Vexo_GameDelegates.RaiseOnLevelStart();
        game.GameDelegates.RaiseOnLevelStart();
        Assert.Equal(2, heard);
    }
}

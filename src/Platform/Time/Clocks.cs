namespace Dornapel.Platform.Time;

/// <summary>The two clocks of a running game. Actions on both run in the order of their times.</summary>
public sealed class Clocks
{
    /// <summary>The clock that runs in real time, for panels, sounds, and everything that continues while play is paused.</summary>
    public Clock Real { get; } = new();

    /// <summary>The clock of the play. Its <see cref="Clock.Speed"/> can change, and 0 pauses it.</summary>
    public Clock Game { get; } = new();

    /// <summary>Results from other threads. They are delivered before anything else runs.</summary>
    public Mailbox Mailbox { get; } = new();

    public void Advance(double seconds)
    {
        Mailbox.Deliver();
        var end = Real.Now + seconds;
        while (true)
        {
            var realDue = Real.Next;
            var gameDue = Game.Next;
            var gameDueInRealTime = Game.Speed > 0 ? Real.Now + (gameDue - Game.Now) / Game.Speed : double.PositiveInfinity;
            if (Math.Min(realDue, gameDueInRealTime) > end) break;
            // Check both clocks again after each action, because it may cancel the next one on the other clock.
            if (gameDueInRealTime <= realDue)
            {
                Real.AdvanceTo(gameDueInRealTime);
                Game.RunNext(gameDue);
            }
            else
            {
                Game.AdvanceTo(Game.Now + (realDue - Real.Now) * Game.Speed);
                Real.RunNext(realDue);
            }
        }
        Game.AdvanceTo(Game.Now + (end - Real.Now) * Game.Speed);
        Real.AdvanceTo(end);
    }
}

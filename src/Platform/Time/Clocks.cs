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
            var real = Real.Next;
            var due = Game.Next;
            var game = Game.Speed > 0 ? Real.Now + (due - Game.Now) / Game.Speed : double.PositiveInfinity;
            if (Math.Min(real, game) > end) break;
            // Check both clocks again after each action, because it may cancel the next one on the other clock.
            if (game <= real)
            {
                Real.AdvanceTo(Math.Min(game, real));
                Game.RunNext(due);
            }
            else
            {
                Game.AdvanceTo(Game.Now + (real - Real.Now) * Game.Speed);
                Real.RunNext(real);
            }
        }
        Game.AdvanceTo(Game.Now + (end - Real.Now) * Game.Speed);
        Real.AdvanceTo(end);
    }
}

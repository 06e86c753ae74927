namespace Dornapel.Platform.Time;

/// <summary>The two clocks of a running game, kept in step: what is due first runs first, whichever clock it waits on.</summary>
public sealed class Clocks
{
    /// <summary>Runs like the clock on the wall: panels, sounds, everything that goes on while play stands still.</summary>
    public Clock Real { get; } = new();

    /// <summary>Runs the play: its <see cref="Clock.Speed"/> can be changed, and 0 pauses it.</summary>
    public Clock Game { get; } = new();

    /// <summary>Answers from other threads. They come before whatever else is due.</summary>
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
            // What runs on the one clock in the same instant may call off what was due on the other.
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

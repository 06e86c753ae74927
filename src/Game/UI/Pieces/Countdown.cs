using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>The time that is left until a moment of the game's calendar, in few letters.</summary>
public static class Countdown
{
    /// <summary>Often enough that no second is left out, and that a jump of the calendar shows at once.</summary>
    internal const double Tick = 0.25;

    extension(Ui ui)
    {
        /// <summary>"2d 14h", "1h 24m", "14m 32s".</summary>
        public Words TimeLeft(TimeSpan left)
        {
            var time = TimeSpan.FromSeconds(Math.Ceiling(Math.Max(0, left.TotalSeconds)));
            return time.Days > 0 ? ui.Texts["Time/Days", ("days", time.Days), ("hours", time.Hours)]
                : time.Hours > 0 ? ui.Texts["Time/Hours", ("hours", time.Hours), ("minutes", time.Minutes)]
                : ui.Texts["Time/Minutes", ("minutes", time.Minutes), ("seconds", time.Seconds)];
        }

        /// <summary>Does something at once and then four times a second, as long as a node lives: to show what changes by itself.</summary>
        public void Follow(Node node, Action show)
        {
            ui.Stage.Clocks.Real.Run(Again(), node.Life);

            IEnumerable<Wait> Again()
            {
                while (true)
                {
                    show();
                    yield return Wait.Seconds(Tick);
                }
            }
        }
    }
}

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
        /// <param name="isPadded">Every number has two figures: "02d 14h".</param>
        public Words TimeLeft(TimeSpan left, bool isPadded = false)
        {
            var time = TimeSpan.FromSeconds(Math.Ceiling(Math.Max(0, left.TotalSeconds)));
            return time.Days > 0 ? ui.Texts["Time/Days", ("days", Of(time.Days)), ("hours", Of(time.Hours))]
                : time.Hours > 0 ? ui.Texts["Time/Hours", ("hours", Of(time.Hours)), ("minutes", Of(time.Minutes))]
                : ui.Texts["Time/Minutes", ("minutes", Of(time.Minutes)), ("seconds", Of(time.Seconds))];

            string Of(int count) => isPadded ? $"{count:00}" : $"{count}";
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

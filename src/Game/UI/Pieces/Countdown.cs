using Dornapel.Game.Foundation;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>The time that is left until a moment of the game's calendar, in few letters.</summary>
public static class Countdown
{
    /// <summary>Often enough that no second is left out, and that a jump of the calendar shows at once.</summary>
    internal const double Tick = 0.25;

    /// <summary>With the second that is running: 02d 14h, 01h 24m, 04m 32s.</summary>
    public static string TimeLeft(TimeSpan left, TimerTextStringType form = TimerTextStringType.DIGITAL_TEXT_FORMAT) =>
        TimeSpan.FromSeconds(Math.Ceiling(left.TotalSeconds)).GetRemainingTimeString(form);

    extension(Ui ui)
    {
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

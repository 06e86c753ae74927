using Dornapel.Game.Foundation;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>The time that is left until a moment of the game's calendar, in few letters.</summary>
public static class Countdown
{
    /// <summary>Short enough to show every second, and to show a jump of the calendar at once.</summary>
    internal const double SecondsBetweenUpdates = 0.25;

    extension(Texts texts)
    {
        /// <summary>Translates the letters in a time such as 02d 14h, for example to 02j 14h.</summary>
        public Words OfTime(string time, char between = ' ') => Words.Join(time.Split(between).SelectMany((part, i) =>
        {
            var separator = i > 0 ? $"{between}" : "";
            var unit = "dhms".IndexOf(part.LastOrDefault(), StringComparison.Ordinal);
            return unit < 0 ? [separator + part] : new Words[] { separator + part[..^1], texts["Language/TimeUnits"].Line(unit) };
        }));
    }

    extension(Ui ui)
    {
        /// <summary>Rounds up to whole seconds, and returns a text such as 02d 14h, 01h 24m or 04m 32s.</summary>
        public Words TimeLeft(TimeSpan left, TimerTextStringType form = TimerTextStringType.DIGITAL_TEXT_FORMAT) =>
            ui.Texts.OfTime(TimeSpan.FromSeconds(Math.Ceiling(left.TotalSeconds)).GetRemainingTimeString(form));

        /// <summary>
        /// Returns the time that is left until an end, or <paramref name="over"/> once it has passed. The text is empty if the end never
        /// comes.
        /// </summary>
        public Words TimeLeft(EndTime end, TimerTextStringType form, Words over)
        {
            if (end.IsNever) return "";
            var left = end.LeftAt(ui.Game.Calendar.Now);
            return left > TimeSpan.Zero ? ui.TimeLeft(left, form) : over;
        }

        /// <summary>Calls <paramref name="show"/> now, and then four times a second for as long as the node lives.</summary>
        public void Follow(Node node, Action show)
        {
            ui.Stage.Clocks.Real.Run(Again(), node.Life);

            IEnumerable<Wait> Again()
            {
                while (true)
                {
                    show();
                    yield return Wait.Seconds(SecondsBetweenUpdates);
                }
            }
        }
    }
}

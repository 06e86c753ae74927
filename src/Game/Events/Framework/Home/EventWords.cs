using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Framework;

internal static class EventWords
{
    extension(Ui ui)
    {
        /// <summary>The message that an event is over, with the time until it returns, if it does.</summary>
        public Words Finished(Words name, TimeSpan? untilNext) => untilNext is { } left
            ? ui.Texts["Events/FinishedUntil", ("name", name), ("time", ui.TimeLeft(left))]
            : ui.Texts["Events/Finished", ("name", name)];
    }
}

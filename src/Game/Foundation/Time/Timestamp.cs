using Dornapel.Platform.Time;

namespace Dornapel.Game.Foundation;

/// <summary>The game's current time in whole seconds since the start of 1970.</summary>
public sealed partial class Timestamp(Vexo_ServerTimeCheckController calendar)
{
    public long GetServerTimeInSeconds => TimeUtils.DateTimeToSeconds(calendar.Now);
}

using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The period in which a match can be started, in the player's local time.</summary>
public sealed class FrozenQuestDatesParser(Ui ui, FrozenQuestEventTimeHandler times) : EventDateParser(ui, () =>
    times is { GetEventStartDateTime: { } start, GetEventEndDateTime: { } end } ? (start.ToLocalTime(), end.ToLocalTime()) : null);

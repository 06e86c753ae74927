using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>From when to when a match can be started, by the player's own clock.</summary>
public sealed class FrozenQuestDatesParser(Ui ui, FrozenQuestEventTimeHandler times) : EventDateParser(ui, () =>
    times is { GetEventStartDateTime: { } start, GetEventEndDateTime: { } end } ? (start.ToLocalTime(), end.ToLocalTime()) : null);

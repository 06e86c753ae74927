using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>Shows when the player can join the quest, in local time.</summary>
public sealed class FrozenQuestDatesParser(Ui ui, FrozenQuestEventTimeHandler times) : EventDateParser(ui, () =>
    times is { GetEventStartDateTime: { } start, GetEventEndDateTime: { } end } ? (start.ToLocalTime(), end.ToLocalTime()) : null);

using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Framework;

/// <summary>How an event appears to the player. Its title, picture and colour are in the calendar file.</summary>
/// <param name="Name">The name of the event's button for tests and testers, such as "Cook rush".</param>
/// <param name="Screen">Makes the screen that a press opens, after the checks for level, connection and sign-in. It may return null after
/// responding to the press in another way.</param>
public sealed record EventFace(string Name, Func<Popup?> Screen)
{
    public EventPlaces Places { get; init; } = EventPlaces.SideButton | EventPlaces.Card;

    /// <summary>Whether the side button prefers the right side of the screen.</summary>
    public bool PrefersRight { get; init; }

    /// <summary>A panel that opens once in each period: on coming home, or at the first press if that comes sooner.</summary>
    public Func<Popup?>? FirstTime { get; init; }

    /// <summary>While this returns true, <see cref="Screen"/> opens on coming home. Used for results.</summary>
    public Func<bool>? OpensByItself { get; init; }

    /// <summary>Whether the screen opens even when no level is left, because it offers more than winning levels.</summary>
    public bool IsOpenWithoutLevels { get; init; }

    /// <summary>
    /// The text key of the message for a player below the required level. The text can contain the event's title and that level.
    /// </summary>
    public string LockedText { get; init; } = "Events/Locked";

    /// <summary>Two to four pictures, each with a text key, for <see cref="Vexo_MyEventsInitializer.OpenHelp"/>.</summary>
    public IReadOnlyList<(string Picture, string Text)> Help { get; init; } = [];

    /// <summary>The values for the placeholders in <see cref="Help"/>, so that the texts stay true when figures are tuned.</summary>
    public (string Name, object Value)[] HelpValues { get; init; } = [];

    /// <summary>The picture of the event's own card. The default is the plain card.</summary>
    public string? Card { get; init; }

    /// <summary>The picture of the points that fly to the button. The default is the picture of what the event collects.</summary>
    public string? Token { get; init; }

    /// <summary>Where the points fly. The default is the event's button.</summary>
    public Func<Node?>? FlightTarget { get; init; }

    /// <summary>Whether the flying points grow and settle first, jump more sharply, and make the button pulse slowly.</summary>
    public bool FliesAsBadge { get; init; }

    /// <summary>The sounds of the flight, instead of the usual ones.</summary>
    public (string Appears, string Lands)? FlightSounds { get; init; }

    /// <summary>
    /// The result of the last round, for a player who hasn't seen it. It is shown even when no level is left for another round.
    /// </summary>
    public Func<Words?>? LastResult { get; init; }

    /// <summary>Called with the number of points once they have landed, even if their flight is skipped.</summary>
    public Action<int>? Landed { get; init; }

    /// <summary>The format of the event's countdowns.</summary>
    public TimerTextStringType TimerForm { get; init; } = TimerTextStringType.EVENT_TEXT_FORMAT;

    /// <summary>Changes the state of the button and the card, for example to add a count or a caption. Returning null hides both.</summary>
    public Func<SideButtonState, SideButtonState?> Button { get; init; } = state => state;
}

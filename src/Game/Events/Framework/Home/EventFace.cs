using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Framework;

/// <summary>What an event shows of itself. Its name, button and colour stand in the calendar's file.</summary>
/// <param name="Name">Of its button as a control, and of its testers' actions: "Cook rush".</param>
/// <param name="Screen">Makes what a press opens, once level, connection and sign-in are in order. Null: it has answered otherwise.</param>
public sealed record EventFace(string Name, Func<Popup?> Screen)
{
    public EventPlaces Places { get; init; } = EventPlaces.SideButton | EventPlaces.Card;

    /// <summary>Its side button stands on the right.</summary>
    public bool PrefersRight { get; init; }

    /// <summary>Opened by itself on coming home, once in each period, or by the first press if that comes sooner.</summary>
    public Func<Popup?>? FirstTime { get; init; }

    /// <summary>While this holds, a homecoming opens <see cref="Screen"/> by itself: for a result.</summary>
    public Func<bool>? OpensByItself { get; init; }

    /// <summary>Its screen opens also while no level is left: there is more to do on it than to win.</summary>
    public bool IsOpenWithoutLevels { get; init; }

    /// <summary>The key of what a press says while the player lacks the level. It is given the name and the level.</summary>
    public string LockedText { get; init; } = "Events/Locked";

    /// <summary>Two to four pictures, each with the key of its words, for <see cref="Vexo_MyEventsInitializer.OpenHelp"/>.</summary>
    public IReadOnlyList<(string Picture, string Text)> Help { get; init; } = [];

    /// <summary>What the words of <see cref="Help"/> fill in, so that they stay true when figures are tuned.</summary>
    public (string Name, object Value)[] HelpValues { get; init; } = [];

    /// <summary>A card of its own with its picture on it, in the place of the plain one.</summary>
    public string? Card { get; init; }

    /// <summary>The picture of the points that fly home. Without it, that of its bar.</summary>
    public string? Token { get; init; }

    /// <summary>Where they fly, if not to its button.</summary>
    public Func<Node?>? FlightTarget { get; init; }

    /// <inheritdoc cref="Trophy.FliesAsBadge"/>
    public bool FliesAsBadge { get; init; }

    /// <summary>Of their flight, in the place of the usual ones.</summary>
    public (string Appears, string Lands)? FlightSounds { get; init; }

    /// <summary>How its last round has ended, for who was not there: said also while no level is left for another.</summary>
    public Func<Words?>? LastResult { get; init; }

    /// <summary>So many have landed, or were skipped.</summary>
    public Action<int>? Landed { get; init; }

    /// <summary>How its countdowns are written.</summary>
    public TimerTextStringType TimerForm { get; init; } = TimerTextStringType.EVENT_TEXT_FORMAT;

    /// <summary>Changes what its button and card show while it is there: a count, a caption. Null hides them.</summary>
    public Func<SideButtonState, SideButtonState?> Button { get; init; } = state => state;
}

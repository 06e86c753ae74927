using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.DevTools.Driving;

/// <summary>A control that invites a press, and the words that stand on it.</summary>
public sealed record Offer(Control Control, IReadOnlyList<string> Words)
{
    /// <summary>What a person would call it. Figures and signs alone are no words: a name goes before them.</summary>
    public string Title => Control is Popup panel ? panel.ScreenName
        : Control.Name.Length > 0 && (!HasWords || Control is TextField) ? Control.Name
        : Words.Count > 0 ? string.Join(' ', Words)
        : Control.GetType().Name;

    /// <summary>Nothing says what it is.</summary>
    public bool IsNameless => Words.Count == 0 && Control is { Name: "" } and not Popup;

    // A single letter is a unit, as in "14m 52s".
    private bool HasWords => Words.Any(words => words.Zip(words.Skip(1)).Any(two => char.IsLetter(two.First) && char.IsLetter(two.Second)));

    /// <summary>By its name, by all its words, or by one of its labels; in any case, and with any kind of blank.</summary>
    public bool IsCalled(string words) => Words.Append(string.Join(' ', Words)).Append(Control.Name).Append(Title).Select(Typed)
        .Contains(Typed(words), StringComparer.OrdinalIgnoreCase);

    // Nobody types the no-break space that French has before a question mark.
    private static string Typed(string words) => words.Replace('\u00a0', ' ');
}

using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.DevTools.Driving;

/// <summary>A control that can be pressed, and the words on it.</summary>
public sealed record Offer(Control Control, IReadOnlyList<string> Words)
{
    /// <summary>The name that a player would give the control: usually the words on it.</summary>
    public string Title
    {
        get
        {
            if (Control is Popup panel) return panel.ScreenName;
            var prefersName = !HasWords || Control is TextField;
            if (prefersName && Control.Name.Length > 0) return Control.Name;
            return Words.Count > 0 ? string.Join(' ', Words) : Control.GetType().Name;
        }
    }

    /// <summary>Whether neither words nor a name tell what the control is.</summary>
    public bool IsNameless => Words.Count == 0 && Control is { Name: "" } and not Popup;

    // A single letter is a unit, as in "14m 52s", so a word needs two letters in a row.
    private bool HasWords =>
        Words.Any(label => label.Zip(label.Skip(1)).Any(pair => char.IsLetter(pair.First) && char.IsLetter(pair.Second)));

    /// <summary>Whether a player could call the control by these words. The case doesn't matter.</summary>
    public bool IsCalled(string words) => Words.Append(string.Join(' ', Words)).Append(Control.Name).Append(Title).Select(Typed)
        .Contains(Typed(words), StringComparer.OrdinalIgnoreCase);

    // French has a no-break space before a question mark, which nobody types.
    private static string Typed(string words) => words.Replace('\u00a0', ' ');
}

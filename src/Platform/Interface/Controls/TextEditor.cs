using System.Globalization;
using System.Text;

namespace Dornapel.Platform.Interface;

/// <summary>One line of text that is being edited. Letters are counted as a reader sees them, however many characters they take.</summary>
public sealed class TextEditor
{
    public string Text { get; private set; } = "";

    /// <summary>The position of the caret in <see cref="Text"/>.</summary>
    public int Caret { get; private set; }

    /// <summary>The other end of the selection. It equals the caret if nothing is selected.</summary>
    public int Anchor { get; private set; }

    /// <summary>The maximum number of letters that the player can write.</summary>
    public int Limit { get; init; } = 200;

    public (int From, int To) Selection => (Math.Min(Caret, Anchor), Math.Max(Caret, Anchor));

    public string Selected => Text[Selection.From..Selection.To];

    private readonly Stack<(string Text, int Caret, int Anchor)> past = [];
    private readonly Stack<(string Text, int Caret, int Anchor)> undone = [];

    /// <summary>The end of a word that is being typed, or null. The letters of such a word are undone together.</summary>
    private int? typingAt;

    /// <summary>
    /// Starts again with a new text. Undo can't bring the old one back. The limit applies only to the player, so a longer text stays whole.
    /// </summary>
    public void Set(string text)
    {
        Text = Clean(text);
        Caret = Text.Length;
        Anchor = Caret;
        past.Clear();
        undone.Clear();
        typingAt = null;
    }

    public void Undo() => Step(past, undone);

    public void Redo() => Step(undone, past);

    /// <summary>Replaces the selection with as much of the text as fits.</summary>
    public void Write(string text)
    {
        var before = Text[..Selection.From];
        var after = Text[Selection.To..];
        var clean = Clean(text);
        var written = FirstLetters(clean, Math.Max(0, Limit - LengthOf(before) - LengthOf(after)));
        var changed = before + written + after;
        var isOneLetter = LengthOf(clean) == 1;
        if (changed != Text)
        {
            var continuesWord = isOneLetter && typingAt == Caret && Caret == Anchor;
            if (!continuesWord) past.Push((Text, Caret, Anchor));
            undone.Clear();
            typingAt = isOneLetter && written != " " ? before.Length + written.Length : null;
        }
        Text = changed;
        Caret = before.Length + written.Length;
        Anchor = Caret;
    }

    /// <summary>Deletes the selection or, if there is none, everything between the caret and a position.</summary>
    public void Erase(int to)
    {
        var anchorBefore = Anchor;
        var stepsBefore = past.Count;
        if (Caret == Anchor) Anchor = to;
        Write("");
        var hasErased = past.Count > stepsBefore;
        if (!hasErased) return;

        // Undoing this selects the text only if it was selected before.
        var state = past.Pop();
        past.Push(state with { Anchor = anchorBefore });
    }

    public void MoveTo(int place, bool selects = false)
    {
        Caret = Math.Clamp(place, 0, Text.Length);
        if (!selects) Anchor = Caret;
    }

    public void SelectAll()
    {
        Anchor = 0;
        Caret = Text.Length;
    }

    /// <summary>Selects the word at the caret.</summary>
    public void SelectWord()
    {
        Anchor = Text[..Caret].LastIndexOf(' ') + 1;
        var end = Text.IndexOf(' ', Caret);
        Caret = end >= 0 ? end : Text.Length;
    }

    /// <summary>The position one letter, or one word, to the right of the caret.</summary>
    public int Right(bool byWord)
    {
        var place = Caret;
        if (!byWord) return place == Text.Length ? place : place + StringInfo.GetNextTextElementLength(Text, place);
        while (place < Text.Length && Text[place] != ' ') place++;
        while (place < Text.Length && Text[place] == ' ') place++;
        return place;
    }

    /// <summary>The position one letter, or one word, to the left of the caret.</summary>
    public int Left(bool byWord)
    {
        var place = Caret;
        if (!byWord) return Places().LastOrDefault(start => start < place);
        while (place > 0 && Text[place - 1] == ' ') place--;
        while (place > 0 && Text[place - 1] != ' ') place--;
        return place;
    }

    /// <summary>All possible positions of the caret.</summary>
    public IEnumerable<int> Places() => [.. StringInfo.ParseCombiningCharacters(Text), Text.Length];

    private void Step(Stack<(string, int, int)> from, Stack<(string, int, int)> to)
    {
        if (!from.TryPop(out var state)) return;
        to.Push((Text, Caret, Anchor));
        (Text, Caret, Anchor) = state;
        typingAt = null;
    }

    private static int LengthOf(string text) => new StringInfo(text).LengthInTextElements;

    private static string FirstLetters(string text, int count)
    {
        if (count == 0) return "";
        var letters = new StringInfo(text);
        return letters.LengthInTextElements <= count ? text : letters.SubstringByTextElements(0, count);
    }

    private static string Clean(string text)
    {
        var clean = new StringBuilder();
        foreach (var rune in text.ReplaceLineEndings(" ").EnumerateRunes())
        {
            // Half a surrogate pair arrives as a replacement character.
            if (rune == Rune.ReplacementChar) continue;
            if (rune.Value == '\t') clean.Append(' ');
            else if (!Rune.IsControl(rune)) clean.Append(rune.ToString());
        }
        return clean.ToString();
    }
}

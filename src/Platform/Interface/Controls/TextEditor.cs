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

    /// <summary>The end of a word that is being typed. Its letters are undone together.</summary>
    private int? typingAt;

    /// <summary>
    /// Starts again with a new text. Undo can't bring the old one back. The limit applies only to the player, so a longer text stays whole.
    /// </summary>
    public void Set(string text)
    {
        Text = Clean(text);
        Caret = Anchor = Text.Length;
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
        var letters = new StringInfo(Clean(text));
        var free = Math.Max(0, Limit - LengthOf(before) - LengthOf(after));
        var written = letters.LengthInTextElements <= free ? letters.String : free == 0 ? "" : letters.SubstringByTextElements(0, free);
        var changed = before + written + after;
        var isLetter = letters.LengthInTextElements == 1;
        if (changed != Text)
        {
            if (!isLetter || typingAt != Caret || Caret != Anchor) past.Push((Text, Caret, Anchor));
            undone.Clear();
            typingAt = isLetter && written != " " ? before.Length + written.Length : null;
        }
        Text = changed;
        Caret = Anchor = before.Length + written.Length;
    }

    /// <summary>Deletes the selection or, if there is none, everything between the caret and a position.</summary>
    public void Erase(int to)
    {
        var anchor = Anchor;
        var steps = past.Count;
        if (Caret == Anchor) Anchor = to;
        Write("");
        // Undoing this selects the text only if it was selected before.
        if (past.Count > steps) past.Push(past.Pop() with { Anchor = anchor });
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
        Caret = Text.IndexOf(' ', Caret) is >= 0 and var end ? end : Text.Length;
    }

    /// <summary>The position one letter, or one word, to the right of the caret.</summary>
    public int Right(bool word)
    {
        var place = Caret;
        if (!word) return place == Text.Length ? place : place + StringInfo.GetNextTextElementLength(Text, place);
        while (place < Text.Length && Text[place] != ' ') place++;
        while (place < Text.Length && Text[place] == ' ') place++;
        return place;
    }

    /// <summary>The position one letter, or one word, to the left of the caret.</summary>
    public int Left(bool word)
    {
        var place = Caret;
        if (!word) return Places().LastOrDefault(start => start < place);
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

    private static string Clean(string text)
    {
        var clean = new StringBuilder();
        foreach (var rune in text.ReplaceLineEndings(" ").EnumerateRunes())
        {
            // Half a surrogate pair arrives as a replacement character.
            if (rune == Rune.ReplacementChar) continue;
            if (Rune.IsControl(rune)) clean.Append(rune.Value == '\t' ? " " : "");
            else clean.Append(rune.ToString());
        }
        return clean.ToString();
    }
}

using System.Globalization;
using System.Text;

namespace Dornapel.Platform.Interface;

/// <summary>
/// One line of text while it is written. It counts and moves in letters as a reader sees them, however many codes they take.
/// </summary>
public sealed class TextEditor
{
    public string Text { get; private set; } = "";

    /// <summary>Where writing goes on, as a place in <see cref="Text"/>.</summary>
    public int Caret { get; private set; }

    /// <summary>The other end of what is selected; the caret itself when nothing is.</summary>
    public int Anchor { get; private set; }

    /// <summary>How many letters the player can write.</summary>
    public int Limit { get; init; } = 200;

    public (int From, int To) Selection => (Math.Min(Caret, Anchor), Math.Max(Caret, Anchor));

    public string Selected => Text[Selection.From..Selection.To];

    private readonly Stack<(string Text, int Caret, int Anchor)> past = [];
    private readonly Stack<(string Text, int Caret, int Anchor)> undone = [];

    /// <summary>Where a word that is being typed has got to: its letters are undone together.</summary>
    private int? typingAt;

    /// <summary>
    /// A new beginning: what stood there before can't be brought back. The limit is the player's, so a longer text stays whole.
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

    /// <summary>Puts text in the place of what is selected, as much as fits.</summary>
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

    /// <summary>Takes away what is selected, or else everything up to a place.</summary>
    public void Erase(int to)
    {
        var anchor = Anchor;
        var steps = past.Count;
        if (Caret == Anchor) Anchor = to;
        Write("");
        // What comes back is selected only if it was.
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

    /// <summary>The place one letter, or one word, to the right of the caret.</summary>
    public int Right(bool word)
    {
        var place = Caret;
        if (!word) return place == Text.Length ? place : place + StringInfo.GetNextTextElementLength(Text, place);
        while (place < Text.Length && Text[place] != ' ') place++;
        while (place < Text.Length && Text[place] == ' ') place++;
        return place;
    }

    /// <summary>The place one letter, or one word, to the left of the caret.</summary>
    public int Left(bool word)
    {
        var place = Caret;
        if (!word) return Places().LastOrDefault(start => start < place);
        while (place > 0 && Text[place - 1] == ' ') place--;
        while (place > 0 && Text[place - 1] != ' ') place--;
        return place;
    }

    /// <summary>Everywhere the caret can stand.</summary>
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
            // Half a surrogate pair arrives as a replacement mark.
            if (rune == Rune.ReplacementChar) continue;
            if (Rune.IsControl(rune)) clean.Append(rune.Value == '\t' ? " " : "");
            else clean.Append(rune.ToString());
        }
        return clean.ToString();
    }
}

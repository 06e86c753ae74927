/*
 * Sends pointers, key presses and typed text through an input router to a text field, and compares
 * the text that results. The test framework makes a new instance for every case, so a case starts
 * with an empty, focused field that holds at most eight letters. Keys are written as short signs,
 * which Parse turns into key presses. Places inside a field are turned into places on the surface
 * before a click is sent.
 */
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;

namespace Dornapel.Tests.Platform.Interface;

public sealed class TextFieldTests : IDisposable
{
    /// <summary>
    /// Three emoji held together by two joiners: eight chars in UTF-16, but one letter for the
    /// caret, for deleting and for the limit.
    /// </summary>
    private const string Family = "👨‍👩‍👧";

    /// <summary>
    /// The first half of a surrogate pair, which is no valid character by itself.
    /// </summary>
    private const string HalfAnEmoji = "\ud83d";

    private const int MaxLetters = 8;

    private readonly TestStage stage = new();
    private readonly InputRouter input;
    private readonly TextField field;

    public TextFieldTests()
    {
        input = new InputRouter(stage.Stage);
        field = stage.Root.Add(new TextField(stage.Stage, 600, limit: MaxLetters) { Place = new(500, 500) });
        input.Focus = field;
    }

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(2, "x pie")]
    [InlineData(3, "x")]
    public void A_double_click_selects_a_word_and_a_triple_click_everything(int clicks, string expected)
    {
        // The clicks land in "plum". Two select that word without the space after it, so typing x
        // gives "x pie"; three select the whole text, so only "x" is left.
        field.Text = "plum pie";
        for (var click = 0; click < clicks; click++)
        {
            // Some time passes between the clicks, but little enough for them to count as one
            // series.
            stage.Stage.Clocks.Advance(0.1);
            input.Take(new Pointer(PointerPhase.Down, field.ToSurface(new(60, 50))));
            input.Take(new Pointer(PointerPhase.Up, field.ToSurface(new(60, 50))));
        }
        input.Take(new TypedText("x"));
        Assert.Equal(expected, field.Text);
    }

    [Fact]
    public void A_click_with_shift_selects_from_the_caret()
    {
        field.Text = "plum pie";
        // Setting the text leaves the caret at its end, so this moves it between "pi" and "e". The
        // click then selects "plum pi", and the typed w replaces that, which leaves "we".
        input.Take(Parse("←"));
        // A click before the first letter.
        input.Take(new Pointer(PointerPhase.Down, field.ToSurface(new(20, 50)), Held: KeyModifiers.Shift));
        input.Take(new Pointer(PointerPhase.Up, field.ToSurface(new(20, 50))));
        input.Take(new TypedText("w"));
        Assert.Equal("we", field.Text);
    }

    [Fact]
    public void Typing_is_undone_word_by_word_back_to_the_text_set_by_the_game()
    {
        // Undoing first takes away "egg", then "n " with its space. The third undo finds nothing
        // more, because text set by the game is not a step that can be undone.
        field.Text = "a";
        foreach (var letter in "n egg") input.Take(new TypedText($"{letter}"));
        foreach (var expected in new[] { "an ", "a", "a" })
        {
            input.Take(Parse("^z"));
            Assert.Equal(expected, field.Text);
        }
    }

    [Theory]
    [InlineData("אב גד", "43210")]
    [InlineData("a אב ג b", "01543267")]
    [InlineData("א 12 ב!", "6542310")]
    public void Right_to_left_scripts_run_right_to_left(string text, string indexesFromTheLeft)
    {
        // Sorts the indexes of the letters by where they are drawn. In "א 12 ב!" the exclamation
        // mark (6) comes first from the left and the first letter (0) last, but the digits keep
        // their own order, 2 before 3.
        var indexes = Enumerable.Range(0, text.Length).OrderBy(MiddleOf);
        Assert.Equal(indexesFromTheLeft, string.Concat(indexes));

        float MiddleOf(int index)
        {
            // One letter must cover exactly one span, or Single throws. The middle is the same
            // whichever edge comes first.
            var (from, to) = stage.Stage.Lettering.SpansOf(text, index, index + 1, size: 50).Single();
            return (from + to) / 2;
        }
    }

    /// <summary>The keys are explained at <see cref="Parse"/>. The text is cut at <see cref="MaxLetters"/>.</summary>
    [Theory]
    [InlineData("a" + Family + "b", "← ⌫", "ab")]
    [InlineData("né", "⌫", "n")]
    [InlineData("two words", "^⌫", "two ")]
    [InlineData("sugar", "⇤ ⌦ ⌦", "gar")]
    [InlineData("sugar", "^a ^x ^v ^v", "sugarsug")]
    [InlineData("sugar", "⇧← ⇧← ^c → ^v", "sugarar")]
    [InlineData("sugar", "⇧← ⇧← ^x ⇤ ^v", "arsug")]
    [InlineData("sugar", "⌫ ⌫ ^z ^z ⌫", "suga")]
    [InlineData("sugar", "^a ^x ^v ^v ^z ^z ^z ^y ^y", "sugar")]
    [InlineData("sugar", "^z ^z ^y ⌫ ^y", "suga")]
    public void Keys_edit_the_text_and_treat_composed_letters_as_one(string typed, string keys, string expected)
    {
        // The text arrives as one piece, so a single undo removes it whole. In the last case the
        // second undo finds nothing, the redo brings "sugar" back, and the deletion then discards
        // what could be redone, so the final ^y changes nothing. Pasting "sugar" twice would give
        // ten letters and is cut to "sugarsug".
        input.Take(new TypedText(typed));
        foreach (var key in keys.Split(' ')) input.Take(Parse(key));
        Assert.Equal(expected, field.Text);
    }

    [Theory]
    [InlineData("123456789", "12345678")]
    [InlineData("1234567" + Family + Family, "1234567" + Family)]
    [InlineData("a\r\nb\tc\u0007", "a b c")]
    [InlineData("a" + HalfAnEmoji + "b", "ab")]
    public void Pasted_text_is_cleaned_and_cut(string pasted, string expected)
    {
        // A line break of two chars becomes one space, as does a tab, while the bell character and
        // the half emoji vanish. The limit counts composed letters: after seven digits one whole
        // family still fits, though that makes fifteen chars.
        input.TextHost.Clipboard = pasted;
        input.Take(Parse("^v"));
        Assert.Equal(expected, field.Text);
    }

    [Theory]
    [InlineData("⇤ ⌦", 8, "!trawberry tart")]
    [InlineData("⇤ ⇥", 190, "strawberry tart!")]
    [InlineData("⌫ ⌫ ⌫ ⌫ ⌫", 30, "straw!berry")]
    [InlineData("^← ← ← ← ← ⌫", 30, "straw!brry tart")]
    public void A_long_text_fills_its_field_and_the_caret_stays_in_sight(string keys, float clickAt, string expected)
    {
        // The higher limit lets the whole text in, and the small width forces the field to scroll.
        var narrow = stage.Root.Add(new TextField(stage.Stage, 200, limit: 40) { Place = new(500, 900) });
        input.Focus = narrow;
        input.Take(new TypedText("strawberry tart"));
        // After five deletions "strawberry" is left, and a click near the left edge lands behind
        // "straw", so the start is still scrolled out of sight. After Home the same edge shows the
        // first letter.
        foreach (var key in keys.Split(' ')) input.Take(Parse(key));
        // The place of the new letter shows which part of the text was visible at the click.
        input.Take(new Pointer(PointerPhase.Down, narrow.ToSurface(new(clickAt, 50))));
        input.Take(new Pointer(PointerPhase.Up, narrow.ToSurface(new(clickAt, 50))));
        input.Take(new TypedText("!"));
        Assert.Equal(expected, narrow.Text);
    }

    [Fact]
    public void A_selection_is_only_shown_while_the_field_has_the_focus()
    {
        field.Text = "sugar";
        // The constructor gave the field the focus, so it must be taken away before the picture
        // that serves as the measure.
        input.Focus = null;
        using var before = stage.Draw();
        input.Focus = field;
        input.Take(Parse("^a"));
        input.Focus = null;
        using var after = stage.Draw();
        Assert.Equal(before.Bytes, after.Bytes);
    }

    [Fact]
    public void A_keyboards_suggestion_is_not_yet_part_of_the_text()
    {
        var edits = new List<string>();
        field.Edited += edits.Add;
        input.Take(new TypedText("かn", IsComposing: true, Cursor: 2));
        Assert.Equal("", field.Text);
        // While a suggestion is open, this key must not count as an edit of the text; the list of
        // edits at the end would show it.
        input.Take(Parse("⌫"));
        // Text that is no longer being composed takes the place of the suggestion and is the only
        // edit reported.
        input.Take(new TypedText("缶"));
        Assert.Equal("缶", field.Text);
        input.Take(new TypedText("x", IsComposing: true, Cursor: 1));
        // Losing the focus drops the open "x" instead of adding it to the text.
        input.Focus = null;
        // The field can still be drawn after it has dropped the suggestion.
        using var picture = stage.Draw();
        Assert.Equal("缶", field.Text);
        Assert.Equal(["缶"], edits);
    }

    [Fact]
    public void A_suggestion_replaces_the_selected_text_even_if_it_is_cancelled()
    {
        var edits = new List<string>();
        field.Edited += edits.Add;
        // The list of edits is already filled by the event here, yet it holds a single entry at
        // the end: text set by the game is not reported.
        field.Text = "pie";
        input.Take(Parse("^a"));
        // An empty suggestion replaces nothing.
        input.Take(new TypedText("", IsComposing: true));
        Assert.Equal("pie", field.Text);

        input.Take(new TypedText("か", IsComposing: true, Cursor: 1));
        // Cancelling takes back the suggestion but not the deletion of "pie", which is reported
        // once, as an empty text.
        input.Take(new TypedText("", IsComposing: true));
        Assert.Equal("", field.Text);
        Assert.Equal([""], edits);
    }

    /// <summary>Reads a key such as "⇧←" or "^c", where ⇧ stands for Shift and ^ for Ctrl.</summary>
    private static KeyPress Parse(string key)
    {
        // The first character gives the modifier and the last the key. In "←" both are the same
        // character, which then counts only as the key. A letter is looked up by its name in Key,
        // so "^v" gives V with Control, and a sign without a match throws.
        var modifiers = key[0] switch { '^' => KeyModifiers.Control, '⇧' => KeyModifiers.Shift, _ => KeyModifiers.None };
        return new(
            key[^1] switch
            {
                '←' => Key.Left,
                '→' => Key.Right,
                '⇤' => Key.Home,
                '⇥' => Key.End,
                '⌫' => Key.Backspace,
                '⌦' => Key.Delete,
                var letter => Enum.Parse<Key>($"{letter}", ignoreCase: true),
            },
            modifiers);
    }
}

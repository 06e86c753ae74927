/*
 * Joins a TextEditor, which holds the text, caret, selection and undo steps, to a Line that draws
 * them and slides sideways when the text is too wide. Presses and keys that only move the caret
 * change the editor directly, while changes by the player go through Edit, which raises Edited if
 * the text really differs. Typed text arrives either finished or still being composed, and
 * composed text is drawn at the caret without entering Text. The line holds its own copy of what
 * it draws, so a change to the editor or the composition must be followed by Show.
 */
using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;
using SkiaSharp;

namespace Dornapel.Platform.Interface;

/// <summary>A field for one line of text.</summary>
public class TextField : Control
{
    private const double MaxDoubleClickSeconds = 0.4;

    /// <summary>Raised when the player has changed the text.</summary>
    public event Action<string>? Edited;

    /// <summary>Raised when the player has pressed Enter.</summary>
    public event Action<string>? Entered;

    public string Text
    {
        get => editor.Text;
        set
        {
            editor.Set(value);
            Show();
        }
    }

    protected Picture Ground { get; set => Set(ref field, value); }

    /// <summary>The window's keyboard and clipboard. Null until the field first gets the focus.</summary>
    internal TextHost? Host { get; set; }

    private readonly Lettering lettering;
    private readonly TextFieldLook look;
    private readonly TextEditor editor;
    private readonly Line line;
    private readonly Label hint;
    private string composition = "";
    /// <summary>
    /// Counted in UTF-16 characters from the start of the composition. It isn't reset when the
    /// composition ends, so Show limits it to the composition's length.
    /// </summary>
    private int compositionCaret;
    /// <summary>
    /// The last press, with the number of quick presses in a row at that place. PressMoves also
    /// reads the count.
    /// </summary>
    private (double Time, Vector2 Place, int Count) lastClick;

    /// <param name="hint">The text that is shown while the field is empty.</param>
    /// <param name="limit">The maximum number of letters.</param>
    public TextField(Stage stage, float width, Words? hint = null, int limit = 200, float height = 108, TextFieldLook? look = null)
    {
        lettering = stage.Lettering;
        look ??= new("ui/PanelInset", Ink.Cocoa);
        this.look = look;
        Ground = stage.Gallery[look.Ground];
        editor = new TextEditor { Limit = limit };
        Size = new(width, height);
        Corner = 30;
        TakesFocus = true;
        // Cuts off whatever part of the line Show has moved past the edges. With a width of 400
        // and an edge of 28, the area is 344 wide.
        var textArea = Add(
            new Node { Place = new(look.Edge, 0), Pivot = TopLeft, Size = new(width - 2 * look.Edge, height), HidesOverflow = true });
        line = textArea.Add(new Line(new Label(lettering, "", height * look.FontSizeShare) { Colour = look.Ink }, height));
        this.hint = textArea.Add(
            new Label(lettering, hint ?? "", height * look.FontSizeShare) { Colour = look.Ink, Opacity = 0.45f, Wraps = false });
        this.hint.Anchor = new(0, 0.5f);
        this.hint.Pivot = new(0, 0.5f);
    }

    internal void Take(TypedText text)
    {
        if (text.IsComposing)
        {
            // The first composed letters delete the selection, as finished letters would. Later
            // updates find nothing selected, so the deletion happens once and makes one undo step.
            var replacesSelection = text.Text != "" && editor.Selected.Length > 0;
            if (replacesSelection) Edit(() => editor.Write(""));
            composition = text.Text;
            // The cursor is counted in runes, but strings are indexed in UTF-16 characters. With a
            // cursor of 2 after an emoji of two characters and a plain letter, the sum is 3.
            var runesBeforeCaret = composition.EnumerateRunes().Take(text.Cursor);
            compositionCaret = runesBeforeCaret.Sum(rune => rune.Utf16SequenceLength);
            Show();
            return;
        }
        // Must be cleared before Edit, whose call to Show would otherwise draw the composition
        // next to the finished text.
        composition = "";
        Edit(() => editor.Write(text.Text));
    }

    protected internal override bool Drags(Touch touch) => touch.HasMovedAlong(vertical: false);

    protected internal override void PressBegins(Touch touch)
    {
        var selects = touch.Held == KeyModifiers.Shift;
        var pause = Clock.Now - lastClick.Time;
        var isSamePlace = !new Touch(lastClick.Place, touch.Place).HasMoved;
        // A press with Shift extends the selection, so it starts a new count instead of adding to
        // the old one. Two presses at the same clock time don't count as a repeat either.
        var isRepeat = !selects && isSamePlace && pause is > 0 and < MaxDoubleClickSeconds;
        lastClick = (Clock.Now, touch.Place, isRepeat ? lastClick.Count + 1 : 1);
        // The caret must move first, because SelectWord looks for spaces on both sides of it.
        editor.MoveTo(IndexAt(touch.Place), selects);
        if (lastClick.Count == 2) editor.SelectWord();
        if (lastClick.Count > 2) editor.SelectAll();
        Show();
    }

    protected internal override void PressMoves(Touch touch)
    {
        // After a double click, the word stays selected until the finger really moves.
        if (lastClick.Count < 2 || touch.HasMoved) MoveCaret(IndexAt(touch.Place), selects: true);
    }

    protected internal override bool Take(KeyPress key)
    {
        // False leaves the key unused, so that others can take it.
        if (!HasFocus || key.Key is Key.Escape or Key.Tab or Key.Up or Key.Down) return false;
        // While a text is being composed, the keys belong to the system's input method.
        if (composition.Length > 0) return true;
        var byWord = key.Modifiers.HasFlag(KeyModifiers.Control);
        var selects = key.Modifiers.HasFlag(KeyModifiers.Shift);
        switch (key.Key)
        {
            case Key.Enter when !key.IsRepeat: Entered?.Invoke(Text); break;
            // Must stand before the plain Left and Right cases. Without Shift, an arrow key goes
            // to an end of the selection instead of one letter on: with 2 to 5 selected, Left goes
            // to 2 and Right to 5.
            case Key.Left or Key.Right when !selects && editor.Selected.Length > 0:
                MoveCaret(key.Key == Key.Left ? editor.Selection.From : editor.Selection.To, selects);
                break;
            case Key.Left: MoveCaret(editor.Left(byWord), selects); break;
            case Key.Right: MoveCaret(editor.Right(byWord), selects); break;
            case Key.Home: MoveCaret(0, selects); break;
            case Key.End: MoveCaret(Text.Length, selects); break;
            // Erase uses the position to the left only if nothing is selected. Otherwise it
            // deletes just the selection.
            case Key.Backspace: Edit(() => editor.Erase(editor.Left(byWord))); break;
            case Key.Delete: Edit(() => editor.Erase(editor.Right(byWord))); break;
            case Key.A when key.IsShortcut(Key.A): editor.SelectAll(); break;
            case Key.C when key.IsShortcut(Key.C): Copy(); break;
            case Key.V when key.IsShortcut(Key.V): Edit(() => editor.Write(Host?.Clipboard ?? "")); break;
            case Key.Z when key.IsShortcut(Key.Z): Edit(editor.Undo); break;
            case Key.Z when key.Modifiers == (KeyModifiers.Control | KeyModifiers.Shift):
            case Key.Y when key.IsShortcut(Key.Y): Edit(editor.Redo); break;
            case Key.X when key.IsShortcut(Key.X):
                // Copies first, because the write removes the selection that Copy reads.
                Copy();
                Edit(() => editor.Write(""));
                break;
        }
        // After an Edit this is the second Show. It leaves the line where it is, because the caret
        // is already in sight.
        Show();
        // Letters arrive separately, as typed text. Their keys count as used, so that they trigger no shortcut.
        return true;
    }

    protected override void FocusChanged()
    {
        // Unfinished text is dropped, not written, when the focus goes.
        if (!HasFocus) composition = "";
        Show();
    }

    protected override void Paint(Painter painter)
    {
        base.Paint(painter);
        Panel.Draw(painter, Ground, Size);
    }

    /// <summary>Selects everything, so that typing replaces it.</summary>
    protected void SelectAll()
    {
        editor.SelectAll();
        Show();
    }

    /// <summary>Clears the selection, and shows a long text from its beginning.</summary>
    protected void MoveCaretToStart() => MoveCaret(0, selects: false);

    private void Copy()
    {
        if (Host is not null && editor.Selected.Length > 0) Host.Clipboard = editor.Selected;
    }

    private void MoveCaret(int place, bool selects)
    {
        editor.MoveTo(place, selects);
        Show();
    }

    private void Edit(Action edit)
    {
        // An edit can leave the text as it was, for example typing at the limit or Undo with no
        // steps left. Listeners are called last, when the field already shows the new text.
        var before = Text;
        edit();
        Show(isEdited: true);
        if (Text != before) Edited?.Invoke(Text);
    }

    private int IndexAt(Vector2 point)
    {
        // The line's own coordinates already allow for how far it has slid. Places offers only the
        // edges of whole letters, so a press can't put the caret inside one. It includes the end
        // of the text, so an empty text gives 0.
        var x = line.ToLocal(point).X;
        return editor.Places().MinBy(index => MathF.Abs(lettering.PlaceOf(Text, index, line.FontSize) - x));
    }

    /// <param name="isEdited">Whether to show some of the text before the caret, so that the player sees what Backspace deletes.</param>
    private void Show(bool isEdited = false)
    {
        var before = Text[..editor.Caret];
        var after = Text[editor.Caret..];
        hint.IsVisible = Text.Length + composition.Length == 0;
        line.Text = before + composition + after;
        // Without a composition the minimum is 0, and the caret stands right after the text before
        // it.
        line.Caret = lettering.PlaceOf(line.Text, before.Length + Math.Min(compositionCaret, composition.Length), line.FontSize);
        line.Selection = HasFocus ? [.. lettering.SpansOf(Text, editor.Selection.From, editor.Selection.To, line.FontSize)] : [];
        line.Composition = [.. lettering.SpansOf(line.Text, before.Length, before.Length + composition.Length, line.FontSize)];
        line.Blink(HasFocus);

        // The space for the caret is kept free so that a caret at the end of a long text isn't cut
        // off.
        var room = Width - 2 * look.Edge - Line.SpaceForCaret;
        var free = room - lettering.WidthOf(line.Text, line.FontSize);
        if (free >= 0)
        {
            // Adds the caret's space back, so that the text is centred in the whole area. In an
            // area 344 wide, a text of 100 leaves 239 free and starts at (239 + 5) / 2 = 122.
            line.X = look.IsCentred ? (free + Line.SpaceForCaret) / 2 : 0;
            return;
        }
        // Keeps the caret in sight. When the text gets shorter, more of its beginning comes into view.
        var minCaretPlace = isEdited ? room / 4 : 0;
        // Moves the line only as far as the caret needs. With room for 339 and a text of 500, a
        // caret at the end takes X from 0 to 339 - 500 = -161. The next clamp stops a gap from
        // opening at either end of the text.
        var withCaretInSight = Math.Clamp(line.X, minCaretPlace - line.Caret, room - line.Caret);
        line.X = Math.Clamp(withCaretInSight, free, 0);
    }

    /// <summary>The text with its caret and selection.</summary>
    private sealed class Line : Node
    {
        public const float SpaceForCaret = 5;
        private static readonly Colour Marked = Colour.Of("#ff77b088");

        public string Text { get => label.Text; set => label.Text = value; }

        public float FontSize => label.FontSize;

        public float Caret { get; set => Set(ref field, value); }

        public (float From, float To)[] Selection { get; set => Set(ref field, value); } = [];

        public (float From, float To)[] Composition { get; set => Set(ref field, value); } = [];

        private readonly Label label;
        private Motion? blinking;
        private bool isCaretShown;

        public Line(Label label, float height)
        {
            Pivot = TopLeft;
            Height = height;
            this.label = Add(label);
            label.Anchor = new(0, 0.5f);
            label.Pivot = new(0, 0.5f);
            label.Wraps = false;
        }

        /// <summary>Starts with a visible caret, so that the player can follow it while it moves.</summary>
        public void Blink(bool isOn)
        {
            // Show calls this each time, so the old loop must stop, or several would switch the
            // caret at once.
            blinking?.Stop();
            Set(ref isCaretShown, isOn);
            // In each round of one second, the caret is visible for the first 0.55 seconds.
            if (isOn && IsOnStage) blinking = Clock.Change(1, t => Set(ref isCaretShown, t < 0.55), AutoEase.Linear, Life).Loop();
        }

        protected override void Paint(Painter painter)
        {
            var canvas = painter.LocalCanvas();
            // The marks and the caret are 1.2 times the type size high, around the middle. With a
            // height of 108 and a type size of 50, they reach from 24 to 84.
            var top = Height / 2 - FontSize * 0.6f;
            var bottom = Height / 2 + FontSize * 0.6f;
            foreach (var (from, to) in Selection)
                canvas.DrawRect(new SKRect(from, top, to, bottom).Standardized, painter.FillPaint(Marked));
            foreach (var (from, to) in Composition)
                canvas.DrawRect(new SKRect(from, bottom - 6, to, bottom - 2).Standardized, painter.FillPaint(label.Colour));
            var caret = new SKRect(Caret, top, Caret + FontSize / 10, bottom);
            if (isCaretShown) canvas.DrawRoundRect(caret, 2, 2, painter.FillPaint(label.Colour));
        }
    }
}

using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A text field of a tool. It shows and sets a value that is stored elsewhere.</summary>
public sealed class BenchField : TextField
{
    public required Func<string> Read { get; init; }

    public required Action<string> Write { get; init; }

    /// <summary>Returns what is wrong with a text, or null if it is valid.</summary>
    public Func<string, Words?> FaultIn { get; set; } = _ => null;

    /// <summary>Whether the value is set on Enter or on leaving the field, instead of at every key.</summary>
    public bool SetsOnLeaving { get; init; }

    /// <summary>
    /// Whether only Enter sets the value, as for the number of the level to open. Leaving the field without Enter restores the old value.
    /// </summary>
    public bool NeedsEnter { get; set; }

    /// <summary>Raised when the value was set with Enter.</summary>
    public event Action? Confirmed;

    private readonly Bench bench;
    private readonly bool isFigure;
    private string textBeforeTyping = "";
    private bool isLeftByEnter;

    /// <summary>Identifies the current typing, so that all its steps can be undone as one.</summary>
    private object typingGesture = new();

    public BenchField(Bench bench, string name, float width, bool isFigure, string hint = "")
        : base(bench.Ui.Stage, width, hint, limit: isFigure ? 11 : 300, Bench.Target,
            new("editor/Field", BenchInk.Text) { Edge = isFigure ? 2 : 14, FontSizeShare = 0.52f, IsCentred = isFigure })
    {
        this.bench = bench;
        this.isFigure = isFigure;
        Name = name;
        Corner = 4;
        Edited += text =>
        {
            if (!SetsOnLeaving && FaultIn(text) is null) Set(text);
            Show();
        };
        Entered += _ =>
        {
            var isGood = FaultIn(Text) is null;
            // Leaving the field sets the value, or says what is wrong with it.
            isLeftByEnter = true;
            bench.Ui.Input.Focus = null;
            isLeftByEnter = false;
            if (isGood) bench.Do(() => Confirmed?.Invoke());
        };
    }

    /// <summary>Shows the current value, unless the user is typing.</summary>
    public void Show()
    {
        if (!HasFocus)
        {
            var value = Read();
            if (value != Text)
            {
                Text = value;
                MoveCaretToStart();
            }
        }
        var face = !HasFocus ? "Field"
            : Text == "" || FaultIn(Text) is null ? "FieldFocus"
            : "FieldFault";
        Ground = bench.Art(face);
    }

    protected override void FocusChanged()
    {
        base.FocusChanged();
        if (Life.HasEnded) return;
        if (HasFocus)
        {
            textBeforeTyping = Text;
            typingGesture = new();
            if (isFigure) SelectAll();
        }
        else LeaveTyping();
        // Setting the value may have removed the field.
        if (Life.HasEnded) return;
        if (!HasFocus) MoveCaretToStart();
        Show();
    }

    // A click selects the whole number, because numbers are replaced rather than edited.
    protected override void PressBegins(Touch touch)
    {
        if (isFigure) SelectAll();
        else base.PressBegins(touch);
    }

    protected override void PressMoves(Touch touch)
    {
        if (!isFigure) base.PressMoves(touch);
    }

    protected override bool Take(KeyPress key)
    {
        if (!HasFocus) return false;
        if (key.Key == Key.Escape)
        {
            Text = Read();
            bench.Ui.Input.Focus = null;
            return true;
        }

        // The keys that save, undo and run are meant for the tool. The field gives up the focus, and passes them on.
        var isRun = key.Key == Key.Enter && key.Modifiers != KeyModifiers.None;
        var isForTool = key.IsShortcut(Key.S) || key.IsShortcut(Key.Z) || isRun;
        if (!isForTool) return base.Take(key);
        bench.Ui.Input.Focus = null;
        return false;
    }

    private void LeaveTyping()
    {
        if (Text == textBeforeTyping) return;
        // The editor's board uses this time to ignore the click that left the field.
        if (NeedsEnter && !isLeftByEnter) bench.LeftWithoutEnterAt = Clock.Now;
        else if (FaultIn(Text) is { } fault)
        {
            bench.ShowToast(fault, ToastMessageType.Error);
            // The typing may have set a part of the text that was valid by itself. This brings back the old value.
            if (Read() != textBeforeTyping && FaultIn(textBeforeTyping) is null) Set(textBeforeTyping);
        }
        else if (SetsOnLeaving) Set(Text);
    }

    private void Set(string text) => bench.Do(() => Write(text), typingGesture);
}

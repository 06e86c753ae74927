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
    public bool Waits { get; init; }

    /// <summary>
    /// Whether only Enter sets the value, and leaving the field doesn't: for a value that replaces everything on the screen.
    /// </summary>
    public bool NeedsEnter { get; set; }

    /// <summary>Raised when the value was set with Enter.</summary>
    public event Action? Confirmed;

    private readonly Bench bench;
    private readonly bool isFigure;
    private string textBeforeTyping = "";
    private bool isEntered;
    private object typing = new();

    public BenchField(Bench bench, string name, float width, bool isFigure, string hint = "")
        : base(bench.Ui.Stage, width, hint, isFigure ? 11 : 300, Bench.Target,
            new("editor/Field", BenchInk.Text) { Edge = isFigure ? 2 : 14, Letters = 0.52f, IsCentred = isFigure })
    {
        this.bench = bench;
        this.isFigure = isFigure;
        Name = name;
        Corner = 4;
        Edited += text =>
        {
            if (!Waits && FaultIn(text) is null) Set(text);
            Show();
        };
        Entered += _ =>
        {
            var isGood = FaultIn(Text) is null;
            isEntered = true;
            bench.Ui.Input.Focus = null;
            isEntered = false;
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
            typing = new();
            if (isFigure) SelectAll();
        }
        else LeaveTyping();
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

        // The shortcuts for saving, undoing and running work while the field has the focus.
        var isRun = key.Key == Key.Enter && key.Modifiers != KeyModifiers.None;
        var isForTool = key.IsShortcut(Key.S) || key.IsShortcut(Key.Z) || isRun;
        if (!isForTool) return base.Take(key);
        bench.Ui.Input.Focus = null;
        return false;
    }

    private void LeaveTyping()
    {
        if (Text == textBeforeTyping) return;
        if (NeedsEnter && !isEntered) bench.LeftWithoutEnterAt = Clock.Now;
        else if (FaultIn(Text) is { } fault)
        {
            bench.ShowToast(fault, ToastMessageType.Error);
            // A shorter text may have been valid, and was set during the typing.
            if (Read() != textBeforeTyping && FaultIn(textBeforeTyping) is null) Set(textBeforeTyping);
        }
        else if (Waits) Set(Text);
    }

    private void Set(string text) => bench.Do(() => Write(text), typing);
}

using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A field of a tool. It shows a value that lives elsewhere, and sets it.</summary>
public sealed class BenchField : TextField
{
    public required Func<string> Read { get; init; }

    public required Action<string> Write { get; init; }

    /// <summary>What is wrong with a text; null: nothing.</summary>
    public Func<string, Words?> Refuse { get; set; } = _ => null;

    /// <summary>It acts on Enter or when it is left, and not at every letter.</summary>
    public bool Waits { get; init; }

    /// <summary>Leaving it changes nothing either: what it sets would take all that is seen away.</summary>
    public bool NeedsEnter { get; set; }

    /// <summary>Enter was pressed, and the value is set.</summary>
    public event Action? Confirmed;

    private readonly Bench bench;
    private readonly bool isFigure;
    private string before = "";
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
            if (!Waits && Refuse(text) is null) Set(text);
            Show();
        };
        Entered += _ =>
        {
            var isGood = Refuse(Text) is null;
            isEntered = true;
            bench.Ui.Input.Focus = null;
            isEntered = false;
            if (isGood) bench.Do(() => Confirmed?.Invoke());
        };
    }

    /// <summary>What is being typed stays as it is.</summary>
    public void Show()
    {
        if (!HasFocus && Read() is var value && value != Text)
        {
            Text = value;
            Rest();
        }
        Ground = bench.Art(!HasFocus ? "Field" : Text == "" || Refuse(Text) is null ? "FieldFocus" : "FieldFault");
    }

    protected override void FocusChanged()
    {
        base.FocusChanged();
        if (Life.HasEnded) return;
        if (HasFocus)
        {
            before = Text;
            typing = new();
            if (isFigure) SelectAll();
        }
        else if (NeedsEnter && !isEntered && Text != before) bench.GaveUpAt = Clock.Now;
        else if (Text != before && Refuse(Text) is { } sentence)
        {
            bench.ShowToast(sentence, ToastMessageType.Error);
            if (Read() != before && Refuse(before) is null) Set(before);
        }
        else if (Waits && Text != before)
        {
            Set(Text);
        }
        if (Life.HasEnded) return;
        if (!HasFocus) Rest();
        Show();
    }

    // A figure is typed anew rather than mended.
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

        // Saving, undoing and running are the tool's own, wherever the keys are.
        if (!key.IsShortcut(Key.S) && !key.IsShortcut(Key.Z) && key is not { Key: Key.Enter, Modifiers: not KeyModifiers.None })
            return base.Take(key);
        bench.Ui.Input.Focus = null;
        return false;
    }

    private void Set(string text) => bench.Do(() => Write(text), typing);
}

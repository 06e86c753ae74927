using Dornapel.Platform.Art;
using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Interface;

/// <summary>Sinks under the finger, and acts when the finger goes up on it: once a press, and not if it has slid off.</summary>
public class Button : Control
{
    /// <summary>The lower edge that shows how thick a button is. What stands on the button is centred above it.</summary>
    private const float Lip = 8;
    private const float Depth = 4;
    private const double SinkTime = 0.05;

    public event Action? Pressed;

    /// <summary>A finger has come down on it; it may yet slide off.</summary>
    public event Action? Touched;

    /// <summary>Who hears a press, by class and method.</summary>
    public IEnumerable<string> Listeners =>
        Pressed?.GetInvocationList().Select(ear => $"{ear.Method.DeclaringType?.Name}.{ear.Method.Name}") ?? [];

    /// <summary>So many seconds long it does nothing after it has acted: for what must not happen twice by a double click.</summary>
    public double Rest { get; init; }

    /// <summary>What most players want here: Enter presses it while the player has not gone elsewhere by keyboard.</summary>
    public bool IsMain { get; set; }

    public Picture Face { get; set => Set(ref field, value); }

    /// <summary>What stands on the button and sinks with it. Its (0, 0) is the middle.</summary>
    public Node Content { get; }

    private Motion? motion;
    private float sink;
    private float goal;
    private bool isPressed;
    private double restsUntil = double.NegativeInfinity;

    public Button(Picture face)
    {
        Face = face;
        Size = new(face.Body.Width, face.Body.Height);
        Corner = 1000;
        TakesFocus = true;
        Sound = "ButtonClick";
        Content = Add(new Node { Anchor = new(0.5f), Y = -Lip / 2 });
    }

    /// <summary>Does what a press does.</summary>
    public void Press()
    {
        if (!IsEnabled || Clock.Now < restsUntil) return;
        restsUntil = Clock.Now + Rest;
        Pressed?.Invoke();
    }

    protected internal override void PressBegins(Touch touch)
    {
        isPressed = true;
        ShowPress(true);
        Touched?.Invoke();
    }

    protected internal override void PressMoves(Touch touch)
    {
        if (isPressed) ShowPress(Covers(touch.Place));
    }

    protected internal override void PressEnds(Touch touch)
    {
        var acts = isPressed && Covers(touch.Place);
        PressBreaks();
        if (acts) Press();
    }

    protected internal override void PressBreaks()
    {
        isPressed = false;
        ShowPress(false);
    }

    protected internal override bool Take(KeyPress key)
    {
        if (key.Key is not (Key.Enter or Key.Space) || !(HasFocus || IsMain)) return false;
        if (key.IsRepeat) return true;
        ShowPress(true);
        Clock.After(SinkTime, PressBreaks, Life);
        Press();
        return true;
    }

    protected override void Paint(Painter painter)
    {
        base.Paint(painter);
        PaintFace(painter);
    }

    private protected virtual void PaintFace(Painter painter) => Panel.Draw(painter, Face, Size, sink);

    private protected virtual void ShowPress(bool isDown) => SinkTo(isDown ? Depth : 0);

    private void SinkTo(float depth)
    {
        if (goal == depth) return;
        goal = depth;
        motion?.Stop();
        var from = sink;
        if (!IsOnStage) Show(depth);
        else if (depth > 0) motion = Clock.Change(SinkTime, t => Show(float.Lerp(from, depth, (float)t)), life: Life);
        else motion = Clock.Change(0.2, t => Show(float.Lerp(from, depth, (float)t)), AutoEase.BackOut, Life);
    }

    private void Show(float depth)
    {
        Set(ref sink, depth);
        Content.Y = depth - Lip / 2;
    }
}

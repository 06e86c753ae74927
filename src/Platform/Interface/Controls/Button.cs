using Dornapel.Platform.Art;
using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Interface;

/// <summary>
/// A button that sinks under the finger, and acts once when the finger goes up on it. It does nothing if the finger slides off.
/// </summary>
public class Button : Control
{
    /// <summary>The height of the lower edge, which shows how thick the button is. The content is centred above it.</summary>
    private const float Lip = 8;
    private const float PressedDepth = 4;
    private const double SinkTime = 0.05;
    private const double RiseTime = 0.2;

    public event Action? Pressed;

    /// <summary>Raised when a finger comes down on the button. It may still slide off.</summary>
    public event Action? Touched;

    /// <summary>The listeners to <see cref="Pressed"/>, by class and method.</summary>
    public IEnumerable<string> Listeners =>
        Pressed?.GetInvocationList().Select(listener => $"{listener.Method.DeclaringType?.Name}.{listener.Method.Name}") ?? [];

    /// <summary>
    /// The time in seconds for which the button ignores presses after it has acted, so that a double click acts only once.
    /// </summary>
    public double RestSeconds { get; init; }

    /// <summary>
    /// Whether most players want this button. Enter and Space then press it, unless the player has moved the focus elsewhere.
    /// </summary>
    public bool IsMain { get; set; }

    public Picture Face { get; set => Set(ref field, value); }

    /// <summary>The node for everything on the button. It sinks with the button, and its (0, 0) is the middle.</summary>
    public Node Content { get; }

    private Motion? motion;
    private float depth;
    private float goalDepth;
    private bool isPressed;
    private double restsUntil = double.NegativeInfinity;

    public Button(Picture face)
    {
        Face = face;
        Size = new(face.Body.Width, face.Body.Height);
        Corner = RoundEnds;
        TakesFocus = true;
        Sound = "ButtonClick";
        Content = Add(new Node { Anchor = new(0.5f), Y = -Lip / 2 });
    }

    /// <summary>Does the same as a press by the player.</summary>
    public void Press()
    {
        if (!IsEnabled || Clock.Now < restsUntil) return;
        restsUntil = Clock.Now + RestSeconds;
        Pressed?.Invoke();
    }

    protected internal override void PressBegins(Touch touch)
    {
        isPressed = true;
        ShowPress(isDown: true);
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
        ShowPress(isDown: false);
    }

    protected internal override bool Take(KeyPress key)
    {
        var isPress = key.Key is Key.Enter or Key.Space;
        if (!isPress || (!HasFocus && !IsMain)) return false;
        if (key.IsRepeat) return true;
        ShowPress(isDown: true);
        // The window doesn't tell when a key goes up, so the button rises by itself.
        Clock.After(SinkTime, PressBreaks, Life);
        Press();
        return true;
    }

    protected override void Paint(Painter painter)
    {
        base.Paint(painter);
        PaintFace(painter);
    }

    private protected virtual void PaintFace(Painter painter) => Panel.Draw(painter, Face, Size, depth);

    private protected virtual void ShowPress(bool isDown) => SinkTo(isDown ? PressedDepth : 0);

    private void SinkTo(float goal)
    {
        if (goalDepth == goal) return;
        goalDepth = goal;
        motion?.Stop();
        var from = depth;
        if (!IsOnStage) Show(goal);
        else if (goal > 0) motion = Clock.Change(SinkTime, t => Show(float.Lerp(from, goal, (float)t)), life: Life);
        else motion = Clock.Change(RiseTime, t => Show(float.Lerp(from, goal, (float)t)), AutoEase.BackOut, Life);
    }

    private void Show(float newDepth)
    {
        Set(ref depth, newDepth);
        Content.Y = newDepth - Lip / 2;
    }
}

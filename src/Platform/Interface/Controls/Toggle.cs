/*
 * Lays an "on" picture over an "off" picture and shows the state by cross-fading their opacity. A
 * release on the control, Enter and Space all lead to Switch, which flips IsOn and then raises
 * Switched; setting IsOn directly changes only the state and the pictures. The press handlers
 * share isPressed, so a release counts only after a press that wasn't broken off.
 */
using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>A switch that is on or off.</summary>
public class Toggle : Control
{
    public event Action<bool>? Switched;

    /// <summary>Setting this shows the new state. Only a change by the player raises <see cref="Switched"/>.</summary>
    public bool IsOn
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsOnStage)
            {
                on.FadeTo(value ? 1 : 0, 0.12);
                off.FadeTo(value ? 0 : 1, 0.12);
            }
            else
            {
                on.Opacity = value ? 1 : 0;
                off.Opacity = value ? 0 : 1;
            }
        }
    }

    private readonly Panel off;
    private readonly Panel on;
    private bool isPressed;

    public Toggle(Stage stage)
    {
        off = Add(new Panel(stage.Gallery["ui/ToggleOff"]) { Pivot = TopLeft });
        // Opacity 0 matches the initial IsOn of false. The setter returns early on an equal value,
        // so it wouldn't correct a mismatch.
        on = Add(new Panel(stage.Gallery["ui/ToggleOn"]) { Pivot = TopLeft, Opacity = 0 });
        Size = off.Size;
        Corner = RoundEnds;
        TakesFocus = true;
        Sound = "ButtonClick";
    }

    /// <summary>Does the same as a press by the player.</summary>
    public void Switch()
    {
        if (!IsEnabled) return;
        IsOn = !IsOn;
        Switched?.Invoke(IsOn);
    }

    protected internal override void PressBegins(Touch touch) => isPressed = true;

    protected internal override void PressEnds(Touch touch)
    {
        if (isPressed && Covers(touch.Place)) Switch();
        isPressed = false;
    }

    protected internal override void PressBreaks() => isPressed = false;

    protected internal override bool Take(KeyPress key)
    {
        if (!HasFocus || key.Key is not (Key.Enter or Key.Space)) return false;
        // A held key is still used up, but its repeats don't flip the switch back and forth.
        if (!key.IsRepeat) Switch();
        return true;
    }

    protected override void EnabledChanged() => Opacity = IsEnabled ? 1 : 0.5f;
}

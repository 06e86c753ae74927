namespace Dornapel.Platform.Input;

/// <summary>Receives the player's input. All input arrives before the clocks advance to the frame that shows its effect.</summary>
public interface IInputTarget
{
    void Take(Pointer pointer);

    void Take(Wheel wheel);

    void Take(KeyPress key);

    void Take(TypedText text);

    /// <summary>The player has switched to another window: release everything that is held.</summary>
    void WindowLostFocus();
}

namespace Dornapel.Platform.Input;

/// <summary>
/// Whoever answers to the player's hands. Everything arrives before the clocks advance to the frame that shows the answer.
/// </summary>
public interface IInputTarget
{
    void Take(Pointer pointer);

    void Take(Wheel wheel);

    void Take(KeyPress key);

    void Take(TypedText text);

    /// <summary>The player went to another window: let go of everything that is held.</summary>
    void LoseFocus();
}

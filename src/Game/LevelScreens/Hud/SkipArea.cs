/*
 * Covers the whole stage and passes a press, or Enter, Space or Escape, on to SkipEnding. It
 * removes itself at the next step change, whichever step that is, so it must be created after the
 * step it is meant to cover has begun.
 */
using Dornapel.Game.Play;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Lies over the end of a level: a press anywhere goes on.</summary>
internal sealed class SkipArea : Control
{
    private readonly Match3GameplayStateManager state;

    public SkipArea(Match3GameplayStateManager state)
    {
        this.state = state;
        (Name, Size, Pivot, Sound) = ("Skip", new(Stage.Width, Stage.Height), default, "ButtonClick");
        state.StepChanged += End;
        Life.AtEnd(() => state.StepChanged -= End);
    }

    protected override void PressBegins(Touch touch) => state.SkipEnding();

    protected override bool Take(KeyPress key)
    {
        if (key.Key is not (Key.Enter or Key.Space or Key.Escape)) return false;
        state.SkipEnding();
        return true;
    }

    private void End(PlayStep step) => Remove();
}

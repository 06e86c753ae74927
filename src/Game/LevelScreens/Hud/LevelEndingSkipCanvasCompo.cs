using Dornapel.Game.Play;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Covers the screen at the end of a level. A press anywhere skips the ending, and during the bonus a button says so.</summary>
internal sealed class LevelEndingSkipCanvasCompo : Control
{
    private const double HideTime = 0.25;

    private readonly TextButton? button;
    private readonly Match3GameplayStateManager state;

    public LevelEndingSkipCanvasCompo(Stage stage, Match3GameplayStateManager state)
    {
        this.state = state;
        Clock = stage.Clocks.Game;
        Name = "Skip";
        Size = new(Stage.Width, Stage.Height);
        Pivot = TopLeft;
        Sound = "ButtonClick";
        state.StepChanged += End;
        Life.AtEnd(() => state.StepChanged -= End);
        if (state is not { Step: PlayStep.Bonus, CanSkipEnding: true }) return;
        button = Add(new TextButton(stage, Tint.Blue, stage.Texts["Button/Skip"], 420) { Place = new(Stage.Width / 2, 1708), Opacity = 0 });
        button.Pressed += OnButtonClick;
        AnimateShow();
    }

    private void OnButtonClick() => state.SkipEnding();

    /// <summary>The button is fully visible at the moment at which it starts to work.</summary>
    private void AnimateShow() => button?.FadeIn(Match3GameplayStateManager.SkipDelay);

    private void AnimateHide(Action then) => FadeOut(HideTime).Then(then);

    protected override void PressBegins(Touch touch) => OnButtonClick();

    protected override bool Take(KeyPress key)
    {
        if (key.Key is not (Key.Enter or Key.Space or Key.Escape)) return false;
        state.SkipEnding();
        return true;
    }

    private void End(PlayStep step)
    {
        state.StepChanged -= End;
        if (button is null) Remove();
        else AnimateHide(Remove);
    }
}

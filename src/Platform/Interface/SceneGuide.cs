using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>
/// Guides a person through a small scene. The bottom of the window shows what F1 does next, and which expectations have failed.
/// </summary>
public sealed class SceneGuide : Control
{
    private readonly SmallScene scene;
    private readonly Heading text;
    private int stepsDone;

    public SceneGuide(Stage stage, SmallScene scene)
    {
        this.scene = scene;
        // In front of everything.
        Order = int.MaxValue;
        text = Add(new Heading(stage.Lettering, "", 40, Colour.Of("#2a0a30")) { Room = new(1000, 0) });
        text.Place = new(stage.Size.X / 2, stage.Size.Y - 50);
        Show();
    }

    protected internal override bool Take(KeyPress key)
    {
        if (key.Key != Key.F1 || stepsDone == scene.Steps.Count) return false;
        var step = scene.Steps[stepsDone];
        stepsDone++;
        step.Run();
        Show();
        // The step's expectations may take this time to be met.
        Clock.After(SmallScene.StepTime, Show, Life);
        return true;
    }

    private void Show()
    {
        var next = stepsDone < scene.Steps.Count ? $"F1: {scene.Steps[stepsDone].Name}" : "That was all.";
        text.Text = string.Join('\n', [.. scene.Failures(stepsDone).Select(failure => $"Not so: {failure}"), next]);
    }
}

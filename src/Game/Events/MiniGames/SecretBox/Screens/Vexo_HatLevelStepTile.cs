using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>One step on the bar. The further on, the finer its tile.</summary>
public sealed class Vexo_HatLevelStepTile : Sprite
{
    private readonly Ui ui;
    private readonly int label;
    private Sprite circle;
    private bool isCollected;

    public Vexo_HatLevelStepTile(Ui ui, int label)
        : base(ui.Art[$"minigames/SecretTile{(label >= 30 ? 6 : Math.Min((label - 1) / 5, 4) + 1)}"])
    {
        (this.ui, this.label) = (ui, label);
        circle = Circle("minigames/SecretStep", ui.Text($"{label}", 36));
    }

    public void StepCollected(bool isShown)
    {
        if (isCollected) return;
        circle.Remove();
        (isCollected, circle) = (true, Circle("minigames/SecretStepDone", ui.Heading($"{label}", 36, Theme.Green)));
        if (isShown) circle.Pop();
    }

    private Sprite Circle(string picture, Label number)
    {
        var disc = this.Put(ui.Picture(picture, 76), 52, 56);
        disc.Put(number, 38, 37);
        return disc;
    }
}

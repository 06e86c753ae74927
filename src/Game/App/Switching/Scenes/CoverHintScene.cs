/*
 * Shows the logo cover with one hint, then offers a step for each further hint. The null entry
 * shows the cover without a board.
 */
namespace Dornapel.Game.App.Scenes;

public sealed class CoverHintScene : AppScene
{
    protected override void Build()
    {
        Show(LoadingHint.BombPlusRocket);

        LoadingHint?[] hints = [LoadingHint.SingleBomb, LoadingHint.Spiral, LoadingHint.DoubleBomb, LoadingHint.DoubleRocket, null];
        foreach (var hint in hints)
            Step($"show {hint?.Name ?? "no hint"}", () => Show(hint));
    }

    private void Show(LoadingHint? hint) => Ui.CoverLayer.Add(new LogoCover(Ui, hint is null ? null : new(Ui, App.Bursts, hint)));
}

/*
 * Puts two try-again views side by side, for levels started without and with an unlimited life.
 */
using Dornapel.Platform.Interface;

namespace Dornapel.Game.UI.Scenes;

public sealed class TryAgainScene : UiScene
{
    protected override void Build() =>
        Add(new Row(
            Gap.Huge,
            new TryAgainViewController(Ui, startedLevelWithUnlimitedLife: false),
            new TryAgainViewController(Ui, startedLevelWithUnlimitedLife: true)), 540, 960);
}

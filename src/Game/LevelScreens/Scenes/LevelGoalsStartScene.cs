/*
 * Opens the panel of goals and checks that it goes away within 1.4 seconds, without a click.
 */
using Dornapel.Game.Board;
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class LevelGoalsStartScene : UiScene
{
    protected override void Build()
    {
        var panel = new LevelGoalsStartPanel(Ui, [new(Match3TargetItemEnum.RedColor, 18), new(Match3TargetItemEnum.SimpleBox, 12)]);
        Ui.Open(panel);

        Step("wait", () => AdvanceTime(1.4));
        Expect("it has left by itself", () => panel.Parent is null);
    }
}

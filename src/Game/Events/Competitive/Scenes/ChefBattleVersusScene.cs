/*
 * Opens the introduction of a duel that Fight has already started, and checks that one click on
 * the panel ends it.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ChefBattleVersusScene : RivalScene
{
    protected override void Build()
    {
        var battle = Fight(timeShare: 0.4, points: 4);
        var panel = Ui.Open(new Vexo_ChefBattle_GamePlayStartPanel(battle, battle.Event.Controller.Duel!));
        Step("speed up the introduction", () => Click(panel));
        Expect("the introduction is over", () => !panel.IsOpen);
    }
}

using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ChefBattleVersusScene : RivalScene
{
    protected override void Build()
    {
        var battle = Fight(0.4, 4);
        var panel = Ui.Open(new Vexo_ChefBattle_GamePlayStartPanel(battle, battle.Event.Controller.Duel!));
        Step("hurry it", () => Click(panel));
        Expect("it is over", () => !panel.IsOpen);
    }
}

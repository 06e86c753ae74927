using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ChefBattleScene : RivalScene
{
    protected override void Build()
    {
        Open<BattleArena>(Fight(0.41, 4).Shown);
        Step("let the time run out", () => Game.Calendar.Jump(TimeSpan.FromHours(1)));
        Expect("the result takes over", () => Ui.Panels is [Vexo_ChefBattle_WinPopup { PlayButton.Text: "Play Again" }]);
    }
}

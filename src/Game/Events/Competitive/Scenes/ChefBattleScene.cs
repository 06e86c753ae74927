/*
 * Opens a running duel, lets it end and checks that 4 points lose.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ChefBattleScene : RivalScene
{
    protected override void Build()
    {
        var battle = Fight(timeShare: 0.41, points: 4);
        Open<BattleArena>(battle.Shown);
        // Fight has used up 0.41 of the time, so this brings the total to 1.01, just past the end.
        const double remainingShare = 0.6;
        Step("let the time run out", () =>
            Game.Calendar.Jump(TimeSpan.FromMinutes(battle.Event.Controller.Data.PlayBackTimerTime * remainingShare)));
        Expect("the player has lost, and may play again", () => Ui.Panels is [Vexo_ChefBattle_WinPopup { PlayButton.Text: "Play again" }]);
    }
}

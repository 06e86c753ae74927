/*
 * Claims a welcome gift of 15 minutes, and checks that the callback ran and the minutes arrived.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy.Scenes;

public sealed class WelcomeLivesScene : UiScene
{
    protected override void Build()
    {
        var isOver = false;
        var view = InfLifeRewardAnimationView.PlayWelcomeRewardAnimation(Ui, minutes: 15, () => isOver = true);
        AdvanceTime(1);

        Step("claim", () => Click(view.ClaimButton));
        Step("let it land", () => AdvanceTime(2));
        // The scene has let time pass, so slightly less than 15 minutes may be left.
        Expect("the player has the minutes that were shown", () => isOver && Game.HeartRefillTimer.Left.TotalMinutes is > 14 and <= 15);
    }
}

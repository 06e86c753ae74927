using Dornapel.Game.UI;

namespace Dornapel.Game.Economy.Scenes;

public sealed class WelcomeLivesScene : UiScene
{
    protected override void Build()
    {
        var isOver = false;
        var view = InfLifeRewardAnimationView.PlayWelcomeRewardAnimation(Ui, 15, () => isOver = true);
        PassTime(1);

        Step("claim", () => Click(view.ClaimButton));
        Step("let it land", () => PassTime(2));
        Expect("the minutes that were shown are the player's", () => isOver && Game.HeartRefillTimer.Left.TotalMinutes is > 14 and <= 15);
    }
}

using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

public sealed class BoosterRushCartScene : UiScene
{
    protected override void Build()
    {
        var cart = Ui.SceneLayer.Add(new Vexo_BoosterRushBoosterAnimation(Ui));
        cart.PlayBoosterGiveAnimation(3);

        Step("let it pass", () => PassTime(5));
        Expect("nothing is left of it", () => cart.Children.Count == 0);
    }
}

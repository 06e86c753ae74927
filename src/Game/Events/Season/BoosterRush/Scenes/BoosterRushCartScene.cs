/*
 * Plays the cart for step 3, lets time run on, and expects the cart node to have no children left.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

public sealed class BoosterRushCartScene : UiScene
{
    protected override void Build()
    {
        var cart = Ui.SceneLayer.Add(new Vexo_BoosterRushBoosterAnimation(Ui));
        cart.PlayBoosterGiveAnimation(step: 3);

        Step("let the cart roll on", () => AdvanceTime(5));
        Expect("the cart is gone", () => cart.Children.Count == 0);
    }
}

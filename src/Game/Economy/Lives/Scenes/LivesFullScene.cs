/*
 * Checks that the panel opened on full lives stays open when 30 minutes of unlimited lives are
 * granted.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy.Scenes;

public sealed class LivesFullScene : AppScene
{
    protected override void Build()
    {
        var panel = App.Plug(new LivesFeature()).OpenMainHeartPanel();

        Step("get unlimited lives for 30 minutes", () => Game.MyDB.Grant(RewardTypes.Unlimited_Life, 30));
        Expect("the panel for full lives stays open", () => panel is LivesFullPopupUI { IsOpen: true });
    }
}

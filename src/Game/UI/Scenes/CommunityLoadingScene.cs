/*
 * Shows a loading cover, lets nine seconds pass without an answer and checks that it removed
 * itself.
 */
namespace Dornapel.Game.UI.Scenes;

public sealed class CommunityLoadingScene : UiScene
{
    protected override void Build()
    {
        var cover = Add(new LoadingScreen(Ui, new(1080, 1400)), 540, 1000);

        Step("no answer comes", () => AdvanceTime(9));
        Expect("the cover has gone by itself", () => cover.Parent is null);
    }
}

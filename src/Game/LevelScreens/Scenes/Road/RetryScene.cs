namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class RetryScene : RoadScene
{
    protected override void Build()
    {
        var popup = OpenRetry(30, lives: 3, comfort: 0);

        Step("try again", () => Click(popup.PlayButton));
        Expect("the level starts again", () => popup.Selection is not null);
    }
}

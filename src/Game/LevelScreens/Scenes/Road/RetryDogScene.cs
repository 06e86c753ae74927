namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class RetryDogScene : RoadScene
{
    protected override void Build()
    {
        var popup = OpenRetry(30, lives: 1, comfort: 1);

        Step("leave", () => Click(popup.Cross!));
        Expect("nothing was chosen", () => popup is { Selection: null, IsOpen: false });
    }
}

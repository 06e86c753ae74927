namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class RetryScene : RoadScene
{
    protected override void Build()
    {
        Reach(12);
        Game.HeartRefillTimer.TakeLife();
        var popup = OpenEntry(12, DifficultyLook.Normal, isRetry: true);

        Step("try again", () => Click(popup.PlayButton));
        Expect("the way is free", () => popup.Selection is not null);
    }
}

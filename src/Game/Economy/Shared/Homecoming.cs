using Dornapel.Game.App;

namespace Dornapel.Game.Economy;

internal static class Homecoming
{
    /// <summary>Calls <paramref name="run"/> each time the home screen has been built, before the player sees it.</summary>
    public static void OnComingHome(this GameApp app, Action run) => app.SceneController.Entered.Listen(scene =>
    {
        if (scene == MyScenes.LevelScene) run();
    }, app.Life);
}

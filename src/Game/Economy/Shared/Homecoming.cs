using Dornapel.Game.App;

namespace Dornapel.Game.Economy;

internal static class Homecoming
{
    /// <summary>Runs whenever the home screen stands, before the cover lifts.</summary>
    public static void OnComingHome(this GameApp app, Action run) => app.SceneController.Entered.Listen(scene =>
    {
        if (scene == MyScenes.LevelScene) run();
    }, app.Life);
}

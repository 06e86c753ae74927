using Dornapel.Game.App;

namespace Dornapel.Game.LevelScreens;

/// <summary>The way into a level, through it, and out again.</summary>
public sealed class LevelRoadFeature : IFeature
{
    public void PlugInto(GameApp app) =>
        app.Ui.SceneLayer.Add(new LevelRun(app.Ui, app.Scene, app.Levels, app.Audio, app.Bursts)).Start();
}

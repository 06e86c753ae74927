using Dornapel.Game.App;

namespace Dornapel.Game.LevelScreens;

/// <summary>The way into a level, through it, and out again.</summary>
public sealed class LevelRoadFeature : IFeature
{
    public void PlugInto(GameApp app) => _ = new LevelRun(app);
}

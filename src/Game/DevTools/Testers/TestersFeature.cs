using Dornapel.Game.App;
using Dornapel.Game.LevelScreens;

namespace Dornapel.Game.DevTools;

/// <summary>The testers' tools. A player's game never creates them.</summary>
public sealed class TestersFeature : IFeature
{
    /// <summary>The tools of a tester. Null for a player.</summary>
    public TesterTools? Tools { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (MyCheatManager.CanCheat(app.Game) && app.Find<LevelRoadFeature>() is { } levels) Tools = new(app, levels.Road);
    }
}

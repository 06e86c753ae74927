using Dornapel.Game.App;

namespace Dornapel.Game.Home;

/// <summary>Stars become a bakery: the rooms behind the home page, their tasks and their story.</summary>
public sealed class RoomsFeature : IFeature
{
    public HomeAreas Areas { get; private set; } = null!;

    public void PlugInto(GameApp app)
    {
        Areas = new(app.Game, new BuiltInAreas(app.Assets, app.Game.RemoteConfiguration));
        app.Game.Vexo_GameDelegates.onAreaDataUpdate.Listen(Areas.Initialize, app.Life);
    }
}

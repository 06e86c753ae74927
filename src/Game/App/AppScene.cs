using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>A small scene for a feature. The sockets hold only what the scene plugs in itself.</summary>
public abstract class AppScene : UiScene
{
    protected GameApp App => field ??= new(Ui, Assets);
}

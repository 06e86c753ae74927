using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>A small scene of a feature: it has all sockets, and nothing in them but what it plugs in itself.</summary>
public abstract class AppScene : UiScene
{
    protected GameApp App => field ??= new(Ui, Assets);
}

using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

public static class Inserts
{
    /// <summary>The pieces that have something to show, each made when it is reached. One that fails is left out.</summary>
    public static IEnumerable<Node> Make(this GameApp app, Socket<Insert> socket, float width) =>
        socket.All.Select(insert => app.Try("A feature's piece of a screen", () => insert(width))).OfType<Node>();
}

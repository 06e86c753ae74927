using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

public static class Inserts
{
    /// <summary>Creates the parts that have something to show, one at a time. A part that throws is left out.</summary>
    public static IEnumerable<Node> Make(this GameApp app, Socket<Insert> socket, float width) =>
        socket.All.Select(insert => app.Try("A feature's piece of a screen", () => insert(width))).OfType<Node>();
}

using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

public static class Inserts
{
    /// <summary>Creates a socket's parts one by one, as the caller enumerates them. Leaves out parts that are empty or throw.</summary>
    public static IEnumerable<Node> Make(this GameApp app, Socket<Insert> socket, float width) =>
        socket.All.Select(insert => app.Try("A feature's piece of a screen", () => insert(width))).OfType<Node>();
}

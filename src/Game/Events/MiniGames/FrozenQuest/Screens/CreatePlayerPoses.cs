using System.Numerics;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.MiniGames;

public static class CreatePlayerPoses
{
    /// <summary>Creates a numbered anchor for each place, from the last place to the first.</summary>
    public static IEnumerable<Node> MakePlayerPoses(IEnumerable<Vector2> profileTransforms) =>
        profileTransforms.Reverse().Select((place, i) => new Node { Name = $"PlayerProfilePos_{i + 1}", Place = place });
}

namespace Dornapel.Game.Home;

/// <summary>The positions of everything in a room, in room units, from its <c>layout.json</c>.</summary>
/// <param name="DefaultCameraPositionX">The middle of the view at rest.</param>
/// <param name="Card">The part of the room that is on its card, and on the photo of the finished room.</param>
public sealed record AreaLayout(
    string Name, float Width, float Height, float DefaultCameraPositionX, Crop Card,
    IReadOnlyList<AreaLayout.Person> People, IReadOnlyList<Spot> Spots)
{
    /// <summary>The position of the baker's or the dog's feet.</summary>
    /// <param name="WaitsFor">Until this task is done, something is in the way, and <paramref name="WaitsAt"/> replaces X.</param>
    public sealed record Person(string Name, float X, float Y, int WaitsFor = 0, float WaitsAt = 0);
}

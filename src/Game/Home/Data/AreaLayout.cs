namespace Dornapel.Game.Home;

/// <summary>Where everything stands in a room: its <c>layout.json</c>. A hundred room units make one world unit.</summary>
/// <param name="DefaultCameraPositionX">The middle of the view at rest.</param>
/// <param name="Card">What a card or a photo shows of it.</param>
public sealed record AreaLayout(
    string Name, float Width, float Height, float DefaultCameraPositionX, Cut Card,
    IReadOnlyList<AreaLayout.Person> People, IReadOnlyList<Spot> Spots)
{
    /// <summary>Where the feet of the baker or the dog stand.</summary>
    /// <param name="WaitsFor">Until this task is done, something is in the way, and the place is <paramref name="WaitsAt"/>.</param>
    public sealed record Person(string Name, float X, float Y, int WaitsFor = 0, float WaitsAt = 0);
}

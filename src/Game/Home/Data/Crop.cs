namespace Dornapel.Game.Home;

/// <summary>The square of a room that a bubble or a card shows: its middle and its width, in room units.</summary>
public readonly record struct Crop(float X, float Y, float Side);

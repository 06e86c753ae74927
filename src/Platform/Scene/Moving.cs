namespace Dornapel.Platform.Scene;

/// <summary>The properties of a node that a motion can change. Each is changed by only one motion at a time.</summary>
internal enum Moving
{
    Place,
    Stretch,
    Turn,
    Opacity,
    Jolt,
}

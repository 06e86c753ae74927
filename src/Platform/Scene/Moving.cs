namespace Dornapel.Platform.Scene;

/// <summary>The values of a node that a motion can change. Only one motion at a time changes each.</summary>
internal enum Moving
{
    Place,
    Stretch,
    Turn,
    Opacity,
    Jolt,
}

namespace Dornapel.Platform.Scene;

/// <summary>What a motion changes about a node. One motion at a time changes each.</summary>
internal enum Moving
{
    Place,
    Stretch,
    Turn,
    Opacity,
    Jolt,
}

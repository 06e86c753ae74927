namespace Dornapel.Platform.Online;

public enum WriteKind
{
    Set,
    Merge,
    Update,
    Delete,
}

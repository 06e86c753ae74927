/*
 * Tells apart three kinds of change; an unset value reads as Added.
 */
namespace Dornapel.Platform.Online;

public enum ChangeKind
{
    Added,
    Modified,
    Removed,
}

/*
 * Tells FieldEdit.ApplyTo how a field gets its new value.
 */
namespace Dornapel.Platform.Online;

public enum EditKind
{
    Set,
    Delete,
    Increment,
    Union,
    ServerTime,
}

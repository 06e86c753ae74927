/*
 * Sorts toast messages by gravity; BenchField reports faulty text as Error.
 */
namespace Dornapel.Game.UI;

public enum ToastMessageType
{
    Error = 0,
    Warning = 1,
    Info = 2,
}

/*
 * Joins values as text without separators: 1, null and 2 give "12".
 */
namespace Dornapel.Game.Foundation;

public static class LumoUtilities
{
    public static string stringArrayToString(params object?[] values) => string.Concat(values);
}

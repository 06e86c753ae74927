/*
 * Severities ascend, because Log.OfFaults keeps whatever compares at or above Warning.
 */
namespace Dornapel.Platform.Logging;

public enum LogLevel
{
    Debug,
    Info,
    Warning,
    Error,
}

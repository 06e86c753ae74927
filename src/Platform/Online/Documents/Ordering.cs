namespace Dornapel.Platform.Online;

/// <summary>
/// Sorts documents by a field that holds a whole number, or by the time of their last write (<see cref="Query.Written"/>).
/// </summary>
public sealed record Ordering(string Field, bool IsDescending);

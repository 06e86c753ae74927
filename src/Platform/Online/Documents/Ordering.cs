namespace Dornapel.Platform.Online;

/// <summary>Orders documents by a field that holds a whole number, or by <see cref="Query.Written"/>.</summary>
public sealed record Ordering(string Field, bool IsDescending);

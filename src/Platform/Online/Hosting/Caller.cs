namespace Dornapel.Platform.Online;

/// <param name="Player">Null for a caller who has not signed in.</param>
public readonly record struct Caller(string? Player, bool IsStaff = false);
